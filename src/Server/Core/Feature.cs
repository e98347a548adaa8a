using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Protocol;
using Microsoft.AspNetCore.Routing;

namespace Kestrel.Tidewood.Server.Core;

/// <summary>
/// One area of the game. Every subclass is found at start-up and gets the services that its constructor asks for. Its
/// commands are methods with a <see cref="CommandAttribute"/>, such as
/// <c>PingResponse Ping(Player player, PingRequest request)</c>; they check everything first, then change the player
/// and answer, or refuse by throwing <see cref="Refused"/>.
/// </summary>
/// <remarks>
/// A command runs in this order: due jobs of the <see cref="Schedule"/>, the sender's <see cref="PlayerSetUp"/> and
/// <see cref="CatchUp"/>, the handler, <see cref="OnFact"/>, saving, the answer, pushes.
/// </remarks>
abstract class Feature
{
    /// <summary>When this feature's hooks are called, relative to those of the others.</summary>
    public virtual HookOrder Order => HookOrder.Default;

    /// <summary>What each player starts with. Players of older worlds get it when they are next loaded.</summary>
    public virtual IEnumerable<SetUpStep<Player>> PlayerSetUp => [];

    /// <summary>What each world starts with, such as its first jobs. Runs when the server starts.</summary>
    public virtual IEnumerable<SetUpStep<World>> WorldSetUp => [];

    /// <summary>
    /// Does what time has brought about since the last call: when the player is first touched in a second, and each
    /// second while connected.
    /// </summary>
    public virtual void CatchUp(Player player) { }

    /// <summary>Hears what any feature reported. An exception undoes the whole step that reported it.</summary>
    public virtual void OnFact(Player player, Fact fact) { }

    /// <summary>The buffs that the player has through this feature, each as often as it is granted.</summary>
    public virtual IEnumerable<Id<BuffType>> Buffs(Player player) => [];

    /// <summary>Buffs that count as well, but that the client starts and ends by its own clock.</summary>
    public virtual IEnumerable<Id<BuffType>> TimedBuffs(Player player) => [];

    /// <summary>Adds what the player's own client has to know.</summary>
    public virtual void AddToGameState(Player player, PlayerGameStateResponse state) { }

    /// <summary>Makes ready what only visitors look at, before any feature adds to what they see.</summary>
    public virtual void ReceiveVisitor(Player player) { }

    /// <summary>Adds what a visitor sees.</summary>
    public virtual void AddToVisitedState(Player player, OtherPlayerGameStateResponse state) { }

    /// <summary>Adds what differs from one visitor to the next.</summary>
    public virtual void AddForVisitor(Player player, Player visitor, OtherPlayerGameStateResponse state) { }

    /// <summary>Adds the feature's HTTP endpoints.</summary>
    public virtual void MapRoutes(IEndpointRouteBuilder routes) { }
}

/// <summary>Every hook is called in this order. Features of the same rank don't rely on each other's hooks.</summary>
enum HookOrder
{
    /// <summary>Name, level and chance.</summary>
    Profile,

    /// <summary>Items and unlocked features.</summary>
    Possessions,

    /// <summary>Grounds and buildings.</summary>
    Island,

    Default,

    /// <summary>Whatever judges the state that all others have made, such as quests.</summary>
    Goals,
}

[AttributeUsage(AttributeTargets.Method)]
sealed class CommandAttribute(CommandCode code) : Attribute
{
    public CommandCode Code => code;
}
