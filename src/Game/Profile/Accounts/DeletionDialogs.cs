/*
 * Leads the player through deleting the account: a warning, a word to type, then a countdown from
 * which the deletion can be stopped. Each step completes its own dialog before it opens the next,
 * so they don't pile up. The request that starts the deletion is sent only from
 * DeletePlayerAccountDialog, after the typed word has matched. PlayerDeletionStatusDialog can also
 * be opened by itself while a deletion is pending, and closes with true once stopping has
 * succeeded.
 */
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Typing;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Requests;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Game.Ui.Dialogs;
using Kestrel.Tidewood.Game.Ui.Displays;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Profile.Accounts;

/// <summary>The first of two steps towards deleting the account.</summary>
sealed class AccountDeleteWarningDialog : View<bool>
{
    public AccountDeleteWarningDialog()
    {
        // Staying just closes the dialog; nothing has been sent to the server at this point.
        var stay = new Button { Label = new Localizer("deletion.stay"), Action = CompleteWithDefault };
        var goOn = new Button
        {
            Label = new Localizer("deletion.continue"), Colors = Palette.Red,
            ActionAsync = OnContinueButtonClickedAsync,
        };
        Add(new MessageFrame("deletion.warning", [], stay, goOn) { Picture = "warning" });
    }

    Task OnContinueButtonClickedAsync()
    {
        CompleteWithDefault();
        return Get<IUiStackingService>().AskAsync(new DeletePlayerAccountDialog());
    }
}

/// <summary>Starts the deletion once the player has typed a word.</summary>
sealed class DeletePlayerAccountDialog : View<bool>
{
    const string WordKey = "deletion.word";

    /// <summary>
    /// Its limit of 32 characters has to stay above the length of the word in every language, or
    /// the word couldn't be typed.
    /// </summary>
    readonly TextField input = new() { Width = 480, AlignX = Align.Center, Limit = 32 };
    readonly Button confirm = new()
    {
        Icon = "bin", Label = new Localizer("deletion.title"), Colors = Palette.Red, AlignX = Align.Center,
    };

    public DeletePlayerAccountDialog()
    {
        // The word is a localized text nested in another, so the instruction shows it in the
        // player's language, the same one that the typed text is compared with.
        var instruction = LocalizerParams.CreateText("deletion.type", LocalizerParams.CreateText(WordKey));
        confirm.ActionAsync = OnConfirmDeletionButtonClickedAsync;
        // A press while the word doesn't match yet repeats the instruction at the button.
        confirm.Refused = () => Get<IFloatingTextService>().ShowText(confirm, instruction);
        Add(new DialogFrame
        {
            Width = 840, Title = new Localizer("deletion.sure"),
            Children = [new IconView("broken-heart", 150), new Localizer { Shows = instruction }, input, confirm],
        });
    }

    protected override void OnStarted() => input.ActivateInputField();

    /// <summary>
    /// Checks again with each change of the text, so the button is withdrawn if a correct word is
    /// altered.
    /// </summary>
    protected override void OnEnabled() => Watch(input.Typed, UpdateConfirmButtonStates);

    /// <summary>Compares with the word as it was translated: what is shown may carry a translator's sign.</summary>
    void UpdateConfirmButtonStates(string typed) => confirm.IsAvailable =
        typed.Equals(Get<ILocalizationService>().Language.Current.Find(WordKey), StringComparison.OrdinalIgnoreCase);

    async Task OnConfirmDeletionButtonClickedAsync()
    {
        // Fetched first, because it is needed after this dialog has completed.
        var views = Get<IUiStackingService>();
        // If the request fails the dialog stays open with the typed word, and the player can press
        // again.
        if (!await Get<IPlayerRequests>().TryAsync(new StartGdprDeletionRequest())) return;

        CompleteWithDefault();
        await views.AskAsync(new PlayerDeletionStatusDialog());
    }
}

/// <summary>Counts down to the deletion. It stays open if the server doesn't stop it.</summary>
sealed class PlayerDeletionStatusDialog : View<bool>
{
    readonly TimerDisplayHolder timer = new() { AlignX = Align.Center };

    public PlayerDeletionStatusDialog() => Add(new DialogFrame
    {
        Width = 840, Title = new Localizer("deletion.pending.title"),
        Children =
        [
            new IconView("hourglass", 150),
            new Localizer("deletion.pending.text") { Margin = new(30, 0) },
            timer,
            new Button
            {
                Icon = "heart", Label = new Localizer("deletion.stop"), Colors = Palette.Orange, AlignX = Align.Center,
                ActionAsync = OnStopDeletionButtonPressedAsync,
            },
        ],
    });

    /// <summary>The player's own, unless another is given.</summary>
    public int? DeletionTime { get; init; }

    /// <summary>
    /// A given DeletionTime takes precedence. Otherwise the player's time is read once on enabling,
    /// so a change while the dialog is open doesn't move the countdown.
    /// </summary>
    protected override void OnEnabled() =>
        timer.UpdateTimerDisplay(DeletionTime ?? Get<IPlayerService>().GdprDeletionTime.Current);

    async Task OnStopDeletionButtonPressedAsync()
    {
        // True is the result only if StopDeletionAsync ends without a failure that TryAsync
        // reports.
        if (await Get<IPlayerRequests>().TryAsync(StopDeletionAsync())) Complete(true);
    }

    async Task StopDeletionAsync()
    {
        try
        {
            // Sent directly instead of through TryAsync, so that the one refusal below can be
            // caught before TryAsync sees it.
            await Get<INetworkService>().SendNetworkMessageAsync(new StopGdprDeletionRequest());
        }
        catch (NetworkException refusal) when (refusal.StatusCode == StatusCode.InvalidPlayerId)
        {
            // This refusal counts as success: the local time goes to 0, which stands for no
            // deletion, and the dialog closes. Other exceptions pass the filter by and reach
            // TryAsync.
            Get<IPlayerService>().SetGdprDeletionTime(0); // The server has no deletion to stop.
        }
    }
}
