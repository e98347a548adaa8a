/*
 * Runs the server side of the credential form in three ways: registering or changing a login,
 * logging in to an existing island, and returning on a signed-out device. Each way puts its checks
 * in order and stops at the first error key, which the form then shows while it stays open. On
 * success the form's dialog is completed and null comes back. The address and password are fixed
 * at construction, so one instance serves one submission.
 */
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Network.Accounts;
using Kestrel.Tidewood.Game.Ui.Dialogs;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Profile.Accounts;

/// <summary>
/// What follows once a form is filled in. Each way answers with the key of the text that says why it has stopped, or
/// closes the form's dialog and answers null.
/// </summary>
sealed class CredentialSubmission(
    IAuthService auth, IUiStackingService views, View dialog, string email, string password)
{
    /// <param name="currentEmail">Empty, like its password, unless a login is being replaced.</param>
    public async Task<string?> HandleRegistrationAsync(string currentEmail, string currentPassword)
    {
        // Someone who changes only the password keeps the address, which CheckEmailStatusAsync
        // would refuse as their own. Case is ignored, so a different capital letter doesn't count
        // as a new address.
        var keepsEmail = email.Equals(currentEmail, StringComparison.OrdinalIgnoreCase);
        // The ?? chain asks the server one question at a time: address, new password, then the
        // current login if there is one. A later request isn't sent once an earlier one has
        // failed.
        if (((keepsEmail ? null : await CheckEmailStatusAsync(isLogin: false)) ?? await CheckPasswordStatusAsync()
            ?? (currentEmail == "" ? null : await CheckCurrentAsync(currentEmail, currentPassword))) is { } error)
            return error;

        // True matches no case and goes on below. False keeps the form open; null means that the
        // outcome isn't known, so the form closes and a dialog says so instead of claiming
        // failure.
        switch (await auth.LinkAccountAsync(AuthType.Email, email, password, currentPassword))
        {
            case false: return "account.failed";
            case null:
                dialog.CompleteWithDefault();
                var address = LocalizerParams.CreateUnlocalizedPlainText(email);
                await views.AskAsync(new SingleButtonDialog("account.notKnown", address) { Picture = "help" });
                return null;
        }

        var isRequested = await auth.VerifyEmailAsync(email);
        // The status is fetched after linking, because it decides whether a mail matters. If the
        // address is linked already, NotNeeded wins even over a failed mail request.
        var isLinked = (await auth.GetAccountLinkStatusAsync()).ToLinkState(AuthType.Email) == AuthLinkState.Linked;
        var mail = isLinked ? MailState.NotNeeded : isRequested ? MailState.Sent : MailState.Failed;
        dialog.CompleteWithDefault();
        await views.AskAsync(new EmailVerificationNeededDialog(mail).SetEmail(email));
        return null;
    }

    public async Task<string?> HandleLoginAsync()
    {
        if ((await CheckEmailStatusAsync(isLogin: true) ?? await CheckPasswordStatusAsync()) is { } error) return error;

        var remote = await auth.LookUpAccountAsync(AuthType.Email, email, password);
        if (CredentialRules.Judge(remote) is { } remoteError) return remoteError;

        var local = await auth.LookUpAccountAsync(AuthType.DeviceId);
        if (CredentialRules.Judge(local) is { } localError) return localError;
        // The form was closed during the lookups, so no choice between islands may pop up now.
        if (dialog.Ended.IsCompleted) return null;

        // Both lookups have passed Judge and so aren't null. The form closes once the choice is
        // over, whatever was chosen.
        await SelectAccountDialog.SelectAccountAsync(views, new(local!, remote!, email, password, AuthType.Email));
        dialog.CompleteWithDefault();
        return null;
    }

    /// <summary>For a device that was signed out.</summary>
    public async Task<string?> HandleReturnAsync()
    {
        if (CredentialRules.Judge(await auth.LookUpAccountAsync(AuthType.Email, email, password)) is { } error)
            return error;
        // A signed-out device has no island to weigh against the other, so it changes account
        // without a selection.
        if (!await auth.ChangeAccountAsync(AuthType.Email, email, password)) return "account.failed";

        dialog.CompleteWithDefault();
        return null;
    }

    async Task<string?> CheckCurrentAsync(string currentEmail, string currentPassword)
    {
        var lookup = await auth.LookUpAccountAsync(AuthType.Email, currentEmail, currentPassword);
        var error = CredentialRules.Judge(lookup);
        // A wrong password here concerns the old login, so it gets a different text from one about
        // the new password.
        return error == CredentialRules.WrongPassword ? "account.error.notChanged" : error;
    }

    async Task<string?> CheckEmailStatusAsync(bool isLogin) =>
        CredentialRules.Judge(await auth.CheckEmailValidStatusAsync(email), isLogin);

    async Task<string?> CheckPasswordStatusAsync() =>
        CredentialRules.Judge(await auth.CheckPasswordValidStatusAsync(password));
}
