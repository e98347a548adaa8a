using System.Text.Json.Serialization;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Guilds;
using Kestrel.Tidewood.Game.Profile.Pictures;
using Kestrel.Tidewood.Game.Progression;

namespace Kestrel.Tidewood.Game.Profile.Leaderboards;

public enum LeaderboardType { Unknown, Player, Guild }

/// <summary>One entry of a ranking, as the server writes it.</summary>
/// <param name="Pos">The rank, from 1 on.</param>
/// <param name="Cc">The country's code.</param>
sealed record HighScoreEntry(
    long Id, string? Name, int Level, long Xp, int Pic, int Frame, int Pos, string? Cc, int Pattern, int Color);

[JsonSourceGenerationOptions(PropertyNamingPolicy = JsonKnownNamingPolicy.CamelCase)]
[JsonSerializable(typeof(HighScoreEntry[]))]
[JsonSerializable(typeof(string[]))]
sealed partial class LeaderboardJson : JsonSerializerContext;

/// <summary>One row of a board: a player or a guild.</summary>
sealed record LeaderboardEntryCellViewData(
    long Id, int Rank, string Name, int Level, long ExperienceValue, bool IsOwnEntry, string CountryCode,
    CustomizableProfilePictureData CustomizableProfilePictureData);

/// <summary>Tells the row of the player, or of their guild.</summary>
interface IOwnEntryChecker
{
    bool IsOwnEntry(long id);

    /// <summary>Empty if there is no own entry.</summary>
    string GetName();
}

sealed class PlayerOwnEntryChecker(Toolbox tools) : IOwnEntryChecker
{
    public bool IsOwnEntry(long id) => id == tools.Get<IPlayerService>().PlayerId.Current;

    public string GetName() => tools.Get<IPlayerService>().PlayerName.Current;
}

sealed class GuildOwnEntryChecker(Toolbox tools) : IOwnEntryChecker
{
    public bool IsOwnEntry(long id) => id == tools.Get<IGuildService>().CurrentGuild?.GuildId;

    public string GetName() => tools.Get<IGuildService>().CurrentGuild?.Name ?? "";
}
