using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Game.Events.SpawnPoints;
using Kestrel.Tidewood.Game.Fishing;
using Kestrel.Tidewood.Game.Fishing.Casting;
using Kestrel.Tidewood.Game.Fishing.Fish;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Signs;
using Kestrel.Tidewood.Game.Island.Taps;
using Kestrel.Tidewood.Game.Quests.Scenery;
using Kestrel.Tidewood.Game.Tutorial.Guidances;
using Kestrel.Tidewood.Game.Tutorial.Presentation;
using Kestrel.Tidewood.Game.World.OffScreen;
using System.Numerics;

namespace Kestrel.Tidewood.Game.Tutorial.Lessons;

/// <summary>
/// One arrow, on a control or in the world. It is apart from all others, which may show something else.
/// </summary>
sealed class LeadingPointer(GuidanceController guidance) : IDisposable
{
    /// <summary>Above the ground, where its tip stands.</summary>
    static readonly Vector3 Tip = new(0, 1.6f, 0);

    /// <summary>The same, over what only lies there, such as a sheet of paper, or swims.</summary>
    static readonly Vector3 LowTip = new(0, .5f, 0);

    /// <summary>Room for a sign that hangs over something else nearby: all but idle buildings may have one.</summary>
    const float SignHeight = .8f;

    readonly ITutorialPresentation tutorial = guidance.Get<ITutorialService>();
    readonly UiRoot window = guidance.Get<UiRoot>();
    Signpost shown;
    IDisposable? onControl;
    Entity inWorld;

    public void PointAt(Signpost signpost)
    {
        var isUncovered = signpost.Thing.Exists && guidance.IsUncovered(signpost.Thing);
        // A sign would hide an arrow that stands in the world behind it.
        if (isUncovered && SignOver(signpost.Thing) is { } sign) signpost = sign;
        if (signpost != shown) Show(signpost);
        if (!inWorld.Exists) return;
        // The player may carry it away, or finish what it was doing.
        inWorld.Set(new WorldPosition(TipOver(shown.Thing)));
        if (shown.Thing.TryGet<PlaceToCast>(out var place)) inWorld.Set(place);
        // Signs grow with the text size, and it with them.
        var size = UiRoot.Reference.Y / window.Size.Y;
        var hasNoSign = shown.Thing.IsIn(BuildingState.Idle) || IsLying(shown.Thing);
        inWorld.Set(new TutorialPointerSize(size, hasNoSign ? 0 : SignHeight));
        if (!inWorld.TryGet<OffScreenIndicator>(out var badge)) return;
        // Only for a moment does the question about leaving cover it, or what the player drags about.
        if (!guidance.Get<IInputService>().IsPointerPressed)
            badge.IsTargetCovered = !isUncovered && !guidance.Get<IAppNavigationService>().IsLeaving.Current;
        // Badges are put away while the player builds or fishes, but this one is needed.
        if (shown.Thing.Has<FishTag>() || shown.Thing.Has<FreePlace>())
            badge.EnableHolder(true, DisableReason.IslandMode);
        // At sea the camera stays with the ship.
        if (shown.Thing.Has<FishTag>()) badge.Pressed = () => guidance.Get<IFishingService>().SailTo(shown.Thing);
    }

    public void Dispose() => Show(default);

    /// <summary>Its own, or one on a part of it that hands taps on. Such a sign may be empty for now.</summary>
    static UiNode? SignOver(Entity thing)
    {
        if (thing.TryGet<WorldSign>(out var own)) return own.Node.IsEnabled ? own.Node : null;
        foreach (var part in thing.World.With<WorldSign>().With<InteractionForward>())
            if (part.Get<InteractionForward>().TargetEntity == thing
                && part.Get<WorldSign>().Node is { IsEnabled: true } sign && sign.Find<ReadySign>() is not null)
                return sign;
        return null;
    }

    static bool IsLying(Entity thing) =>
        thing.Has<QuestTaskVisual>() || thing.Has<SpawnSystemInteractableItemTag>() || thing.Has<FreePlace>()
            || thing.Has<FishTag>() || thing.Has<PlaceToCast>();

    static Vector3 TipOver(Entity thing)
    {
        var tip = thing.Has<FreePlace>() ? Vector3.Zero : IsLying(thing) ? LowTip : Tip;
        // High above a field it would seem to point at what lies behind.
        if (thing.Has<Building>()) tip.Y = Math.Min(tip.Y, KeptInSight.HeightOf(thing));
        return thing.Get<WorldPosition>().Value + tip;
    }

    void Show(Signpost signpost)
    {
        shown = signpost;
        onControl?.Dispose();
        onControl = null;
        if (inWorld.Exists) inWorld.Destroy();
        if (signpost.Control is { } control) onControl = tutorial.CreateAndShowNonUniqueUiFloatingPointer(control);
        else if (signpost.Thing.Exists)
            inWorld = tutorial.ShowTutorialPointer(TipOver(signpost.Thing))
                .Set(new TutorialPointerTarget(signpost.Thing));
    }
}
