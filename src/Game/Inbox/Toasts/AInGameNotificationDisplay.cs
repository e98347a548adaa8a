/*
 * Builds the view that toasts share and turns the way it ends into a PointerInteractionType.
 * ShowAsync starts the slide in, wait and slide out in the background, while a tap, a swipe or an
 * opening dialog may complete the view earlier. AwaitPointerInteractionType waits for whichever
 * comes first, slides the plate out if it is still there, and then returns the result. The flag
 * hasLeft is shared by these paths, so that the plate slides out once.
 */
using System.Numerics;
using Kestrel.Tidewood.Engine.Audio;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Motion.Steps;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Text;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Pointer;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Guilds.Chat;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Inbox.Toasts;

/// <summary>How a toast ended: by itself, by a tap, or swiped away.</summary>
enum PointerInteractionType { None = 0, PointerUp = 2, DragUp = 3, DragRight = 4, DragDown = 5, DragLeft = 6 }

/// <summary>
/// A plate with a picture and a few lines. It slides in below the top bar, beside an open chat, waits, and slides out.
/// </summary>
abstract class AInGameNotificationDisplay : View<PointerInteractionType>
{
    const float PictureSize = 102, Gap = 18, StepAsideSeconds = .25f;
    /// <summary>
    /// The hidden position, relative to the resting place at zero.
    /// </summary>
    static readonly Vector3 Away = new(0, -330, 0);

    readonly Panel plate;
    readonly ShowWaitHideAnimationHandler animation;
    /// <summary>
    /// Set once the plate has slid out or has begun to do so on request.
    /// </summary>
    bool hasLeft;

    protected AInGameNotificationDisplay()
    {
        // Icon, Title and Text have initializers, which run before this body, so they can be used
        // as children here. Constructors of derived displays run after it and can rely on
        // PicturePlate and Lines.
        PicturePlate = new()
        {
            Width = PictureSize, Height = PictureSize, Style = Plates.Stage, AlignY = Align.Center, Children = [Icon],
        };
        Lines = new() { Grow = 1, Spacing = 3, Gather = Align.Center, Children = [Title, Text] };
        // The plate starts at Away, so it does not flash at its resting place before the slide in.
        plate = Add(new Panel
        {
            MaxWidth = 750, AlignY = Align.Start,
            Padding = new(18, 15, 30, 15), Position = Away,
            Components = [new SceneCompletionSourceWithPointerInteractionResult(Complete)],
            Children = [new Row { Spacing = 21, Children = [PicturePlate, Lines] }],
        });
        // Slide captures the plate in its track, so the plate must be assigned before this.
        var slideIn = Slide(Away, Vector3.Zero, .35f, Ease.OutBack);
        var slideOut = Slide(Vector3.Zero, Away, .2f, Ease.InQuad);
        animation = Add(new ShowWaitHideAnimationHandler(Add(new TimelinePlayer()), slideIn, slideOut)
        {
            // With the slides of .35 s and .2 s, an undisturbed toast takes about 4.55 s.
            MillisecondsToWait = 4000,
        });
    }

    public override UiStackingCategory StackingCategory => UiStackingCategory.InGameNotification;
    public override DarkenBackgroundType? Darkening => DarkenBackgroundType.None;
    public override bool ClosesOnBackgroundTap => false;
    public override bool HidesDialogsBehind => false;

    protected Panel PicturePlate { get; }
    protected IconView Icon { get; } = new(size: 81);
    protected Column Lines { get; }

    protected Localizer Title { get; } =
        new() { Style = TextStyles.Heading with { Align = TextAlign.Left }, MaxLines = 1 };

    protected Localizer Text { get; } = new() { Style = TextStyles.Soft with { Align = TextAlign.Left }, MaxLines = 2 };

    protected virtual string Sound => "notification";

    /// <summary>
    /// A chat panel narrower than the gap, or of width 0, still leaves 18; one of 400 gives 400.
    /// </summary>
    float LeftMargin => MathF.Max(Get<IChatService>().PanelWidth, Gap);

    public async Task<PointerInteractionType> AwaitPointerInteractionType()
    {
        // The caller gets its answer only after the slide out, so the next toast does not overlap
        // this one.
        var interaction = await Result;
        await HideNotificationDisplayAsync();
        return interaction;
    }

    /// <summary>It makes way for a dialog that opens, whose title and tabs it would cover, and for the chat.</summary>
    protected override void OnEnabled() => Listen<ViewOpenedEvent>(opened =>
    {
        // Completes with the default value, None, which the service reads as not touched by the
        // player.
        if (InGameNotificationService.DialogLayers.Contains(opened.View.Layer)) CompleteWithDefault();
        if (opened.View.Layer == UiStackingCategory.Chat)
            Tween.Value(this, plate.Margin.Left, LeftMargin, StepAsideSeconds, KeepOff, Ease.OutCubic);
    });

    protected override Task ShowAsync()
    {
        // Sets the margin at once, without a tween, as the plate is still out of sight.
        KeepOff(LeftMargin);
        Get<IAudioService>().Play(Sound);
        // Runs in the background so that showing the view does not last as long as the toast
        // itself.
        InBackground(async () =>
        {
            await animation.PlayNotificationAnimationAsync();
            // Must come before completing, or the code waiting for Result could start a second
            // slide out.
            hasLeft = true;
            CompleteWithDefault();
        });
        return Task.CompletedTask;
    }

    /// <summary>
    /// Closing the view takes the same guarded path, so it adds no second slide after a normal end.
    /// </summary>
    protected override Task HideAsync() => HideNotificationDisplayAsync();

    void KeepOff(float left) => plate.Margin = new(left, 135, Gap, 0);

    async Task HideNotificationDisplayAsync()
    {
        if (hasLeft || !IsEnabled) return;

        // Set before the await, so a call that arrives during the slide returns at once.
        hasLeft = true;
        await animation.HideNotificationDisplayAsync();
    }

    Timeline Slide(Vector3 from, Vector3 to, float seconds, Ease ease) => new(seconds)
    {
        Tracks = [Track.Keys(plate, ObjectProperties.Position, new(0, from), new(seconds, to, ease))],
    };
}

/// <summary>Tells a tap on its object from a swipe, when the pointer is let go.</summary>
sealed class SceneCompletionSourceWithPointerInteractionResult(Action<PointerInteractionType> complete)
    : Component, IPressable
{
    /// <summary>In window pixels, on both axes.</summary>
    const float DeadZone = 50;

    /// <summary>
    /// Nothing to keep: the release event carries the start position too.
    /// </summary>
    public void OnPress(PointerEvent pointer) { }

    public void OnRelease(PointerEvent pointer)
    {
        // Both axes must stay below 50 for a tap: a move of (30, 49) is a tap, one of (50, 0) a
        // swipe. A direction other than left, right or down counts as up.
        var way = Vector2.Abs(pointer.Position - pointer.Start);
        complete(way is { X: < DeadZone, Y: < DeadZone }
            ? PointerInteractionType.PointerUp
            : pointer.GetSwipeDirection() switch
            {
                SwipeDirection.Left => PointerInteractionType.DragLeft,
                SwipeDirection.Right => PointerInteractionType.DragRight,
                SwipeDirection.Down => PointerInteractionType.DragDown,
                _ => PointerInteractionType.DragUp,
            });
    }
}
