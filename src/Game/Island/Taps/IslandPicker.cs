using System.Numerics;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Views;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Pooling;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Pointer;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Island.Signs;

namespace Kestrel.Tidewood.Game.Island.Taps;

/// <summary>Seen, but not there for the pointer.</summary>
public readonly record struct IgnoreInteractionTag;

/// <summary>The tutorial keeps the pointer away from it.</summary>
public readonly record struct IgnoreInteractionBecauseOfTutorialTag;

/// <summary>Finds what lies under the pointer: first the signs, then the things of the world.</summary>
sealed class IslandPicker : GameService
{
    ICollectionPoolingService Pools => Get<ICollectionPoolingService>();

    WorldCamera Camera => Get<WorldCamera>();

    public Entity? At(Vector2 windowPoint) =>
        SignAt(windowPoint, sign => sign.WindowBounds) ?? ThingAt(Camera.RayThrough(windowPoint));

    /// <summary>
    /// What the latest press there was meant for. The camera may have moved since the player took aim. A sign is hit by
    /// chance in neither view.
    /// </summary>
    public Entity? PressedAt(Vector2 windowPoint)
    {
        var seen = Get<UiPointer>().SeenWorld;
        return SignAt(windowPoint, seen.BoundsOf) ?? SignAt(windowPoint, sign => sign.WindowBounds)
            ?? ThingAt(seen.Camera.RayThrough(windowPoint));
    }

    /// <summary>Every thing of the world under the pointer, the nearest first.</summary>
    public IEnumerable<Entity> AllAt(Vector2 windowPoint) => AllOn(Camera.RayThrough(windowPoint));

    /// <summary>The same for the latest press.</summary>
    public IEnumerable<Entity> AllPressedAt(Vector2 windowPoint) =>
        AllOn(Get<UiPointer>().SeenWorld.Camera.RayThrough(windowPoint));

    IEnumerable<Entity> AllOn(Ray ray)
    {
        List<Entity> things = [];
        var hits = TakeHits(ray);
        foreach (var hit in hits)
            if (hit.Collider.Object.FindAbove<SceneObjectEntityLink>() is { } link) things.Add(link.Entity);
        Pools.Recycle(hits);
        return things.Distinct();
    }

    /// <summary>The nearest one lies in front.</summary>
    Entity? SignAt(Vector2 windowPoint, Func<UiNode, Rect?> boundsOf)
    {
        var forward = Camera.Forward;
        Entity? front = null;
        var least = float.PositiveInfinity;
        var signs = Get<Engine.Entities.World>().With<WorldSign>().With<WorldPosition>();
        foreach (var entity in signs.Without<IgnoreInteractionTag>())
        {
            var sign = entity.Get<WorldSign>().Node;
            if (!sign.IsEnabled || boundsOf(sign)?.Contains(windowPoint) is not true) continue;
            if (IsBlockedByTutorial(entity)) continue;
            var depth = Vector3.Dot(entity.Get<WorldPosition>().Value, forward);
            if (depth < least)
            {
                front = entity;
                least = depth;
            }
        }
        return front;
    }

    /// <summary>
    /// Where things overlap, the one with the highest priority, then the nearest. What only has air there, such as the
    /// corner over a yard, gives way to what is seen through it.
    /// </summary>
    Entity? ThingAt(Ray ray)
    {
        SceneObjectEntityLink? best = null;
        var isBestSeen = false;
        var hits = TakeHits(ray);
        foreach (var hit in hits)
        {
            var link = hit.Collider.Object.FindAbove<SceneObjectEntityLink>();
            if (link is null || link.Entity.Has<IgnoreInteractionTag>()) continue;
            if (IsBlockedByTutorial(link.Entity)) continue;
            var isFirst = best is null || link.InteractablePriority > best.InteractablePriority;
            if (!isFirst && (isBestSeen || link.InteractablePriority < best!.InteractablePriority)) continue;
            var isSeen = hits.Count == 1 || IsOnRay(link.Object, ray);
            if (isFirst || isSeen) (best, isBestSeen) = (link, isSeen);
        }
        Pools.Recycle(hits);
        return best?.Entity;
    }

    /// <summary>Whether the ray meets a model that is shown there. The pointer asks in every frame.</summary>
    static bool IsOnRay(SceneObject at, Ray ray)
    {
        if (!at.IsEnabled) return false;
        if (at is ModelObject { Model: { } model } && model.IsHitBy(ray, at.WorldMatrix)) return true;
        for (var i = 0; i < at.Children.Count; i++)
            if (IsOnRay(at.Children[i], ray)) return true;
        return false;
    }

    /// <summary>A figure or a sign is blocked with the resident or the place that it stands for.</summary>
    static bool IsBlockedByTutorial(Entity thing) => thing.Has<IgnoreInteractionBecauseOfTutorialTag>()
        || thing.TryGet<InteractionForward>(out var forward)
        && forward.TargetEntity.Has<IgnoreInteractionBecauseOfTutorialTag>();

    /// <summary>A pooled list, which the caller recycles.</summary>
    List<Hit> TakeHits(Ray ray) =>
        Get<Colliders>().Pick(ray, IslandLayers.Interactable, Pools.GetOrCreateList<Hit>());
}
