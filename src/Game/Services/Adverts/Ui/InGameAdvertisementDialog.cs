/*
 * Counts down some seconds and answers whether the player waited them out. Update adds up the time
 * until HasRunOut, and ShowReward then unlocks the collect button. The close and collect buttons
 * share OnCloseButtonClickedAsync, which completes with true after the countdown but asks for
 * confirmation before its end. While that question is open, the countdown stands still. ShowAsync
 * opens the dialog for the advert services and networks.
 */
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Buttons;
using Kestrel.Tidewood.Game.Ui.Dialogs;
using Kestrel.Tidewood.Game.Ui.Elements;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Services.Adverts.Ui;

/// <summary>A countdown in place of a video. True means that it ran out, and the player then closed it.</summary>
public sealed class InGameAdvertisementDialog : View<bool>, IUpdated
{
    readonly int secondsOfVideoAd;
    readonly DialogFrame frame;
    readonly IconView picture = new("hourglass", 168) { Align = Align.Center };
    readonly Localizer timer = new() { Style = TextStyles.On(Palette.Orange, 30) };
    readonly ProgressBar bar = new() { Height = 54, Seconds = 0, Margin = new(30, 0) };
    readonly Button collect = new()
    {
        Label = new Localizer("adverts.collect"), Colors = Palette.Orange, MinWidth = 300, AlignX = Align.Center,
        IsAvailable = false,
        Components = [Shortcut.MainButton(), new UiElementRegisterer(UiElementType.CollectRewardButton)],
    };

    /// <summary>
    /// Not null only while the player is being asked whether to give up.
    /// </summary>
    GenericConfirmationDialog? question;
    double elapsedSeconds, lastUpdate;
    int shownSeconds;

    public InGameAdvertisementDialog(int secondsOfVideoAd = 5)
    {
        if (secondsOfVideoAd < 1)
            Log.Error<InGameAdvertisementDialog>(
                "_secondsOfVideoAd is less or equal to zero. Please provide correct value");
        // Zero or less is raised to 1 after the error is logged, which also keeps Update from
        // dividing by zero.
        this.secondsOfVideoAd = Math.Max(1, secondsOfVideoAd);

        bar.Add(timer);
        frame = Add(new DialogFrame
        {
            Width = 900, Icon = "video", Title = new Localizer("adverts.countdown.title"),
            Children =
            [
                new Panel { Style = Plates.Stage, Height = 240, Margin = new(30, 0), Children = [picture] },
                new Localizer("adverts.countdown.text") { Margin = new(30, 0) },
                bar,
                collect,
            ],
        });
        frame.CloseButton.ActionAsync = collect.ActionAsync = OnCloseButtonClickedAsync;
    }

    public override bool ClosesOnBackgroundTap => false;

    /// <summary>The dialog that offered the video stays as it is, and waits for the answer.</summary>
    public override bool HidesDialogsBehind => false;

    bool HasRunOut => elapsedSeconds >= secondsOfVideoAd;

    /// <summary>Answers however it ends: false if it is closed by force, or can't be shown.</summary>
    internal static async Task<bool> ShowAsync(IUiStackingService views)
    {
        // Failures are logged and answered with false, so that the caller can still end its show.
        // A cancellation isn't caught and reaches the caller.
        try
        {
            return await views.AskAsync(new InGameAdvertisementDialog());
        }
        catch (Exception exception) when (exception is not OperationCanceledException)
        {
            Log.Exception<InGameAdvertisementDialog>(exception);
            return false;
        }
    }

    /// <summary>True means that the countdown goes on.</summary>
    internal static GenericConfirmationDialog CreateCancelConfirmation() =>
        new(new(LocalizerParams.CreateText("adverts.giveUp.title"), LocalizerParams.CreateText("adverts.giveUp.text"))
        {
            ConfirmButtonParams = LocalizerParams.CreateText("adverts.giveUp.no"),
            CancelButtonParams = LocalizerParams.CreateText("adverts.giveUp.yes"),
        })
        {
            Picture = "gift", IsHarmless = true,
        };

    /// <summary>By the clock: a slow machine cuts the time of its frames.</summary>
    public void Update(float delta)
    {
        // Measured before the early return, so that lastUpdate keeps up during a pause. If the
        // question stays open for 8 seconds, the next frame adds only its own time, not those 8.
        var sinceLast = Stage.Loop.Now - lastUpdate;
        lastUpdate = Stage.Loop.Now;
        if (HasRunOut || question is not null) return;
        elapsedSeconds += sinceLast;
        bar.Share = (float)(elapsedSeconds / secondsOfVideoAd);
        // The cast drops the fraction: of 5 seconds, 0.4 elapsed shows 5 and 4.9 shows 1. Zero
        // doesn't appear, as ShowReward takes over at 5.
        if (HasRunOut) ShowReward();
        else ShowSeconds(secondsOfVideoAd - (int)elapsedSeconds);
    }

    /// <summary>
    /// Takes the way of the close button, so that leaving early asks for confirmation here too.
    /// </summary>
    public override void OnEscape() => InBackground(frame.CloseButton.PressAsync);

    /// <summary>
    /// Without this the first frame would count all the time since the clock's zero as watched.
    /// </summary>
    protected override void OnCreated() => lastUpdate = Stage.Loop.Now;

    /// <summary>
    /// Ends an open question together with its dialog; otherwise OnCloseButtonClickedAsync would go
    /// on waiting for an answer.
    /// </summary>
    protected override void OnDestroyed() => question?.CompleteWithDefault();

    void ShowSeconds(int seconds)
    {
        // The text is set only when the number changes, not on every frame. The field starts at 0
        // and the countdown shows 1 or more, so the first call does set it.
        if (seconds != shownSeconds) timer.Shows = shownSeconds = seconds;
    }

    /// <summary>
    /// Runs once, since Update returns early as soon as HasRunOut holds.
    /// </summary>
    void ShowReward()
    {
        timer.Shows = LocalizerParams.CreateText("adverts.rewardGranted");
        picture.Icon = "gift";
        collect.IsAvailable = true;
        Tween.PunchScale(picture, new(.3f), .35f);
    }

    async Task OnCloseButtonClickedAsync()
    {
        if (HasRunOut)
        {
            Complete(true);
            return;
        }

        // Assigned before the wait begins, which is what pauses Update. True comes from the button
        // for going on: clearing the field then resumes the countdown where it stood.
        var goesOn = await Get<IUiStackingService>().AskAsync(question = CreateCancelConfirmation());
        question = null;
        if (!goesOn) Complete(false);
    }
}
