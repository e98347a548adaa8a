namespace Kestrel.Tidewood.Design.Progression;

/// <summary>A bonus that the player places in the shrine for a while.</summary>
public sealed record RuneType : IRecord<RuneType>
{
    public Id<RuneType> Id { get; init; }
    public string Name { get; init; } = "";

    /// <summary>Seconds.</summary>
    public int RunTime { get; init; }

    public IReadOnlyList<Id<BuffType>> BuffId { get; init; } = [];
    public Requirements? Requirement { get; init; }

    /// <summary>Its own item, and how many of it one placing takes.</summary>
    public ItemTransaction Cost { get; init; }

    public string Icon { get => field ?? Name; init; }

    /// <summary>Four numbers for each stroke of its sign: x and y of start and end, from -1 to 1, y up.</summary>
    public IReadOnlyList<double> Sign { get; init; } = [];

    public IEnumerable<double[]> Strokes => Sign.Chunk(4).Where(stroke => stroke.Length == 4);

    /// <summary>Of its sign, as "#rrggbb".</summary>
    public string IconColor { get; init; } = "#ffffff";

    /// <summary>What it acts on, in the shrine's dialog; empty = none.</summary>
    public string EffectIcon { get; init; } = "";

    /// <summary>The 3D model that floats over the shrine.</summary>
    public string ShrineRuneReference => $"rune/{Name}";

    public string ShrineDescriptionKey => $"{this.NameKey()}.shrine";

    public bool HasEffectIcon => EffectIcon != "";
}
