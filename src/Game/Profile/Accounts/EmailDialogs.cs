/*
 * Holds the dialogs around an e-mail login: the form with its tabs, the form for registering
 * alone, the notice after registering, and the reminder that an address awaits confirmation. The
 * form dialogs only frame EmailPasswordValidation, which finds the dialog above it and has it
 * closed on success. The two message dialogs get their address through SetEmail after
 * construction, and it returns the dialog so that the call fits into AskAsync.
 * EmailVerificationPendingDialogOpener refuses to open the reminder without an address.
 */
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Network.Accounts;
using Kestrel.Tidewood.Game.Ui.Buttons;
using Kestrel.Tidewood.Game.Ui.Dialogs;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Profile.Accounts;

/// <summary>Gives this island an e-mail login, or leads to the island that has one.</summary>
public sealed class EmailLoginRegisterDialog : View<bool>
{
    /// <summary>
    /// Each tab gives a factory for its page, so registering and logging in have separate forms
    /// with separate input.
    /// </summary>
    public EmailLoginRegisterDialog() => Add(new DialogFrame
    {
        Width = 960, Icon = "mail", Title = new Localizer("account.email"),
        Children =
        [
            new Tabs(
                new Tab("key", new Localizer("account.register"))
                {
                    Page = () => new EmailPasswordValidation(EmailPasswordValidation.PostValidationAction.Register),
                },
                new Tab("door", new Localizer("account.login"))
                {
                    Page = () => new EmailPasswordValidation(EmailPasswordValidation.PostValidationAction.Login),
                }),
        ],
    });
}

/// <summary>
/// Offers registration without the login tab, for a player whose address is still pending and who
/// wants to enter it again.
/// </summary>
sealed class EmailRegisterDialog : View<bool>
{
    public EmailRegisterDialog() => Add(new DialogFrame
    {
        Width = 960, Icon = "mail", Title = new Localizer("account.register"),
        Children = [new EmailPasswordValidation(EmailPasswordValidation.PostValidationAction.Register)],
    });
}

/// <summary>What became of the mail that confirms an address.</summary>
enum MailState { Sent, Failed, NotNeeded }

sealed class EmailVerificationNeededDialog : View<bool>
{
    /// <summary>
    /// Start of the text keys, chosen by the mail's state. SetEmail needs it later to build the
    /// description's key.
    /// </summary>
    readonly string texts;
    readonly MessageFrame frame;

    public EmailVerificationNeededDialog(MailState mail)
    {
        var ok = new Button
        {
            Label = new Localizer("dialogs.ok"), Colors = Palette.Orange, Action = () => Complete(true),
            Components = [Shortcut.MainButton()],
        };
        (texts, var picture) = mail switch
        {
            MailState.Sent => ("account.mailSent", "mail"),
            MailState.Failed => ("account.mailFailed", "warning"),
            _ => ("account.noMail", "key"),
        };
        // The frame gets the bare key: for a sent mail that is "account.mailSent", and SetEmail
        // then fills "account.mailSent.text" with the address.
        frame = Add(new MessageFrame(texts, [], ok) { Picture = picture });
    }

    /// <summary>
    /// Call this before showing the dialog, since only here does the address get into the
    /// description.
    /// </summary>
    public EmailVerificationNeededDialog SetEmail(string email)
    {
        frame.DescriptionLocalizer.Shows =
            LocalizerParams.CreateText($"{texts}.text", LocalizerParams.CreateUnlocalizedPlainText(email));
        return this;
    }
}

/// <summary>For servers that want an address confirmed, while it isn't.</summary>
sealed class EmailVerificationPendingDialog : View<bool>
{
    readonly MessageFrame frame;
    readonly Button resend = new() { Label = new Localizer("account.pending.resend"), Colors = Palette.Orange };
    /// <summary>
    /// Empty until SetEmail is called; the resend button sends whatever stands here.
    /// </summary>
    string currentEmail = "";

    public EmailVerificationPendingDialog()
    {
        resend.ActionAsync = RequestNewVerificationMailAsync;
        var again = new Button
        {
            Label = new Localizer("account.pending.registerAgain"), ActionAsync = OpenEmailRegisterDialogAsync,
        };
        frame = Add(new MessageFrame("account.pending", [], again, resend) { Picture = "hourglass" });
    }

    /// <summary>
    /// Stores the address for resending as well as showing it, so the mail goes to the address that
    /// the player reads.
    /// </summary>
    public EmailVerificationPendingDialog SetEmail(string email)
    {
        currentEmail = email;
        frame.DescriptionLocalizer.Shows =
            LocalizerParams.CreateText("account.pending.text", LocalizerParams.CreateUnlocalizedPlainText(email));
        return this;
    }

    Task OpenEmailRegisterDialogAsync()
    {
        // False tells the caller that no new mail was sent; a successful resend completes with
        // true.
        Complete(false);
        return Get<IUiStackingService>().AskAsync(new EmailRegisterDialog());
    }

    async Task RequestNewVerificationMailAsync()
    {
        // Taken before the request, as the dialog is already completed when the next one is
        // opened.
        var views = Get<IUiStackingService>();
        if (await Get<IAuthService>().VerifyEmailAsync(currentEmail))
        {
            // Completed first, so the notice replaces this dialog instead of lying on top of it.
            Complete(true);
            await views.AskAsync(new EmailVerificationNeededDialog(MailState.Sent).SetEmail(currentEmail));
        }
        else if (!IsDestroyed)
            Get<IFloatingTextService>().ShowText(resend, LocalizerParams.CreateText("account.mailFailed.title"));
    }
}

/// <summary>
/// Collects the address and then opens the reminder, either awaited, as after a click, or in the
/// background, as from a refresh that shouldn't wait for the player.
/// </summary>
sealed class EmailVerificationPendingDialogOpener(IUiStackingService views)
{
    string emailAddress = "";

    public EmailVerificationPendingDialogOpener SetEmailAddress(string address)
    {
        emailAddress = address;
        return this;
    }

    public async Task OpenVerificationPendingDialogAsync()
    {
        // An empty address would give a reminder that names nobody and can't resend, so it is
        // logged and nothing opens.
        if (emailAddress != "") await views.AskAsync(new EmailVerificationPendingDialog().SetEmail(emailAddress));
        else
            Log.Error<EmailVerificationPendingDialogOpener>(
                "Could not open verification pending dialog, because email was empty");
    }

    /// <summary>
    /// Guard takes over the task, so the caller goes on at once and doesn't learn when the dialog
    /// closes.
    /// </summary>
    public void OpenVerificationPendingDialogInBackground() => Guard.InBackground(OpenVerificationPendingDialogAsync);
}
