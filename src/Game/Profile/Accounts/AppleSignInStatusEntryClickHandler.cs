/*
 * Handles a press on the Apple entry by comparing two lookups: the account behind the Apple ID and
 * the one behind this device. If the Apple ID lookup isn't Ok, the ID is linked to the current
 * island; if both lead to the same player, a text says so; otherwise the player chooses between
 * the two islands. RunAsync shows the spinner around all of this, and SetState keeps the label in
 * step with the link state.
 */
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Network.Accounts;
using Kestrel.Tidewood.Game.Ui.Displays;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Profile.Accounts;

/// <summary>Links the player's Apple ID, or offers the island that it belongs to.</summary>
sealed class AppleSignInStatusEntryClickHandler : ASaveStatusEntryClickHandler
{
    /// <summary>
    /// Stands for a missing player in the comparison of ids.
    /// </summary>
    const long NoPlayer = -1;

    readonly Localizer text = new("account.apple.signIn");
    readonly Spinner spinner = new(60) { Align = Align.Center, Active = false };

    public AppleSignInStatusEntryClickHandler()
    {
        Label = text;
        Add(spinner);
    }

    public override void SetState(AuthLinkState linkState, string id)
    {
        base.SetState(linkState, id);
        text.Shows = LocalizerParams.CreateText(
            linkState == AuthLinkState.Linked ? "account.apple.signedIn" : "account.apple.signIn");
    }

    protected override async Task RunAsync()
    {
        spinner.Active = true;
        try
        {
            if (CurrentState is AuthLinkState.None or AuthLinkState.Linked) await RegisterOrLoginAsync();
            else LogUndefinedState();
        }
        finally
        {
            // In a finally block, so an exception from a request can't leave the spinner turning.
            spinner.Active = false;
        }
    }

    async Task RegisterOrLoginAsync()
    {
        var auth = Get<IAuthService>();
        // Null means that the lookup gave no result; nothing is linked on such a basis.
        if (await auth.LookUpAccountAsync(AuthType.AppleSignIn) is not { } remote) return;
        if (remote.LookupStatus != LookupStatus.Ok)
        {
            // LinkAccountAsync has three results, and here both false and null count as failure.
            if (await auth.LinkAccountAsync(AuthType.AppleSignIn) != true) await SayAsync("account.failed");
            return;
        }

        if (await auth.LookUpAccountAsync(AuthType.DeviceId) is not { LookupStatus: LookupStatus.Ok } local) return;
        // With ids 42 and 42 the island is the same. With 42 and no remote player, 42 is compared
        // with -1 and the choice opens.
        if ((local.Player?.PlayerId ?? NoPlayer) == (remote.Player?.PlayerId ?? NoPlayer))
            await SayAsync("account.apple.alreadyUsing");
        else if (!IsDestroyed)
            await SelectAccountDialog.SelectAccountAsync(
                Get<IUiStackingService>(), new(local, remote, "", "", AuthType.AppleSignIn));
    }

    /// <summary>
    /// The text is shown at this button, which may have been destroyed while a request ran.
    /// </summary>
    Task SayAsync(string key) => IsDestroyed
        ? Task.CompletedTask
        : Get<IFloatingTextService>().ShowTextAsync(this, LocalizerParams.CreateText(key));
}
