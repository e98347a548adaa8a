namespace Kestrel.Tidewood.Design.Island;

/// <summary>Where the camera looks, seen from a selected building. The defaults keep it clear of its panel.</summary>
public sealed record BuildingStateFocusSettings
{
    public static readonly BuildingStateFocusSettings Default = new();

    public FocusOffset IdleFocusOffset { get; init; } = new();
    public FocusOffset IdleProductionFocusOffset { get; init; } = new() { X = .7, Z = 1 };
    public FocusOffset InConstructionFocusOffset { get; init; } = new() { X = .2, Z = .3 };
    public FocusOffset ConstructionFinishedFocusOffset { get; init; } = new();
    public FocusOffset InProductionFocusOffset { get; init; } = new() { X = .2, Z = .3 };
    public FocusOffset ProductionFinishedFocusOffset { get; init; } = new();
}

/// <summary>In tiles of the world.</summary>
public sealed record FocusOffset
{
    public double X { get; init; }
    public double Z { get; init; }
}
