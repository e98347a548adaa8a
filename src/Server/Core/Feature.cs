using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Protocol;
using Microsoft.AspNetCore.Routing;

namespace Kestrel.Tidewood.Server.Core;

/// <summary>
/// A part of the game. It is found by itself and gets what its constructor asks for. Its commands are methods with a
/// <see cref="CommandAttribute"/>, such as <c>PingResponse Ping(Player player, PingRequest request)</c>; they check
/// everything first, then change the player and answer, or refuse by throwing <see cref="Refused"/>.
/// </summary>
abstract class Feature
{
    /// <summary>Gives a new player what the feature starts with.</summary>
    public virtual void Welcome(Player player) { }

    /// <summary>
    /// Does what time has brought about since the last call: before each command, and once a second while the player is
    /// connected. Returns whether it changed anything.
    /// </summary>
    public virtual bool CatchUp(Player player) => false;

    /// <summary>The bonuses that the player has through this feature, each as often as it is granted.</summary>
    public virtual IEnumerable<Id<BuffType>> Buffs(Player player) => [];

    /// <summary>Adds the feature's part of what the player's own client has to know.</summary>
    public virtual void Describe(Player player, PlayerGameStateResponse state) { }

    /// <summary>Adds the feature's part of what a visitor sees.</summary>
    public virtual void Show(Player player, OtherPlayerGameStateResponse state) { }

    /// <summary>Adds the feature's web addresses.</summary>
    public virtual void Map(IEndpointRouteBuilder routes) { }
}

[AttributeUsage(AttributeTargets.Method)]
sealed class CommandAttribute(CommandCode code) : Attribute
{
    public CommandCode Code => code;
}
