namespace Kestrel.Tidewood.Server.Core;

/// <summary>
/// What one feature stores for an owner: a plain class, kept as a JSON document. It starts as a new object, and a
/// property that a saved document lacks keeps its initial value. <see cref="StoredJson"/> has the rules.
/// </summary>
interface IState
{
    /// <summary>The name it is stored under. It never changes.</summary>
    static abstract string Domain { get; }

    /// <summary>
    /// The bytes that it may grow to; a command that would make it larger is refused. A document is written anew
    /// with each change while all other players wait, so long lists belong in a table.
    /// </summary>
    static virtual int MaxSize => 64 << 10;
}

/// <summary>Stored for each player: <c>player.Get&lt;IslandState&gt;()</c>.</summary>
interface IPlayerState : IState;

/// <summary>Stored for each guild.</summary>
interface IGuildState : IState;

/// <summary>Stored once for the whole world.</summary>
interface IWorldState : IState;

/// <summary>The name that a renamed property has in older saved worlds.</summary>
[AttributeUsage(AttributeTargets.Property, AllowMultiple = true)]
sealed class FormerNameAttribute(string name) : Attribute
{
    public string Name => name;
}

/// <summary>A property of older saved worlds whose value is dropped on purpose.</summary>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Struct, AllowMultiple = true)]
sealed class RemovedPropertyAttribute(string name) : Attribute
{
    public string Name => name;
}
