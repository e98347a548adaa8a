using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Views;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Game.World.Camera;

namespace Kestrel.Tidewood.Game.World.OffScreen;

/// <summary>A part of a view that gives its entity an <see cref="OffScreenIndicator"/>.</summary>
public sealed class OffScreenIndicatorRegisterer : ARegisterComponentInEntity
{
    /// <summary>Seconds that a new view has to find its place before the indicator points to it.</summary>
    const double SetupDelay = .1;

    OffScreenIndicator? indicator;
    Entity registered;

    public string Template { get; init; } = OffScreenIndicator.Template;

    /// <summary>What it points to; its own object if none is given.</summary>
    public SceneObject? Target { get; init; }

    /// <summary>Empty if other code sets it.</summary>
    public string Icon { get; init; } = "";

    public ZoomMode ZoomMode { get; init; } = ZoomMode.ZoomInOnly;

    /// <summary>For a press; the player's preferred zoom if none is given.</summary>
    public float? ZoomTarget { get; init; }

    protected override void RegisterComponents(Entity entity)
    {
        if (Stage.Loop.IsQuitting) return;
        registered = entity;
        var created = indicator = Get<IOffScreenIndicatorService>().CreateIndicator(Template);
        if (ZoomTarget is { } zoom) created.SetZoomTarget(zoom);
        entity.Set(created);
        InBackground(async () =>
        {
            await Stage.Loop.Delay(SetupDelay, UntilDestroyed);
            if (IsEnabled) SetupInstance();
        });
    }

    protected override void DeregisterComponents(Entity entity)
    {
        ReleaseIndicator();
        entity.Remove<OffScreenIndicator>();
    }

    protected override void OnEnabled() => SetupInstance();

    protected override void OnDisabled() => indicator?.ClearTarget();

    protected override void OnDestroyed() => ReleaseIndicator();

    void SetupInstance()
    {
        if (indicator is null) return;
        if (Icon != "") indicator.SetIcon(Icon);
        indicator.SetTarget(Target ?? Object, registered);
        indicator.SetZoomMode(ZoomMode);
    }

    void ReleaseIndicator()
    {
        if (indicator is not null) Get<IOffScreenIndicatorService>().ReleaseIndicator(indicator, Template);
        indicator = null;
        registered = default;
    }
}

/// <summary>Keeps badges clear of these panels while it is enabled.</summary>
public sealed class OffScreenIndicatorEdgeRectsRegisterer(params IReadOnlyList<UiNode> edgeRects) : Component
{
    protected override void OnEnabled() => Get<IOffScreenIndicatorService>().AddEdgeRect(edgeRects);

    protected override void OnDisabled() => Get<IOffScreenIndicatorService>().RemoveEdgeRect(edgeRects);
}
