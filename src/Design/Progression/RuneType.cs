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

    /// <summary>Its sign, in white.</summary>
    public string Icon { get => field ?? Name; init; }

    /// <summary>As "#rrggbb"; empty = the icon's own.</summary>
    public string IconColor { get; init; } = "";

    /// <summary>Behind the icon in the shrine's dialog.</summary>
    public string BackgroundIcon { get; init; } = "";

    /// <summary>What it acts on, in the shrine's dialog; empty = none.</summary>
    public string EffectIcon { get; init; } = "";

    /// <summary>The 3D model that stands in the shrine.</summary>
    public string View { get; init; } = "";

    public string ShrineDescriptionKey => $"{this.NameKey()}.shrine";

    public bool HasEffectIcon => EffectIcon != "";
}
