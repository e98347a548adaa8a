using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Typing;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Placing;
using Kestrel.Tidewood.Game.Island.Signs;
using Kestrel.Tidewood.Game.Island.Visits;
using Kestrel.Tidewood.Game.Tutorial.Guidances;
using Kestrel.Tidewood.Game.Ui.Buttons;
using Kestrel.Tidewood.Game.Ui.Elements;
using Kestrel.Tidewood.Game.Ui.Hud;
using System.Numerics;

namespace Kestrel.Tidewood.Game.Tutorial.Lessons;

/// <summary>Why the player is shown a way: somebody has news, a lesson teaches, or the player has asked.</summary>
public enum LeadingReason
{
    Lesson,
    News,
    Question,
}

/// <summary>Shows the way of a lesson, a hint or an introduction, step by step from wherever the player is.</summary>
public static class Leading
{
    const double SecondsBetweenLooks = .1;

    /// <summary>
    /// Without a move of the player, until an arrow shows the way out of a dialog: any, and one that asks something.
    /// </summary>
    const double SecondsToLook = 5, SecondsToAnswer = 15;

    /// <summary>Roughly, above what it points at.</summary>
    static readonly Vector3 ArrowTop = new(0, 3, 0);

    /// <summary>Of the window's height. Between its counters an arrow would be overlooked.</summary>
    const float ShareOfTopBar = .14f;

    /// <summary>In layout units. Nearer to a button, half of a place would lie under that.</summary>
    const float HalfPlace = 50;

    extension(GuidanceController guidance)
    {
        /// <summary>
        /// Points at the first thing on the way that is there, until the player has arrived. Whatever else they press,
        /// the way leads on from where they are then.
        /// </summary>
        /// <param name="way">The nearest to the destination first.</param>
        public Task LeadAsync(Func<bool> until, params Func<Signpost>[] way) =>
            guidance.LeadAsync(until, _ => false, way);

        /// <summary>The same, but it may let the player go. Answers whether they have arrived.</summary>
        /// <param name="until">Whether they have.</param>
        /// <param name="isLost">Whether to let them go. It is asked again and again, with what is shown.</param>
        /// <param name="way">The nearest to the destination first.</param>
        public Task<bool> LeadAsync(Func<bool> until, Func<Signpost, bool> isLost, params Func<Signpost>[] way) =>
            guidance.LeadAsync(until, isLost, LeadingReason.Lesson, way);

        /// <param name="reason">The camera goes ahead of whoever has asked, and leaves alone who is told news.</param>
        /// <inheritdoc cref="LeadAsync(GuidanceController, Func{bool}, Func{Signpost, bool}, Func{Signpost}[])"/>
        public async Task<bool> LeadAsync(
            Func<bool> until, Func<Signpost, bool> isLost, LeadingReason reason, params Func<Signpost>[] way)
        {
            var isAsked = reason == LeadingReason.Question;
            using var pointer = new LeadingPointer(guidance);
            guidance.UndoAtEnd(pointer.Dispose);
            var camera = new LeadingCamera(guidance, reason);
            var nextLook = 0d;
            while (!until())
            {
                await guidance.Stage.Loop.NextFrame(guidance.Stopped);
                if (guidance.Stage.Loop.Now < nextLook) continue;
                nextLook = guidance.Stage.Loop.Now + SecondsBetweenLooks;
                camera.WatchPlayer();
                // Only one thing may lead at a time: what the player has asked for. On a visit nothing does.
                var isAside = guidance.Get<IVisitOtherPlayerService>().IsVisitingAnotherPlayer
                    || (!isAsked && guidance.Get<IGuidanceService>().IsShowingGuidance);
                var next = isAside ? default : guidance.FindNext(way);
                if (isAside) guidance.Find<AdviceGiver>()?.FallSilent();
                else guidance.Find<AdviceGiver>()?.Explain(next);
                var dialog = next.IsThere ? guidance.FindDialogInFrontOf(next) : null;
                if (dialog is not null)
                    next = FindWayOutOf(dialog, mayLeave: !isAsked && !guidance.IsFillingIn(), camera.SecondsOfRest);
                guidance.IsResting = isAsked && !next.IsThere
                    && (dialog is not null || guidance.Get<IBuildingPlacement>().Held.Current is not null);
                pointer.PointAt(next);
                if (isLost(next)) return until();
                camera.Lead(next.Control is null ? next.Thing : default);
            }
            guidance.IsResting = false;
            return true;
        }

        Signpost FindNext(Func<Signpost>[] way)
        {
            var next = way.Select(find => find())
                .FirstOrDefault(signpost => signpost.IsThere || signpost.Advice is not null);
            return guidance.IsOutOfReach(next) ? guidance.FindWayOutOfPlacing() : next;
        }

        View? FindDialogInFrontOf(Signpost signpost)
        {
            var views = guidance.Get<IUiStackingService>().Views;
            var front = views.LastOrDefault(view => view.Layer == UiStackingCategory.Dialog);
            return signpost.Control?.FindAbove<View>() == front ? null : front;
        }

