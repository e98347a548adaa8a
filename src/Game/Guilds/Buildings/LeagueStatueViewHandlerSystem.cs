using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Views;
using Kestrel.Tidewood.Game.Guilds.Buildings.Models;
using Kestrel.Tidewood.Game.Island.Visits;

namespace Kestrel.Tidewood.Game.Guilds.Buildings;

/// <param name="LeagueStatueReferences">One view for each band of leagues, from the lowest up.</param>
sealed record LeagueStatueViewTemplatesContainer(string Default, IReadOnlyList<string> LeagueStatueReferences)
{
    public static readonly LeagueStatueViewTemplatesContainer Statues =
        new(LeagueStatueModels.Default, LeagueStatueModels.Bands);

    public string GetDefaultLeagueStatueReference() => Default;

    /// <param name="currentLeague">Null outside a guild.</param>
    public string GetLeagueStatueReference(int? currentLeague, int subLeagueAmount) => currentLeague is { } league
        && LeagueStatueReferences.ElementAtOrDefault(TournamentType.TierOf(league, subLeagueAmount)) is { } statue
            ? statue
            : GetDefaultLeagueStatueReference();
}

/// <summary>Lets the statue follow the league of the guild whose island is shown.</summary>
sealed class LeagueStatueViewHandlerSystem : GameSystem
{
    bool needsUpdate = true;

    protected override void OnCreated()
    {
        Require<LeagueStatueTag>();
        Stage.Events.AddListener<GuildLeagueUpdatedEvent>(_ => needsUpdate = true);
        Stage.Events.AddListener<GuildUpdatedEvent>(_ => needsUpdate = true);
        Stage.Events.AddListener<OtherPlayerDataUpdatedEvent>(_ => needsUpdate = true);
        Stage.Events.AddListener<ReturnToOwnArchipelagoEvent>(_ => needsUpdate = true);
    }

    protected override void Update(float delta)
    {
        if (!needsUpdate) return;

        needsUpdate = false;
        var view = Get<IGuildService>().GetLeagueStatueReference();
        foreach (var statue in World.With<LeagueStatueTag>()) statue.Set(new ViewAssetReference(view));
    }
}
