using System.Numerics;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Pooling;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Game.World.Modes;

namespace Kestrel.Tidewood.Game.World.OffScreen;

/// <summary>Badges at the edge of the window that point to things outside it.</summary>
public interface IOffScreenIndicatorService
{
    /// <summary>Panels at the window's edge that badges keep clear of, while they are active.</summary>
    void AddEdgeRect(IEnumerable<UiNode> panels);

    void RemoveEdgeRect(IEnumerable<UiNode> panels);

    /// <summary>It shows once it has a target.</summary>
    OffScreenIndicator CreateIndicator(string template = OffScreenIndicator.Template);

    void ReleaseIndicator(OffScreenIndicator indicator, string template = OffScreenIndicator.Template);
}

/// <summary>The layer of the badges, as large as the window, or what a large panel leaves of it.</summary>
sealed class OffScreenIndicatorService : UiNode, IOffScreenIndicatorService
{
    const float IndicatorHeight = 112.75f;

    /// <summary>Seconds for which the camera has to stand still before badges make way for signs.</summary>
    const double Rest = .3;

    readonly List<OffScreenIndicator> indicators = [];
    readonly List<UiNode> panels = [];
    readonly List<Rect> mappedRects = [], currentRects = [], signs = [];
    readonly List<EdgeLocatorEntry> entries = [];
    readonly EdgeLayout layout = new(OffScreenIndicator.Diameter);
    (Vector2 Size, EdgeMap Path, EdgeMapBasic Edge)? maps;
    Matrix4x4 lastView;
    double lastMove;
    bool areShown = true;

    public void AddEdgeRect(IEnumerable<UiNode> added) => panels.AddRange(added);

    public void RemoveEdgeRect(IEnumerable<UiNode> removed)
    {
        foreach (var panel in removed) panels.Remove(panel);
    }

    public OffScreenIndicator CreateIndicator(string template = OffScreenIndicator.Template)
    {
        var indicator = Get<IPoolingService>().GetOrCreateObject<OffScreenIndicator>(template, this);
        FollowMode(indicator);
        indicators.Add(indicator);
        return indicator;
    }

    public void ReleaseIndicator(OffScreenIndicator indicator, string template = OffScreenIndicator.Template)
    {
        if (!indicators.Remove(indicator) || !indicator.Exists) return;
        indicator.Reset();
        Get<IPoolingService>().ReturnToPool(template, indicator);
    }

    /// <summary>Badges would be in the way while the player builds, fishes or deals with a building.</summary>
    protected override void OnEnabled() => Listen<TidewoodFlagsChangedEvent>(modes =>
    {
        areShown = (modes.NewFlags & ~(TidewoodFlag.SeamlessZoomMode | TidewoodFlag.Visiting)) == 0;
        indicators.ForEach(FollowMode);
    });

    void FollowMode(OffScreenIndicator indicator) => indicator.EnableHolder(areShown, DisableReason.IslandMode);

    /// <summary>Once a frame, after the camera has moved.</summary>
    public void PlaceIndicators(float delta)
    {
        Margin = new() { Left = WidthOfPanelOverMiddle() };
        entries.Clear();
        foreach (var indicator in indicators)
            if (indicator.UpdateIndicatorPosition(Get<WorldCamera>(), this)) entries.Add(indicator.Entry);
        if (entries.Count == 0) return;

        var (path, edge) = CurrentMaps();
        FindSigns();
        layout.Place(entries, path, signs);
        foreach (var indicator in indicators)
            if (entries.Contains(indicator.Entry)) indicator.LerpIndicator(edge, delta);
    }

    /// <summary>
    /// They share the layer that lies over the world with this one. While the camera moves there are none: badges would
    /// hop out of the way of each sign that passes.
    /// </summary>
    void FindSigns()
    {
        signs.Clear();
        var view = Get<WorldCamera>().ViewProjection;
        if (view != lastView) (lastView, lastMove) = (view, Stage.Loop.Now);
        if (Stage.Loop.Now < lastMove + Rest) return;
        var overWorld = Parent!.Children;
        for (var i = 0; i < overWorld.Count; i++)
            if (overWorld[i] is UiNode { Active: true } sign && sign != this && sign.WindowBounds is var bounds
                && !bounds.IsEmpty)
                signs.Add(Centered(bounds));
    }

    /// <summary>Built anew when the window or a panel has changed.</summary>
    (EdgeMap, EdgeMapBasic) CurrentMaps()
    {
        currentRects.Clear();
        foreach (var panel in panels)
            if (panel is { IsEnabled: true, WindowBounds: { IsEmpty: false } bounds } && bounds.Overlaps(WindowBounds))
                currentRects.Add(Centered(bounds));
        if (maps is not { } known || known.Size != Size || !currentRects.SequenceEqual(mappedRects))
        {
            mappedRects.Clear();
            mappedRects.AddRange(currentRects);
            var path = new EdgeMap(Size, mappedRects, OffScreenIndicator.Diameter / 2, IndicatorHeight);
            maps = known = (Size, path, new(Size, mappedRects));
        }
        return (known.Path, known.Edge);
    }

    /// <summary>
    /// The maps are seen from the middle, so no panel may lie there: the chat does in a small window.
    /// </summary>
    float WidthOfPanelOverMiddle()
    {
        var ui = Get<UiRoot>();
        var width = 0f;
        foreach (var panel in panels)
        {
            var rect = panel.WindowBounds * (1 / ui.Unit);
            var isOverMiddle = rect.X < ui.Size.X / 2 && rect.Right > ui.Size.X / 2 - IndicatorHeight
                && rect.Y < ui.Size.Y / 2 && rect.Bottom > ui.Size.Y / 2;
            if (panel.IsEnabled && isOverMiddle) width = MathF.Max(width, rect.Right);
        }
        return width;
    }

    /// <summary>From window pixels to the space of the maps.</summary>
    Rect Centered(Rect inWindow)
    {
        var rect = inWindow * (1 / Get<UiRoot>().Unit);
        var corner = FromWindow(inWindow.Position) - Size / 2;
        return new(corner.X, -corner.Y - rect.Height, rect.Width, rect.Height);
    }
}
