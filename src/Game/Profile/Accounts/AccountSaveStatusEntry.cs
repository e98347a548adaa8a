/*
 * Shows one sign-in method as a row of icon, name, state and button, and defines what the button
 * does for e-mail. AccountSaveStatusEntry receives a link state from its dialog, turns it into a
 * mark and a line of text, and passes it on to its click handler. The handler is itself the button
 * in the row; it stores the state and the account id, and reads them when it is pressed.
 * Subclasses of ASaveStatusEntryClickHandler choose the action for each state in RunAsync.
 */
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Text;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Network.Accounts;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Profile.Accounts;

/// <summary>One way to sign in: whether it is linked, and the button that links it.</summary>
sealed class AccountSaveStatusEntry : Panel
{
    readonly ASaveStatusEntryClickHandler clickHandler;
    readonly IconView mark = new(size: 36);
    readonly Localizer status = new("account.status.asking") { Style = TextStyles.Note, MaxLines = 1 };

    public AccountSaveStatusEntry(
        AuthType authType, string icon, string nameKey, ASaveStatusEntryClickHandler clickHandler)
    {
        AuthenticationType = authType;
        this.clickHandler = clickHandler;
        clickHandler.AlignY = Align.Center;
        // The hourglass and the "asking" text stand until the first SetState or ShowUnknown.
        mark.Icon = "hourglass";

        // No system that the game runs on knows the player's Apple ID.
        Active = authType != AuthType.AppleSignIn;
        Style = Plates.Tray;
        Padding = new(27, 21);
        var name = new Localizer(nameKey) { Style = TextStyles.Heading with { Align = TextAlign.Left } };
        Add(new Row
        {
            Spacing = 21,
            Children =
            [
                new IconView(icon, 90),
                new Column
                {
                    Grow = 1, Spacing = 3, Children = [name, new Row { Spacing = 9, Children = [mark, status] }],
                },
                clickHandler,
            ],
        });
    }

    public AuthType AuthenticationType { get; }

    /// <summary>
    /// The row knows two cases only: Pending is displayed as unlinked, just like None. The exact
    /// state still reaches clickHandler, which treats the two differently.
    /// </summary>
    public void SetState(AuthLinkState linkState, string id)
    {
        var isLinked = linkState == AuthLinkState.Linked;
        mark.Icon = isLinked ? "yes" : "warning";
        // The id is wrapped as plain text so that it is inserted as it is and not looked up as a
        // text key.
        status.Shows = isLinked
            ? LocalizerParams.CreateText("account.status.linked", LocalizerParams.CreateUnlocalizedPlainText(id))
            : LocalizerParams.CreateText("account.status.unlinked");
        clickHandler.SetState(linkState, id);
    }

    /// <summary>The server didn't answer: that is not the same as "not saved".</summary>
    public void ShowUnknown()
    {
        // Mark and text change, but the button keeps the state and id of the last SetState.
        mark.Icon = "help";
        status.Shows = LocalizerParams.CreateText("account.status.unknown");
    }
}

abstract class ASaveStatusEntryClickHandler : Button
{
    protected AuthLinkState CurrentState { get; private set; }
    protected string AccountId { get; private set; } = "";

    /// <summary>
    /// State and id are replaced together, so a click never pairs a new state with an old id. An
    /// override has to call this one, or RunAsync would act on stale values.
    /// </summary>
    public virtual void SetState(AuthLinkState linkState, string id) => (CurrentState, AccountId) = (linkState, id);

    protected void LogUndefinedState() =>
        Log.Error<ASaveStatusEntryClickHandler>($"Link state {CurrentState} has no defined click behavior");
}

sealed class EmailSaveStatusEntryClickHandler : ASaveStatusEntryClickHandler
{
    public EmailSaveStatusEntryClickHandler()
    {
        Label = new Localizer("account.email.open");
        Colors = Palette.Orange;
    }

    protected override async Task RunAsync()
    {
        var views = Get<IUiStackingService>();
        // Linked opens the same dialog as None, since a linked address can be changed there.
        // Pending leads to the verification dialog instead, with the address that is waiting; a
        // state outside these three is only logged.
        if (CurrentState is AuthLinkState.None or AuthLinkState.Linked)
            await views.AskAsync(new EmailLoginRegisterDialog());
        else if (CurrentState == AuthLinkState.Pending)
            await new EmailVerificationPendingDialogOpener(views).SetEmailAddress(AccountId)
                .OpenVerificationPendingDialogAsync();
        else
            LogUndefinedState();
    }
}
