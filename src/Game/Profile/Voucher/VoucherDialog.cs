/*
 * Lets the player type a voucher code, sends it to the server together with the device's store,
 * and confirms an accepted code in a second dialog. The button and the submitted text field both
 * lead to TryRedeemVoucherCodeAsync. Success completes the entry dialog before the confirmation
 * opens; a failed request leaves it open and shows the reason as floating text at the field. The
 * confirmation gets its code through SetVoucherCode before it opens, because OnCreated builds the
 * text from it.
 */
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Design.Shop;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Typing;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core.Application;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Game.Progression.Unlocks;
using Kestrel.Tidewood.Game.Ui.Buttons;
using Kestrel.Tidewood.Game.Ui.Dialogs;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Profile.Voucher;

/// <summary>Takes a code. The server decides about it, and sends the reward as a letter.</summary>
sealed class VoucherDialog : View<bool>
{
    readonly TextField input = new()
    {
        Width = 600, AlignX = Align.Center, Limit = VoucherType.MaxCodeLength, Hint = new Localizer("voucher.hint"),
        Tools = [new ClearInputButton()],
    };

    readonly Button send = new()
    {
        Label = new Localizer("voucher.redeem"), Colors = Palette.Orange, MinWidth = 270, AlignX = Align.Center,
    };

    public VoucherDialog()
    {
        send.ActionAsync = TryRedeemVoucherCodeAsync;
        // Submitting presses the button instead of calling the method, so both ways run through
        // the button's own handling of a press.
        input.SubmittedAsync = _ => send.PressAsync();
        Add(new DialogFrame
        {
            Width = 840, Icon = "ticket", Title = new Localizer("voucher.title"),
            Children = [new IconView("gift", 150), new Localizer("voucher.text") { Margin = new(30, 0) }, input, send],
        });
    }

    protected override void OnStarted() => input.ActivateInputField();

    /// <summary>
    /// The title carries a serialized message of its own, which has to be parsed to reach the code.
    /// Without a title the code is empty.
    /// </summary>
    static string GetVoucherCodeFromInboxTitle(InboxMessageTitleParam? title) =>
        title is null ? "" : InboxMessageVoucherTitleParam.Parser.ParseFrom(title.TitleProtoMessage).VoucherCode;

    /// <summary>
    /// A failure that isn't a NetworkException becomes null in the cast, and so ends in the last
    /// arm, together with the status codes that have no text of their own.
    /// </summary>
    static string ReasonKey(Exception failure) => (failure as NetworkException)?.StatusCode switch
    {
        StatusCode.InvalidVoucherCode => "voucher.invalid",
        StatusCode.VoucherAlreadyClaimed => "voucher.alreadyClaimed",
        StatusCode.VoucherIsExpired => "voucher.expired",
        StatusCode.VoucherQuotaDepleted => "voucher.usedUp",
        StatusCode.VoucherNotYetStarted => "voucher.notActiveYet",
        StatusCode.PlayerActionCounterLimitReached => "voucher.tooManyTries",
        _ => "refusals.other",
    };

    static Task ShowVoucherCodeConfirmedDialog(IUiStackingService views, UseVoucherCodeResponse answer) =>
        views.AskAsync(new VoucherCodeConfirmedDialog().SetVoucherCode(GetVoucherCodeFromInboxTitle(answer.Message)));

    Task ShowFloatingText(string key) =>
        Get<IFloatingTextService>().ShowTextAsync(input, LocalizerParams.CreateText(key));

    string GetVoucherInput() => input.Text.Trim();

    async Task TryRedeemVoucherCodeAsync()
    {
        // Spaces around the code are cut off first: " AHOY " is sent as "AHOY", and input of
        // nothing but spaces ends here without a request.
        if (GetVoucherInput() is not { Length: > 0 } code) return;

        // Fetched while the dialog is still open, since it is used after Complete has ended it.
        var views = Get<IUiStackingService>();
        var store = Get<IDeviceInfoService>().StoreType.ToProtobufType();
        try
        {
            var answer = await Get<INetworkService>()
                .SendNetworkMessageAsync(new UseVoucherCodeRequest { Code = code, Store = store });
            // Comes before the confirmation, so that the player doesn't return to the entry dialog
            // after closing it.
            Complete(true);
            await ShowVoucherCodeConfirmedDialog(views, answer);
        }
        catch (Exception failure) when (failure.IsRequestFailure())
        {
            Log.Warning<VoucherDialog>(failure.Message);
            // The player may have closed the dialog while the request was running, and then there
            // is no field left to show the text at. Exceptions that aren't request failures don't
            // get here, but pass on to the caller.
            if (!IsDestroyed) await ShowFloatingText(ReasonKey(failure));
        }
    }
}

/// <summary>Says where the gift is. A new player has no inbox yet, and hears when it opens.</summary>
sealed class VoucherCodeConfirmedDialog : View<bool>
{
    string code = "";

    /// <summary>Call before the dialog opens.</summary>
    public VoucherCodeConfirmedDialog SetVoucherCode(string voucherCode)
    {
        code = voucherCode;
        return this;
    }

    protected override void OnCreated()
    {
        // Called for what it reports as lacking; whether the inbox is unlocked follows from the
        // missing levels below.
        Get<IFeatureUnlockService>().IsFeatureUnlocked(FeatureUnlockType.Inbox, out var lacking);
        // The level at which the inbox opens: a player at level 3 who lacks 2 levels reads 5. With
        // none missing this is just the current level, and the other text is chosen.
        var inboxLevel = Get<IPlayerService>().PlayerLevel.Current + lacking.MissingPlayerLevels;
        var texts = lacking.MissingPlayerLevels > 0 ? "voucher.confirmedEarly" : "voucher.confirmed";
        var ok = new Button
        {
            Label = new Localizer("dialogs.ok"), Colors = Palette.Orange, Action = () => Complete(true),
            Components = [Shortcut.MainButton()],
        };
        // Both texts get the same arguments in the same order, first the code and then the level.
        // The code is marked as plain text so that it isn't taken for a localization key.
        Add(new MessageFrame(texts, [LocalizerParams.CreateUnlocalizedPlainText(code), inboxLevel], ok)
        {
            Picture = "inbox",
        });
    }
}
