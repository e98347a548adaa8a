/*
 * Collects a text of up to 500 characters and hands it to the tracking helper together with its
 * source. The dialog tells beforehand in the note, and afterwards in the thanks, whether the
 * tracking service is recording, which IsKept reads anew each time. While the text is empty the
 * send button isn't available, and a press on it ends in ShowHint instead of SendAsync.
 */
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Typing;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Game.Services.Consent.Ui;
using Kestrel.Tidewood.Game.Services.Tracking;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Profile.Feedback;

/// <summary>Takes a few words of the player's, as a tracking record. It says whether they will be kept.</summary>
sealed class FeedbackDialog : View<bool>
{
    const int MaxLength = 500;

    readonly Localizer note = new() { Style = TextStyles.Soft, Margin = new(21, 0) };
    readonly Localizer playerId = new() { Style = TextStyles.Note, AlignY = Align.Center, Grow = 1 };
    readonly Button privacy = new OpenConsentPreferencesDialogButton
    {
        Icon = "lock", Label = new Localizer("consent.title"),
    };

    readonly TextField input = new()
    {
        Height = 270, AllowsLines = true, Limit = MaxLength, Hint = new Localizer("feedback.hint"),
    };

    readonly Button send = new()
    {
        Icon = "pencil", Label = new Localizer("feedback.send"), Colors = Palette.Orange, MinWidth = 270,
    };

    /// <summary>
    /// Holds the one hint that may run: presses made while it still shows start no second text over
    /// it.
    /// </summary>
    readonly BackgroundTask hint = new();

    public FeedbackDialog()
    {
        send.ActionAsync = SendAsync;
        send.Refused = ShowHint;
        Add(new DialogFrame
        {
            Width = 1080, Icon = "pencil", Title = new Localizer("feedback.title"),
            Children = [input, note, new Row { Spacing = 18, Children = [playerId, privacy, send] }],
        });
    }

    public WexoTrackingFeedbackSource FeedbackSource { get; set; } = WexoTrackingFeedbackSource.QemIngame;

    bool IsKept => Get<IWexoTrackingService>().IsRecording;

    protected override void OnStarted() => input.ActivateInputField();

    protected override void OnEnabled()
    {
        playerId.Shows = LocalizerParams.CreateText("about.playerId",
            LocalizerParams.CreateUnlocalizedPlainText($"{Get<IPlayerService>().PlayerId.Current}"));
        ShowWhetherKept();
        Watch(input.Typed, text => send.IsAvailable = text != "");
    }

    /// <summary>
    /// The privacy button leads to the consent settings, where the recording may be switched, so
    /// note and button are brought up to date on the return.
    /// </summary>
    protected override void OnUncovered() => ShowWhetherKept();

    void ShowWhetherKept()
    {
        note.Shows = LocalizerParams.CreateText(IsKept ? "feedback.kept" : "feedback.notKept");
        privacy.Active = !IsKept;
    }

    async Task SendAsync()
    {
        // Called whether or not recording is on; IsKept decides only which thanks follow.
        Get<ITrackingHelper>().SendFeedback(input.Text, FeedbackSource);
        await SayAsync(IsKept ? "feedback.thanks" : "feedback.thanksNotKept");
        // Comes after the thanks, since they are shown at the send button, which goes with the
        // dialog.
        Complete(true);
    }

    void ShowHint()
    {
        hint.StartUnlessRunning(() => SayAsync("feedback.empty"));
    }

    Task SayAsync(string key) => Get<IFloatingTextService>().ShowTextAsync(send, LocalizerParams.CreateText(key));
}
