using System.Numerics;

namespace Kestrel.Tidewood.Game.Quests.Conversations;

/// <summary>A place for a character. Positions are layout units from the middle of the window's lower edge.</summary>
sealed record CharacterSlot(Vector3 OnScreen, float SlotScale)
{
    /// <summary>The second on each side stands further in and so far back that no hat covers a face.</summary>
    public static readonly IReadOnlyList<CharacterSlot> All =
    [
        new(new(-545, 0, 0), .93f), new(new(545, 0, 0), .93f),
        new(new(-180, -48, 0), .78f), new(new(180, -48, 0), .78f),
    ];

    public bool IsLeft => OnScreen.X < 0;

    /// <summary>Towards the middle.</summary>
    public int Facing => IsLeft ? 1 : -1;

    /// <summary>Just beyond its side of the window.</summary>
    public Vector3 OffScreen(float windowWidth) =>
        OnScreen with { X = MathF.CopySign(windowWidth / 2 + ConversationCharacterHolder.FigureWidth, OnScreen.X) };
}
