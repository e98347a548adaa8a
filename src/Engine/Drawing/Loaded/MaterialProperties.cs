using Kestrel.Tidewood.Engine.Scene;

namespace Kestrel.Tidewood.Engine.Drawing.Loaded;

/// <summary>A value for the <see cref="Appearance"/> property of this name. Other names change nothing.</summary>
public abstract record AMaterialProperty(string MaterialProperty)
{
    public abstract Appearance Apply(Appearance material);
}

public sealed record MaterialPropertyFloat(string MaterialProperty, float Value) : AMaterialProperty(MaterialProperty)
{
    public override Appearance Apply(Appearance material) => MaterialProperty switch
    {
        nameof(Appearance.Opacity) => material with { Opacity = Value },
        nameof(Appearance.Saturation) => material with { Saturation = Value },
        nameof(Appearance.Flash) => material with { Flash = Value },
        nameof(Appearance.Highlight) => material with { Highlight = Value },
        _ => material,
    };
}

/// <param name="Value">A colour, written 0xRRGGBB.</param>
public sealed record MaterialPropertyInteger(string MaterialProperty, int Value) : AMaterialProperty(MaterialProperty)
{
    public override Appearance Apply(Appearance material) => MaterialProperty switch
    {
        nameof(Appearance.Tint) => material with { Tint = Value },
        nameof(Appearance.FlashColor) => material with { FlashColor = Value },
        nameof(Appearance.Outline) => material with { Outline = Value },
        _ => material,
    };
}

/// <summary>Sets properties on each instance that a loader spawns. The shared models stay untouched.</summary>
public sealed class UpdateLoadedObjectMaterialProperties(
    AsyncSceneObjectLoader loader, params AMaterialProperty[] materialProperties) : LoadedObjectComponent(loader)
{
    protected override void OnObjectLoaded(SceneObject instance)
    {
        var renderers = RendererInfo.Of(instance);

        // Effects reach everything below their object, so a renderer below another one must get none of its own.
        foreach (var renderer in renderers.Where(other => !renderers.Contains(other.Parent?.FindAbove<ModelObject>())))
        {
            var effects = renderer.GetOrAddComponent<Effects>();
            foreach (var property in materialProperties) effects.Appearance = property.Apply(effects.Appearance);
        }
    }
}
