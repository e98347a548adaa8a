using System.Numerics;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Scene;

namespace Kestrel.Tidewood.Engine.Entities.Views;

enum ViewportResult { Unknown, Visible, PartiallyVisible, Invisible }

/// <summary>What to do with the target when the looked-up entity enters or leaves the window.</summary>
record struct ViewportBasedEnableDisable(
    Entity LookupEntity, ActionOnEvent Visible, ActionOnEvent PartiallyVisible, ActionOnEvent Invisible)
{
    public ViewportResult LastResult { get; set; }
}

/// <summary>The object that is switched on and off.</summary>
readonly record struct ViewportBasedEnableDisableTarget(SceneObject Target);

/// <summary>Tests the looked-up entity's position alone.</summary>
readonly record struct ViewportPositionCheckTag;

/// <summary>Tests a box instead of the position. It moves and scales with the looked-up entity.</summary>
readonly record struct ViewportBoundsCheck(Bounds BoundsToCheck);

/// <summary>Touches a target only when its result has changed.</summary>
[RunsIn(SystemGroup.Views)]
public sealed class ViewportBasedEnableDisableSystem : GameSystem
{
    protected override void OnCreated() => Require<ViewportBasedEnableDisable>();

    protected override void Update(float delta)
    {
        var camera = Get<WorldCamera>();
        foreach (var entity in World.With<ViewportBasedEnableDisable>())
        {
            var check = entity.Get<ViewportBasedEnableDisable>();
            var result = Test(entity, check.LookupEntity, camera);
            if (result == check.LastResult) continue;
            entity.Set(check with { LastResult = result });
            var action = result switch
            {
                ViewportResult.Visible => check.Visible,
                ViewportResult.PartiallyVisible => check.PartiallyVisible,
                _ => check.Invisible,
            };
            if (action == ActionOnEvent.DoNothing) continue;
            entity.Get<ViewportBasedEnableDisableTarget>().Target.Active = action == ActionOnEvent.Enable;
        }
    }

    static ViewportResult Test(Entity check, Entity lookedUp, WorldCamera camera)
    {
        if (!lookedUp.TryGet<WorldPosition>(out var position)) return ViewportResult.Invisible;
        if (check.Has<ViewportPositionCheckTag>())
            return camera.SeesPoint(position.Value) ? ViewportResult.Visible : ViewportResult.Invisible;

        var scale = lookedUp.TryGet<WorldScale>(out var own) ? own.Value : Vector3.One;
        var bounds = check.Get<ViewportBoundsCheck>().BoundsToCheck
            .Transformed(Matrix4x4.CreateScale(scale) * Matrix4x4.CreateTranslation(position.Value));
        return camera.SeesAllOf(bounds) ? ViewportResult.Visible
            : camera.Sees(bounds) ? ViewportResult.PartiallyVisible
            : ViewportResult.Invisible;
    }
}
