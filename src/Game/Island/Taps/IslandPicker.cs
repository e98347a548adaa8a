using System.Numerics;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Views;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Pooling;
using Kestrel.Tidewood.Engine.Scene;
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
    /// <summary>How far, in window pixels, and how long a pointer may rest and still mean the same thing.</summary>
    const float RestingRadius = 30, RestingSeconds = 3;

    /// <summary>How long a quick click still means what the player saw before the camera set off unasked.</summary>
    const float SecondsToNotice = .6f;

    /// <summary>How long somebody who clicks one sign after another still follows where they hung before.</summary>
    const float SecondsOfSeries = 2;

    readonly List<(Entity Thing, Rect Sign)> seenSigns = [];
    (Entity Thing, Vector2 Point, double Until) kept;
    (Vector3 View, double At) departure = (default, double.NegativeInfinity);

    ICollectionPoolingService Pools => Get<ICollectionPoolingService>();

    public Entity? At(Vector2 windowPoint)
    {
        if (KeptAt(windowPoint) is { } resting) return resting;
        var seconds = Loop.Now - departure.At;
        if (seconds >= SecondsOfSeries) return SignAt(windowPoint) ?? ThingAt(windowPoint);
        return seconds < SecondsToNotice
            ? SeenSignAt(windowPoint) ?? SignAt(windowPoint) ?? ThingAt(AsSeen(windowPoint))
            : SignAt(windowPoint) ?? SeenSignAt(windowPoint) ?? ThingAt(windowPoint);
    }

    /// <summary>The camera is about to take the thing from under the pointer: a click there still means it.</summary>
    public void KeepAt(Vector2 windowPoint, Entity thing)
    {
        kept = (thing, windowPoint, Loop.Now + RestingSeconds);
        if (!IsInSeries(windowPoint, thing))
        {
            departure.View = Get<WorldCamera>().Target;
            seenSigns.Clear();
            foreach (var entity in Get<Engine.Entities.World>().With<WorldSign>())
                if (entity.Get<WorldSign>().Node is { IsEnabled: true } sign)
                    seenSigns.Add((entity, sign.WindowBounds));
        }
        departure.At = Loop.Now;
    }

    /// <summary>Every thing of the world under the pointer, the nearest first.</summary>
    public IEnumerable<Entity> AllAt(Vector2 windowPoint)
    {
        List<Entity> things = [];
        var hits = TakeHits(windowPoint);
        foreach (var hit in hits)
            if (hit.Collider.Object.FindAbove<SceneObjectEntityLink>() is { } link) things.Add(link.Entity);
        Pools.Recycle(hits);
        return things.Distinct();
    }

    /// <summary>Who clicks a sign where it hangs by now has looked again, and goes on from there.</summary>
    bool IsInSeries(Vector2 windowPoint, Entity thing)
    {
        var seconds = Loop.Now - departure.At;
        return seconds < SecondsToNotice || (seconds < SecondsOfSeries && SeenSignAt(windowPoint) == thing);
    }

    Entity? KeptAt(Vector2 windowPoint) =>
        Loop.Now < kept.Until && kept.Thing.Exists && Vector2.Distance(windowPoint, kept.Point) <= RestingRadius
        && !IsBlockedByTutorial(kept.Thing)
            ? kept.Thing
            : null;

    /// <summary>Where that is now which lay there before the camera set off.</summary>
    Vector2 AsSeen(Vector2 windowPoint)
    {
        var camera = Get<WorldCamera>();
        return camera.GroundAt(windowPoint) is { } ground
            ? camera.ToWindow(ground + departure.View - camera.Target).Point
            : windowPoint;
    }

    /// <summary>What had a sign there before the camera set off, and still has one.</summary>
    Entity? SeenSignAt(Vector2 windowPoint)
    {
        foreach (var (thing, sign) in seenSigns)
            if (sign.Contains(windowPoint) && thing.TryGet<WorldSign>(out var now) && now.Node.IsEnabled
                && !thing.Has<IgnoreInteractionTag>() && !IsBlockedByTutorial(thing)) return thing;
        return null;
    }

    /// <summary>The nearest one lies in front.</summary>
    Entity? SignAt(Vector2 windowPoint)
    {
        var forward = Get<WorldCamera>().Forward;
        Entity? front = null;
        var least = float.PositiveInfinity;
        var signs = Get<Engine.Entities.World>().With<WorldSign>().With<WorldPosition>();
        foreach (var entity in signs.Without<IgnoreInteractionTag>())
        {
            var sign = entity.Get<WorldSign>().Node;
            if (!sign.IsEnabled || !sign.WindowBounds.Contains(windowPoint) || IsBlockedByTutorial(entity)) continue;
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
    Entity? ThingAt(Vector2 windowPoint)
    {
        SceneObjectEntityLink? best = null;
        var isBestSeen = false;
        var ray = Get<WorldCamera>().RayThrough(windowPoint);
        var hits = TakeHits(windowPoint);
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

    /// <summary>So is what only stands for something blocked: a resident's figure, or a sign.</summary>
    static bool IsBlockedByTutorial(Entity thing) => thing.Has<IgnoreInteractionBecauseOfTutorialTag>()
        || thing.TryGet<InteractionForward>(out var forward)
        && forward.TargetEntity.Has<IgnoreInteractionBecauseOfTutorialTag>();

    /// <summary>A pooled list, which the caller recycles.</summary>
    List<Hit> TakeHits(Vector2 windowPoint) => Get<Colliders>().Pick(
        Get<WorldCamera>().RayThrough(windowPoint), IslandLayers.Interactable, Pools.GetOrCreateList<Hit>());
}
