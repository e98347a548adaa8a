/*
 * Builds the dialog that shows the sign-in entries, the islands left behind and one of two
 * deletion buttons. A change of the connection, or the closing of a view above it, runs content,
 * which fetches the link status and loads leftIslands side by side. The fetched status goes to the
 * entries through SetState or ShowUnknown. In between, AccountLinkStatusChangedEvent updates just
 * the entry with the same sign-in type. A pending e-mail link also opens the verification dialog,
 * once per instance of this one.
 */
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Network.Accounts;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Game.Ui.Buttons;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Profile.Accounts;

/// <summary>
/// Tells whether the island can be reached from another machine, lists those left behind here, and has the way out for
/// good.
/// </summary>
sealed class AccountSaveStatusDialog : View<bool>
{
    readonly LeftIslands leftIslands = new();
    readonly AccountSaveStatusEntry[] entries =
    [
        new(AuthType.Email, "mail", "account.email", new EmailSaveStatusEntryClickHandler()),
        new(AuthType.AppleSignIn, "apple", "account.apple", new AppleSignInStatusEntryClickHandler()),
    ];

    readonly OpenUiViewWithNoResult delete = new(() => new AccountDeleteWarningDialog())
    {
        Icon = "bin", Label = new Localizer("deletion.title"), Colors = Palette.Red, AlignX = Align.Center,
    };

    readonly OpenUiViewWithNoResult keep = new(() => new PlayerDeletionStatusDialog())
    {
        Icon = "hourglass", Label = new Localizer("deletion.pending"), Colors = Palette.Orange, AlignX = Align.Center,
    };

    readonly Refresher content;
    bool hasShownPendingDialog;

    public AccountSaveStatusDialog()
    {
        content = new(() => Task.WhenAll(UpdateEntriesAsync(), leftIslands.LoadAsync()));
        Add(new DialogFrame
        {
            Width = 1080, MaxHeight = 960, Icon = "key", Title = new Localizer("account.title"),
            Children = [new Localizer("account.text") { Margin = new(30, 0) }, .. entries, leftIslands, delete, keep],
        });
    }

    protected override void OnEnabled()
    {
        // The inner assignment's value is reused, so exactly one button shows after each change:
        // with time 0 keep is hidden and delete shows, with any later time it is the other way
        // round.
        Watch(Get<IPlayerService>().GdprDeletionTime, time => delete.Active = !(keep.Active = time > 0));
        Listen<AccountLinkStatusChangedEvent>(change =>
        {
            // A change to a sign-in type without an entry matches nothing and is dropped.
            foreach (var entry in entries.Where(entry => entry.AuthenticationType == change.AuthType))
                entry.SetState(change.AuthLinkState, change.AccountId);
        });
        // A connection that is lost for a moment covers nothing.
        Watch(Get<INetworkService>().IsConnected, _ => InBackground(content.RunAsync));
    }

    protected override void OnUncovered() => InBackground(content.RunAsync);

    async Task UpdateEntriesAsync()
    {
        var status = await Get<IAuthService>().GetAccountLinkStatusAsync();
        // The dialog may have been closed during the request, and its entries must not be touched
        // after that.
        if (IsDestroyed) return;

        foreach (var entry in entries)
        {
            var type = entry.AuthenticationType;
            // A null Status means that no link state came back, so the entry must not claim to be
            // unlinked.
            if (status.Status is null) entry.ShowUnknown();
            else entry.SetState(status.ToLinkState(type), status.GetAccountId(type));
        }

        // Only once: the question comes again when the other dialog closes.
        if (hasShownPendingDialog || status.ToLinkState(AuthType.Email) != AuthLinkState.Pending) return;
        // Set before the opener runs, because closing the pending dialog uncovers this one and
        // brings control back here.
        hasShownPendingDialog = true;
        new EmailVerificationPendingDialogOpener(Get<IUiStackingService>())
            .SetEmailAddress(status.GetAccountId(AuthType.Email))
            .OpenVerificationPendingDialogInBackground();
    }
}