        /// <summary>Whether the player fills something in, or is asked about what they have filled in.</summary>
        bool IsFillingIn() => guidance.Get<IUiStackingService>().Views.Any(view => view.Find<TextField>() is not null);

        /// <summary>While the player holds a building, a click somewhere else would only carry that there.</summary>
        bool IsOutOfReach(Signpost signpost) =>
            signpost.Control is null && guidance.Get<IBuildingPlacement>().Held.Current is { } held
            && signpost.Thing != held && !(signpost.IsThere && signpost.Thing.Has<FreePlace>());

        /// <summary>Nobody is kept from placing a building, unless it can't be paid.</summary>
        Signpost FindWayOutOfPlacing()
        {
            var placement = guidance.Get<IBuildingPlacement>();
            if (placement.Held.Current is not { } held) return default;
            var building = held.Get<Building>().Type;
            var isNew = held.TryGet<BuildingPlacementIntent>(out var intent)
                && intent.Value == PlaceBuildingType.Construct;
            if (isNew && guidance.FindMissing(building) is { } cost)
            {
                var buttons = guidance.Control(UiElementType.ConfirmPlacementButton).Control?.Parent;
                return new Signpost(buttons is null ? null : CloseButtonOf(buttons))
                    .Saying(guidance.Missing("putBack", building, cost));
            }
            return Signpost.Wait(new(placement.Fits.Current ? "place" : "elsewhere"));
        }

        /// <summary>Whether a thing and its arrow are in the window, with nothing of the interface over them.</summary>
        public bool IsUncovered(Entity thing)
        {
            var window = guidance.Get<UiRoot>();
            // A sign only hangs there in sight, and covers nothing but its own thing.
            if (thing.TryGet<WorldSign>(out var sign) && sign.Node.IsEnabled)
            {
                var middle = sign.Node.WindowBounds.Center;
                return window.WindowBounds.Contains(middle)
                    && (window.Pick(middle) is not { } front || sign.Node.All<UiNode>().Contains(front));
            }
            return guidance.IsUncovered(thing.Get<WorldPosition>().Value);
        }

        /// <summary>The same for a place on the ground.</summary>
        public bool IsUncovered(Vector3 place)
        {
            return IsInSight(place) && IsInSight(place + ArrowTop);

            bool IsInSight(Vector3 position)
            {
                var (point, isBehind) = guidance.Get<WorldCamera>().ToWindow(position);
                return !isBehind && guidance.IsClear(point);
            }
        }

        /// <summary>Whether a place at this point of the window is in sight, and not half under a button.</summary>
        bool IsClear(Vector2 point)
        {
            var window = guidance.Get<UiRoot>();
            var bounds = window.WindowBounds;
            var top = bounds.Height * ShareOfTopBar;
            return (bounds with { Y = top, Height = bounds.Height - top }).Contains(point)
                && !guidance.Get<IHud>().Panels.Any(panel => panel.IsEnabled
                    && panel.WindowBounds.Grown(HalfPlace * window.Unit).Contains(point))
                && window.Pick(point) is null;
        }
    }

    /// <summary>
    /// A reward comes first, and nobody is hurried out of a countdown to one, or while they read or answer. "Show me"
    /// leads out as well as the cross does.
    /// </summary>
    /// <param name="mayLeave">
    /// Not after "Show me", or while the player fills something in: whoever opens a dialog then has something to do
    /// there.
    /// </param>
    static Signpost FindWayOutOf(View dialog, bool mayLeave, double secondsOfRest)
    {
        var reward = dialog.All<Button>().FirstOrDefault(button => button.IsEnabled
            && button.Find<UiElementRegisterer>() is { Type: UiElementType.CollectRewardButton });
        if (reward is not null) return reward.IsAvailable ? reward : default(Signpost);
        if (!mayLeave || secondsOfRest < (IsAsking(dialog) ? SecondsToAnswer : SecondsToLook)) return default;
        return ElementsOf(dialog, UiElementType.QuestGuidanceButton).FirstOrDefault() ?? CloseButtonOf(dialog);
    }

    /// <summary>Whether something there wants to be pressed: a main button, or what leads to a quest.</summary>
    static bool IsAsking(View dialog) => dialog.All<Shortcut>().Any(key => key.IsEnabled)
        || ElementsOf(dialog, UiElementType.QuestGuidanceButton).Any()
        || ElementsOf(dialog, UiElementType.QuestScrollerItem).Any();

    static IEnumerable<UiNode> ElementsOf(View dialog, UiElementType type) =>
        from element in dialog.All<UiElementRegisterer>()
        where element.IsEnabled && element.Type == type
        select (UiNode)element.Object;

    /// <summary>None for a dialog that leads on by itself.</summary>
    static UiNode? CloseButtonOf(SceneObject dialog) =>
        dialog.All<SignButton>().FirstOrDefault(button => button.Sign == SignShape.Cross);
}
