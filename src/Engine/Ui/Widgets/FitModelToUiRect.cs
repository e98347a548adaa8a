using System.Numerics;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Drawing.Loaded;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Scene;

namespace Kestrel.Tidewood.Engine.Ui.Widgets;

public enum Alignment { Center, Bottom, Top, Left, Right, LeftUp, RightUp, LeftBottom, RightBottom }

/// <summary>
/// Shows a template of the world as large as its outline fits, padded and aligned. For a single model in a square,
/// <see cref="ModelView"/> is enough.
/// </summary>
public sealed class FitModelToUiRect : UiNode, IModelDisplay
{
    /// <summary>Of the painted square, in pixels.</summary>
    const int Detail = 512;

    /// <summary>Portraits are painted as a default camera sees them: x to the right, y up.</summary>
    static readonly Matrix4x4 PortraitView = new WorldCamera().View with { Translation = Vector3.Zero };

    readonly PhotoView portrait = new() { IgnoresLayout = true };
    Drawing.Bounds measured, painted;
    bool needsPortrait;

    public FitModelToUiRect(string template = "")
    {
        Children = [portrait];
        Components = [Loader];
        Loader.ObjectLoaded += _ => Refresh();
        Loader.ObjectCleared += Refresh;
        Loader.LoadSceneObjectInBackground(template);
    }

    public AsyncSceneObjectLoader Loader { get; } = new();

    /// <summary>The shares of width and height that stay free.</summary>
    public Vector2 RelativePadding { get; set => Set(ref field, value); }

    public Alignment Alignment { get; set => Set(ref field, value); }

    public bool IgnoreDisabledSceneObjects { get; init; } = true;

    public PartKind MaterialsToIgnore { get; init; } = ~PartKind.Solid;

    /// <summary>Where the measured part of the model lies in this rectangle. Empty without a model.</summary>
    public Rect ModelBounds { get; private set; }

    /// <summary>Measures the model again. A new size of the rectangle needs no call.</summary>
    public void Refresh()
    {
        needsPortrait = true;
        Relayout();
    }

    protected override void ArrangeContent(Rect content)
    {
        if (needsPortrait) MeasureAndPaint();
        var size = measured.Size.AsVector2();
        if (content.IsEmpty || size == Vector2.Zero)
        {
            portrait.Arrange(ModelBounds = default);
            return;
        }

        var room = content.Size * (Vector2.One - RelativePadding);
        var scale = size.X * room.Y > room.X * size.Y ? room.X / size.X : room.Y / size.Y;
        ModelBounds = new(content.Position + (content.Size - size * scale) * ShareOf(Alignment), size * scale);

        // The portrait is a square around all that is drawn, which may be more than what is measured.
        var side = new Vector2(MathF.Max(painted.Size.X, painted.Size.Y) * scale);
        var offset = (painted.Center - measured.Center).AsVector2() * new Vector2(scale, -scale);
        portrait.Arrange(new(ModelBounds.Center + offset - side / 2, side));
    }

    /// <summary>How much of the free room lies to the left of the model and above it.</summary>
    static Vector2 ShareOf(Alignment alignment) => alignment switch
    {
        Alignment.Center => new(.5f, .5f),
        Alignment.Bottom => new(.5f, 1),
        Alignment.Top => new(.5f, 0),
        Alignment.Left => new(0, .5f),
        Alignment.Right => new(1, .5f),
        Alignment.LeftUp => new(0, 0),
        Alignment.RightUp => new(1, 0),
        Alignment.LeftBottom => new(0, 1),
        Alignment.RightBottom => new(1, 1),
        _ => throw new ArgumentOutOfRangeException(nameof(alignment), alignment, null),
    };

    void MeasureAndPaint()
    {
        needsPortrait = false;
        measured = default;
        if (Loader.SpawnedSceneObject is not { } root) return;
        var renderers = RendererInfo.Of(root);
        measured = RenderUtils.CalculateEncompassingRendererAABB(
            renderers, root, IgnoreDisabledSceneObjects, MaterialsToIgnore, PortraitView);

        var shown = renderers.Where(model => model.IsEnabled && model.Layer != LayerConstants.HideInUiLayer).ToList();
        var triangles = new VertexList();
        foreach (var model in shown)
            triangles.AddAtRest(model, Matrix4x4.CreateTranslation(-root.WorldPosition), PartKind.Solid);
        painted = Drawing.Bounds.Nothing;
        foreach (var vertex in triangles.Vertices)
            painted = painted.With(Vector3.Transform(vertex.Position, PortraitView));
        if (painted.IsEmpty) measured = default;
        else Paint(new(triangles.Vertices), shown[0].Appearance);
    }

    void Paint(Model model, Appearance appearance)
    {
        // Portraits are kept by key, and a template that was turned or changed needs another one.
        var shape = new HashCode();
        foreach (var vertex in model.Vertices) shape.Add(vertex.Position);
        var key = $"portraits/templates/{Loader.ActiveReference}/{shape.ToHashCode():x8}";
        portrait.Key = Get<Portraits>().Of(key, model, Detail);
        var color = appearance.Tint;
        portrait.Tint = new(new(color.R, color.G, color.B), appearance.Opacity, 1 - appearance.Saturation);
    }
}
