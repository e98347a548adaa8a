using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Network.Accounts;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Profile.Accounts;

/// <summary>
/// Stands between the player and a connection once a change of login has signed this computer out: they log in again, or
/// begin another island on purpose.
/// </summary>
sealed class SignedOutDialog : View<bool>
{
    readonly Button begin = new()
    {
        Icon = "island", Label = new Localizer("account.signedOut.begin"), AlignX = Align.Center,
    };

    public SignedOutDialog()
    {
        begin.ActionAsync = BeginAsync;
        Add(new DialogFrame
        {
            Width = 960, Icon = "door", CanClose = false, Title = new Localizer("account.signedOut.title"),
            Children = [new EmailPasswordValidation(EmailPasswordValidation.PostValidationAction.Return), begin],
        });
    }

    public override UiStackingCategory StackingCategory => UiStackingCategory.Connection;

    public override bool ClosesOnBackgroundTap => false;

    async Task BeginAsync()
    {
        var accounts = Get<IAuthService>();
        if (await accounts.BeginAnewAsync()) Complete(true);
        else Get<IFloatingTextService>().ShowText(begin, LocalizerParams.CreateText(
            accounts.Refusal == SignInRefusal.TooManyNewcomers ? "account.error.tooManyTries" : "account.failed"));
    }
}
