using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Ui;

namespace Kestrel.Tidewood.Game.Tutorial.Lessons;

/// <summary>
/// The next step of a lesson: a control or a thing of the world to press, and what is said about it. While the player
/// can only wait, there is nothing but words.
/// </summary>
public readonly record struct Signpost(UiNode? Control, Entity Thing = default)
{
    /// <summary>Null where the lesson's own words fit.</summary>
    public Advice? Advice { get; private init; }

    public bool IsThere => Control is { IsEnabled: true } || Control is null && Thing.Exists;

    public static implicit operator Signpost(UiNode? control) => new(control);

    public static implicit operator Signpost(Entity thing) => new(null, thing);

    /// <summary>For when there is nothing to press.</summary>
    public static Signpost Wait(Advice advice) => new() { Advice = advice };

    /// <summary>The same place with words, if it is there.</summary>
    public Signpost Saying(Advice? advice) => IsThere ? this with { Advice = advice } : default;

    /// <summary>Other words make no other place.</summary>
    public bool Equals(Signpost other) => Control == other.Control && Thing == other.Thing;

    public override int GetHashCode() => HashCode.Combine(Control, Thing);
}
