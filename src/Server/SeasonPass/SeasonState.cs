using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Events;

namespace Kestrel.Tidewood.Server.SeasonPass;

sealed class SeasonState : IPlayerState
{
    public static string Domain => "season";

    /// <summary>Null until a season is open to the player, and again once it has been paid out.</summary>
    public SeasonPart? Current { get; set; }
}

/// <summary>A player's share in one run of a season. Points and pass are items.</summary>
sealed class SeasonPart
{
    public int RunId { get; init; }
    public Id<EventType> Event { get; init; }
    public int LastFree { get; set; } = SeasonStanding.None;
    public int LastPremium { get; set; } = SeasonStanding.None;
    public bool IsWarnedOfEnd { get; set; }

    /// <summary>Completed quests whose time is over. They keep their slot until their points are taken.</summary>
    public HashSet<int> LeftOver { get; init; } = [];

    public SeasonStanding Standing(Player player, SeasonFestivalType season) => new(
        player.Inventory.GetAmount(season.PointsType), LastFree, LastPremium,
        player.Inventory.GetAmount(season.PassType) > 0);
}

/// <summary>The season that is open to a player now.</summary>
sealed record RunningSeason(EventRun Run, SeasonFestivalType Type, SeasonPart Part)
{
    public SeasonStanding Standing(Player player) => Part.Standing(player, Type);
}
