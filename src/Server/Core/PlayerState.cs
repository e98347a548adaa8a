using System.Text.Json;
using System.Text.Json.Serialization.Metadata;

namespace Kestrel.Tidewood.Server.Core;

/// <summary>
/// A part of a player's state that one feature owns, such as <c>player.Get&lt;IslandState&gt;()</c>. Kept as JSON.
/// </summary>
interface IPlayerState<TSelf> where TSelf : IPlayerState<TSelf>, new()
{
    /// <summary>The name it is stored under.</summary>
    static abstract string Domain { get; }

    static abstract JsonTypeInfo<TSelf> Json { get; }
}

/// <summary>Such a part while its player is in memory.</summary>
abstract class Document(string domain)
{
    public string Domain => domain;

    /// <summary>Returns the new text if there is one. Nobody has to say that something changed: it shows.</summary>
    public abstract byte[]? TakeChange();
}

sealed class Document<T> : Document where T : class, IPlayerState<T>, new()
{
    byte[] known;

    /// <param name="saved">None as long as nothing has happened there.</param>
    public Document(byte[]? saved) : base(T.Domain)
    {
        Value = saved is null ? new() : JsonSerializer.Deserialize(saved, T.Json)!;
        known = saved ?? Write();
    }

    public T Value { get; }

    public override byte[]? TakeChange()
    {
        var now = Write();
        return now.AsSpan().SequenceEqual(known) ? null : known = now;
    }

    byte[] Write() => JsonSerializer.SerializeToUtf8Bytes(Value, T.Json);
}
