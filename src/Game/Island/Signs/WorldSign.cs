using System.Numerics;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Ui;

namespace Kestrel.Tidewood.Game.Island.Signs;

/// <summary>
/// Part of the interface that hovers over an entity. It hardly changes size, and a tap on it goes to the entity.
/// </summary>
/// <param name="Height">Of its lower end over the entity's place. Below 0 the sign hangs by its upper end.</param>
public readonly record struct WorldSign(UiNode Node, float Height) : ICleanUp
{
    public Vector2 Pivot => new(.5f, Height < 0 ? 0 : 1);

    /// <summary>For what is there to be read: no other sign covers it, and it stays large enough.</summary>
    public bool IsInFront { get; init; }
}

public static class WorldSigns
{
    extension(Entity entity)
    {
        /// <summary>Takes the place of any other sign there; null takes that away.</summary>
        public void HangSign(UiNode? sign, float height = 1, bool isInFront = false)
        {
            if (entity.TryGet<WorldSign>(out var old) && old.Node != sign) old.Node.Destroy();
            if (sign is null) entity.Remove<WorldSign>();
            else entity.Set(new WorldSign(sign, height) { IsInFront = isInFront });
        }
    }
}
