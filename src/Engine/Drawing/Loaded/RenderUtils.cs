using System.Numerics;
using Kestrel.Tidewood.Engine.Scene;

namespace Kestrel.Tidewood.Engine.Drawing.Loaded;

/// <summary>Values of <see cref="ModelObject.Layer"/>.</summary>
public static class LayerConstants
{
    public const int DefaultLayer = 0, HideInUiLayer = 14, ExcludeFromBoundingBoxCalculationLayer = 15;
}

/// <summary>Shows the models below it itself: the world doesn't draw them.</summary>
public interface IModelDisplay;

/// <summary>Says which models of a template count as its renderers, where that isn't all of them.</summary>
public sealed class RendererInfo(params ModelObject[] renderers) : Component
{
    /// <summary>Only matters when no renderers are given, and they are collected from the object.</summary>
    public bool IncludesInactive { get; init; } = true;

    public IReadOnlyList<ModelObject> Renderers =>
        field ??= renderers is [] ? [.. Object.All<ModelObject>(IncludesInactive)] : renderers;

    public static IReadOnlyList<ModelObject> Of(SceneObject root) =>
        root.Components.OfType<RendererInfo>().FirstOrDefault()?.Renderers
        ?? [.. root.All<ModelObject>(inactiveToo: true)];
}

public static class RenderUtils
{
    /// <summary>The box around the renderers, relative to the root's position.</summary>
    /// <param name="materialsToIgnore">Kinds of parts that take no room, such as smoke.</param>
    /// <param name="view">Turns the world before it is measured, to measure what a camera sees.</param>
    public static Bounds CalculateEncompassingRendererAABB(
        IReadOnlyList<ModelObject> renderers, SceneObject root, bool ignoreDeactivated,
        PartKind materialsToIgnore = default, Matrix4x4? view = null)
    {
        if (renderers is []) return default;
        var toResult = Matrix4x4.CreateTranslation(-root.WorldPosition) * (view ?? Matrix4x4.Identity);
        var start = Measure(renderers[0], toResult, ~materialsToIgnore).Center;
        var box = new Bounds(start, start);
        foreach (var renderer in renderers)
        {
            if (ignoreDeactivated && !renderer.IsEnabled) continue;
            if (renderer.Layer is LayerConstants.HideInUiLayer or LayerConstants.ExcludeFromBoundingBoxCalculationLayer)
                continue;
            box = box.With(Measure(renderer, toResult, ~materialsToIgnore));
        }
        return box;
    }

    /// <summary>A renderer that was never enabled has no model yet, only its key.</summary>
    internal static void AddAtRest(this VertexList triangles, ModelObject renderer, Matrix4x4 space, PartKind parts)
    {
        var model = renderer.Key == "" ? renderer.Model : renderer.Stage.Tools.Get<ModelLibrary>().Get(renderer.Key);
        if (model is null) return;
        triangles.Add(model, renderer.WorldMatrix * space);
        triangles.AddParts(model, renderer.WorldMatrix * space, 0, parts);
    }

    static Bounds Measure(ModelObject renderer, Matrix4x4 space, PartKind parts)
    {
        var triangles = new VertexList();
        triangles.AddAtRest(renderer, space, parts);
        var box = Bounds.Nothing;
        foreach (var vertex in triangles.Vertices) box = box.With(vertex.Position);
        return box.IsEmpty ? box.With(Vector3.Transform(renderer.WorldPosition, space)) : box;
    }
}

/// <summary>Remembers the room that the models of its object take.</summary>
public sealed class EncompassingRendererBoundingBox : Component
{
    public bool IgnoreDisabledSceneObjects { get; init; }

    public PartKind MaterialsToIgnore { get; init; }

    /// <summary>Relative to the object's position.</summary>
    public Bounds Bounds { get; private set; }

    /// <summary>Measures again, and tells whether the box has changed.</summary>
    public bool Refresh()
    {
        var before = Bounds;
        Bounds = RenderUtils.CalculateEncompassingRendererAABB(
            [.. Object.All<ModelObject>(inactiveToo: true)], Object, IgnoreDisabledSceneObjects, MaterialsToIgnore);
        return Bounds != before;
    }

    protected override void OnStarted() => Refresh();
}
