using Kestrel.Tidewood.Engine.Drawing.Loaded;
using Kestrel.Tidewood.Engine.Scene;

namespace Kestrel.Tidewood.Engine.Drawing;

/// <summary>Shows a model in the world: one from the library by its key, or any other.</summary>
public sealed class ModelObject : SceneObject
{
    Scenery? scenery;

    /// <summary>Empty for none.</summary>
    public string Key
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            if (IsEnabled) Model = FromLibrary();
        }
    } = "";

    public Model? Model
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            Changed();
        }
    }

    /// <summary>
    /// Whether it stays where it is, but for a bounce now and then. Still models cost next to nothing and cast
    /// shadows, but each change costs a little; the parts that move by themselves are no change.
    /// </summary>
    public bool Still
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            Changed();
        }
    } = true;

    /// <summary>One of <see cref="LayerConstants"/>.</summary>
    public int Layer { get; set; }

    /// <summary>
    /// Whether it is too small to matter from afar, as flowers are. A still model of this kind sinks into the ground
    /// with <see cref="Scenery.DetailHeight"/>.
    /// </summary>
    public bool IsDetail
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            Changed();
        }
    }

    /// <summary>Whether it is there to be read, and so is drawn whole from afar as well.</summary>
    public bool IsSign { get; init; }

    /// <summary>Whether the parts that move by themselves do so.</summary>
    public bool Running { get; set; } = true;

    /// <summary>A clock of its own for those parts, for machines that start and stop; null = the common one.</summary>
    public float? PartSeconds { get; set; }

    /// <summary>Whether its smoke rises, its drops fall and its sparks fly.</summary>
    public bool Airy { get; set; } = true;

    /// <summary>Of the whole model, with everything that applies from above.</summary>
    public Appearance Appearance
    {
        get
        {
            var result = Appearance.Plain;
            for (SceneObject? at = this; at is not null; at = at.Parent)
                for (var i = 0; i < at.Components.Count; i++)
                    if (at.Components[i] is Effects { IsEnabled: true } effects)
                        result = result.Under(effects.Appearance);
            return result;
        }
    }

    /// <summary>What <see cref="Scenery"/> remembers about it.</summary>
    internal Placement Placement { get; } = new();

    bool IsInDisplay
    {
        get
        {
            for (var above = Parent; above is not null; above = above.Parent)
                if (above is IModelDisplay) return true;
            return false;
        }
    }

    internal void Changed() => scenery?.Changed(this);

    protected override void OnEnabled()
    {
        scenery = IsInDisplay ? null : Get<Scenery>();
        if (Key != "") Model = FromLibrary();
        Changed();
    }

    protected override void OnDisabled() => Changed();

    protected override void OnMoved() => Changed();

    Model? FromLibrary() => Key == "" ? null : Get<ModelLibrary>().Get(Key);
}
