using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Guilds.Membership;

namespace Kestrel.Tidewood.Server.Neighbours;

/// <summary>
/// Lets the simulated people live while a real player is there who could meet them. At all other times they do nothing,
/// and cost nothing.
/// </summary>
sealed class NeighbourFeature(
    ServerOptions options, DesignData design, Clock clock, Schedule schedule, Players players, GuildStore store,
    IClients clients, Neighbourhood neighbourhood, NeighbourGuilds guilds, MembershipFeature membership) : Feature
{
    const string UpdateJob = "neighbours' profiles";

    /// <summary>Often enough that those who are playing are shown as online.</summary>
    const int UpdateInterval = 4 * 60;

    /// <summary>A game that is just starting has the server to itself for this long.</summary>
    public const int Delay = 4;

    /// <summary>Some levels before visits and rankings open, so that nobody waits for the neighbours there.</summary>
    const int FirstLevel = 5;

    int nextUpdate;

    public override IEnumerable<SetUpStep<Player>> PlayerSetUp =>
        design.Start.GuildLanguage is not null ? [new("guild", Enrol)] : [];

    public override void CatchUp(Player player)
    {
        if (clock.Now < nextUpdate || !options.HasNeighbours || !clients.IsConnected(player.Id)
            || player.Profile.Level < FirstLevel)
            return;
        nextUpdate = clock.Now + UpdateInterval;
        schedule.Set(UpdateJob, 0, clock.Now + Delay);
    }

    void Enrol(Player player)
    {
        if (player.Profile.Neighbour is not null) return;
        var ownLanguageFirst = guilds.All.OrderByDescending(each => each.Type.Language == design.Start.GuildLanguage);
        if (ownLanguageFirst.FirstOrDefault() is { } guild)
            membership.Enrol(store[guild.Id], player, GuildRoleType.Deputy);
    }

    [Job(UpdateJob)]
    void UpdateProfiles(long _)
    {
        foreach (var neighbour in neighbourhood.All)
            if (players.Peek(neighbour.Id) is { } player)
                neighbourhood.UpdateProfile(player, neighbour);
        guilds.Grow();
    }
}
