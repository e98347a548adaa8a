using Kestrel.Tidewood.Engine.Scene;

namespace Kestrel.Tidewood.Engine.Drawing;

/// <summary>Overrides of a model's colour, opacity and outline, and of what may hide it.</summary>
public readonly record struct Appearance()
{
    /// <summary>Multiplies every colour.</summary>
    public Rgb Tint { get; init; } = Rgb.White;

    /// <summary>From 0, invisible, to 1.</summary>
    public float Opacity { get; init; } = 1;

    /// <summary>From 0, grey, to 1.</summary>
    public float Saturation { get; init; } = 1;

    /// <summary>How much of <see cref="FlashColor"/> covers the model, from 0 to 1.</summary>
    public float Flash { get; init; }

    public Rgb FlashColor { get; init; } = Rgb.White;

    /// <summary>How much light it gets on top, from 0 to 1.</summary>
    public float Highlight { get; init; }

    /// <summary>A line around the silhouette.</summary>
    public Rgb? Outline { get; init; }

    /// <summary>How clearly it shows through whatever stands in front of it, from 0 to 1.</summary>
    public float SeenThrough { get; init; }

    /// <summary>Whether nothing hides it at all. For flat marks: it doesn't hide its own far side either.</summary>
    public bool IsOnTop { get; init; }

    public bool IsPlain => this == Plain;

    public static readonly Appearance Plain = new();

    /// <summary>Combines this appearance with an inherited one.</summary>
    public Appearance Under(Appearance above) => new()
    {
        Tint = Tint * above.Tint,
        Opacity = Opacity * above.Opacity,
        Saturation = Saturation * above.Saturation,
        Flash = Math.Max(Flash, above.Flash),
        FlashColor = Flash >= above.Flash ? FlashColor : above.FlashColor,
        Highlight = Math.Max(Highlight, above.Highlight),
        Outline = Outline ?? above.Outline,
        SeenThrough = Math.Max(SeenThrough, above.SeenThrough),
        IsOnTop = IsOnTop || above.IsOnTop,
    };
}

/// <summary>Changes the appearance of all models on and below its object, also of those that arrive later.</summary>
public sealed class Effects : Component
{
    public Appearance Appearance
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            Refresh();
        }
    } = Appearance.Plain;

    protected override void OnEnabled() => Refresh();

    protected override void OnDisabled() => Refresh();

    void Refresh()
    {
        if (Object is null) return;
        foreach (var model in Object.All<ModelObject>()) model.Changed();
    }
}
