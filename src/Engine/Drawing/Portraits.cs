using Kestrel.Tidewood.Engine.Painting;
using SkiaSharp;

namespace Kestrel.Tidewood.Engine.Drawing;

/// <summary>Pictures of models for the interface. Each is painted once, when it is first asked for.</summary>
public sealed class Portraits(ModelLibrary models, Images images)
{
    /// <summary>In pixels; larger than any portrait in use, because shrinking it makes the edges smooth.</summary>
    const int Size = 384;

    readonly HashSet<string> painted = [];
    readonly List<string> icons = [];

    /// <summary>The names given to <see cref="AddIcon"/>.</summary>
    public IReadOnlyList<string> Icons => icons;

    /// <summary>Makes a square picture of a size. Needs a graphics card; without one all portraits are empty.</summary>
    public Func<Model, int, SKImage>? Painter { get; set; }

    /// <summary>What a model is shown with, such as a piece of ground under it.</summary>
    public Func<Model, Model> Arrange { get; set; } = model => model;

    /// <summary>The name under which <see cref="Images"/> knows the portrait.</summary>
    public string Of(string modelKey)
    {
        var name = $"portraits/{modelKey}";
        if (painted.Add(name)) images.Add(name, Paint(Arrange(models.Get(modelKey)), Size));
        return name;
    }

    /// <summary>Paints any model as it is, once for each name, and returns that name.</summary>
    public string Of(string name, Model model, int size)
    {
        if (painted.Add(name)) images.Add(name, Paint(model, size));
        return name;
    }

    /// <summary>The same, for a model that is only built if it hasn't been painted yet.</summary>
    public string Of(string name, Action<MeshBuilder> shape, int size) =>
        painted.Contains(name) ? name : Of(name, Model.Build(shape), size);

    /// <summary>An icon that is painted from a model instead of read from a file.</summary>
    public void AddIcon(string name, Action<MeshBuilder> shape) =>
        AddPaintedIcon(name, size => Paint(Model.Build(shape), size));

    /// <summary>An icon that shows a model of the library, without the ground of its portrait.</summary>
    public void AddModelIcon(string name, string modelKey) =>
        AddPaintedIcon(name, size => Paint(models.Get(modelKey), size));

    /// <summary>An icon that paints itself, as a square of the given size.</summary>
    public void AddPaintedIcon(string name, Func<int, SKImage> paint)
    {
        icons.Add(name);
        images.AddLazily(Images.IconPath(name), () => paint(Size));
    }

    SKImage Paint(Model model, int size)
    {
        if (Painter is not null) return Painter(model, size);
        using var nothing = new SKBitmap(1, 1);
        return SKImage.FromBitmap(nothing);
    }
}
