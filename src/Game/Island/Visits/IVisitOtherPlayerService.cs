using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Profile.Pictures;
using Kestrel.Tidewood.Game.Quests.OrderBoards;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Island.Visits;

/// <summary>The visited player's features are known, and their grounds and buildings stand.</summary>
public sealed record OtherPlayerUnlockedFeaturesUpdatedEvent : IGameEvent;

/// <summary>A visit has begun or has gone on to the next player, or the host has changed something.</summary>
public sealed record OtherPlayerDataUpdatedEvent : IGameEvent;

/// <summary>A visit is over, and the own islands are in sight again.</summary>
public sealed record ReturnToOwnArchipelagoEvent : IGameEvent;

/// <summary>
/// Shows another player's islands in place of the own ones. Those are only set aside, and answers still reach them.
/// A reconnect leaves the visit alone; the own state is loaded on the way home.
/// </summary>
public interface IVisitOtherPlayerService
{
    const long NoPlayerVisited = -1;

    /// <summary>What the server told of the visited player; null at home.</summary>
    OtherPlayerGameStateResponse? Visited { get; }

    bool IsVisitingAnotherPlayer => Visited is not null;

    long CurrentlyVisitedPlayerId => Visited?.PlayerId ?? NoPlayerVisited;

    string OtherPlayerName => Visited?.PlayerName ?? "";

    int OtherPlayerLevel => Visited?.PlayerLevel ?? 0;

    IReadOnlyCollection<int> UnlockedFeatureIds => Visited?.FeatureId ?? [];

    /// <summary>With the guild's emblem; null if the visited player is in no guild.</summary>
    PlayerMemberParam? OtherPlayerGuildParam => Visited?.GuildMember;

    SocialParam? OtherPlayerSocialParam => Visited?.Social;

    /// <summary>That of the visited player's guild.</summary>
    LeagueParam? OtherPlayerLeague => Visited?.GuildLeague;

    CustomizableProfilePictureData CustomizableProfilePictureData => new(Visited?.Visual);

    /// <summary>The visited player's boards; at home it has none.</summary>
    IOrderBoardService OtherPlayerOrderBoardService { get; }

    /// <summary>
    /// Closes all dialogs on the way. Does nothing during another switch of islands. A visit that fails ends at home,
    /// and the player is told.
    /// </summary>
    Task VisitOtherPlayerAsync(long playerIdToVisit);

    /// <summary>Does nothing during another switch of islands.</summary>
    Task ReturnToOwnArchipelagoAsync();

    /// <exception cref="Network.NetworkException">The server refuses.</exception>
    Task LikeOtherPlayer(long playerId, AttitudeType attitudeType);
}
