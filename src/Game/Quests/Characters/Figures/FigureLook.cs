using Kestrel.Tidewood.Engine.Drawing;

namespace Kestrel.Tidewood.Game.Quests.Characters.Figures;

/// <summary>What tells one character from the others.</summary>
sealed record FigureLook
{
    /// <summary>Their own colour: of their name tag and their disc.</summary>
    public required Rgb Color { get; init; }

    public required Rgb Skin { get; init; }
    public required Rgb Eyes { get; init; }
    public required Rgb Brows { get; init; }
    public required Rgb Top { get; init; }
    public required Rgb Legs { get; init; }
    public Rgb Lips { get; init; } = 0x752428;
    public float BrowWidth { get; init; } = .016f;
    public bool HasLashes { get; init; }
    public bool HasFreckles { get; init; }

    /// <summary>Hair, hat and beard, around the middle of the head.</summary>
    public required Action<MeshBuilder> Head { get; init; }

    /// <summary>What is worn over the top, from the feet up.</summary>
    public required Action<MeshBuilder> Clothes { get; init; }

    /// <summary>Around the middle of the hand that doesn't wave.</summary>
    public required Action<MeshBuilder> Holds { get; init; }
}
