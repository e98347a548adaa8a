using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Tutorial.Guidances;
using Kestrel.Tidewood.Game.World.Camera;
using System.Numerics;

namespace Kestrel.Tidewood.Game.Tutorial.Lessons;

/// <summary>What a lesson points at: a control, or a thing of the world.</summary>
public readonly record struct Signpost(UiNode? Control, Entity Thing = default)
{
    public bool IsThere => Control is { IsEnabled: true } || Control is null && Thing.Exists;

    public static implicit operator Signpost(UiNode? control) => new(control);

    public static implicit operator Signpost(Entity thing) => new(null, thing);
}

public static class Leading
{
    const double SecondsBetweenLooks = .1;

    /// <summary>How long a thing may be out of sight before the camera returns to it.</summary>
    const double PatienceSeconds = 3;

    /// <summary>Roughly, above what it points at.</summary>
    static readonly Vector3 ArrowTop = new(0, 3, 0);

    /// <summary>Of the window's height. Between its counters an arrow would be overlooked.</summary>
    const float ShareOfTopBar = .14f;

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
        public async Task<bool> LeadAsync(Func<bool> until, Func<Signpost, bool> isLost, params Func<Signpost>[] way)
        {
            using var pointer = new LeadingPointer(guidance.Get<ITutorialService>(), guidance.Get<UiRoot>());
            guidance.UndoAtEnd(pointer.Dispose);
            var shown = default(Signpost);
            double lastSeen = 0, nextLook = 0;
            while (!until())
            {
                await guidance.Stage.Loop.NextFrame(guidance.Stopped);
                if (guidance.Stage.Loop.Now < nextLook) continue;
                nextLook = guidance.Stage.Loop.Now + SecondsBetweenLooks;
                var next = way.Select(find => find()).FirstOrDefault(signpost => signpost.IsThere);
                if (next.IsThere && guidance.FindDialogInFrontOf(next) is { } dialog) next = CloseButtonOf(dialog);
                pointer.PointAt(next);
                if (isLost(next)) return until();
                // What is new is shown at once.
                if (next != shown) lastSeen = 0;
                shown = next;
                if (guidance.IsInSight(next)) lastSeen = guidance.Stage.Loop.Now;
                else if (guidance.Stage.Loop.Now - lastSeen > PatienceSeconds)
                {
                    guidance.Get<IGameCamera>().Focus(next.Thing.Get<WorldPosition>().Value, ZoomMode.ZoomInOnly);
                    lastSeen = guidance.Stage.Loop.Now;
                }
            }
            return true;
        }

        View? FindDialogInFrontOf(Signpost signpost)
        {
            var views = guidance.Get<IUiStackingService>().Views;
            var front = views.LastOrDefault(view => view.StackingCategory == UiStackingCategory.Dialog);
            return signpost.Control?.FindAbove<View>() == front ? null : front;
        }

        /// <summary>
        /// Whether the pointer can be clicked there. Controls always can; and while the player is moving the view, they
        /// aren't disturbed.
        /// </summary>
        bool IsInSight(Signpost signpost)
        {
            if (!signpost.IsThere || signpost.Control is not null || guidance.Get<IInputService>().IsPointerPressed)
                return true;
            return guidance.IsUncovered(signpost.Thing);
        }

        /// <summary>Whether a thing and its arrow are in the window, with nothing of the interface over them.</summary>
        public bool IsUncovered(Entity thing)
        {
            var place = thing.Get<WorldPosition>().Value;
            return IsFree(place) && IsFree(place + ArrowTop);

            bool IsFree(Vector3 position)
            {
                var (point, isBehind) = guidance.Get<WorldCamera>().ToWindow(position);
                var window = guidance.Get<UiRoot>();
                var size = window.Size * window.Unit;
                var top = size.Y * ShareOfTopBar;
                return !isBehind && window.Pick(point) is null
                    && new Rect(0, top, size.X, size.Y - top).Contains(point);
            }
        }
    }

    /// <summary>None for a dialog that leads on by itself.</summary>
    static UiNode? CloseButtonOf(View dialog) =>
        dialog.All<SignButton>().FirstOrDefault(button => button.Sign == SignShape.Cross);
}
