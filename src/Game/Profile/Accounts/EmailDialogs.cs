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
    public EmailVerificationNeededDialog(string email, MailState mail)
    {
        var ok = new Button
        {
            Label = new Localizer("dialogs.ok"), Colors = Palette.Orange, Action = () => Complete(true),
            Components = [Shortcut.MainButton()],
        };
        var (texts, picture) = mail switch
        {
            MailState.Sent => ("account.mailSent", "mail"),
            MailState.Failed => ("account.mailFailed", "warning"),
            _ => ("account.noMail", "key"),
        };
        Add(new MessageFrame(texts, [LocalizerParams.CreateUnlocalizedPlainText(email)], ok) { Picture = picture });
    }
}

/// <summary>For servers that want an address confirmed, while it isn't.</summary>
sealed class EmailVerificationPendingDialog : View<bool>
{
    readonly string email;
    readonly Button resend = new() { Label = new Localizer("account.pending.resend"), Colors = Palette.Orange };

    public EmailVerificationPendingDialog(string email)
    {
        this.email = email;
        resend.ActionAsync = RequestNewVerificationMailAsync;
        var again = new Button
        {
            Label = new Localizer("account.pending.registerAgain"), ActionAsync = OpenEmailRegisterDialogAsync,
        };
        Add(new MessageFrame("account.pending", [LocalizerParams.CreateUnlocalizedPlainText(email)], again, resend)
        {
            Picture = "hourglass",
        });
    }

    Task OpenEmailRegisterDialogAsync()
    {
        Complete(false);
        return Get<IUiStackingService>().AskAsync(new EmailRegisterDialog());
    }

    async Task RequestNewVerificationMailAsync()
    {
        var views = Get<IUiStackingService>();
        if (await Get<IAuthService>().VerifyEmailAsync(email))
        {
            Complete(true);
            await views.AskAsync(new EmailVerificationNeededDialog(email, MailState.Sent));
        }
        else if (!IsDestroyed)
            Get<IFloatingTextService>().ShowText(resend, LocalizerParams.CreateText("account.mailFailed.title"));
    }
}

sealed class EmailVerificationPendingDialogOpener(IUiStackingService views, string emailAddress)
{
    public async Task OpenVerificationPendingDialogAsync()
    {
        if (emailAddress != "") await views.AskAsync(new EmailVerificationPendingDialog(emailAddress));
        else
            Log.Error<EmailVerificationPendingDialogOpener>(
                "Could not open verification pending dialog, because email was empty");
    }

    public void OpenVerificationPendingDialogInBackground() => Guard.InBackground(OpenVerificationPendingDialogAsync);
}
