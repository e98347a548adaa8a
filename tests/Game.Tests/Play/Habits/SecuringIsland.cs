/*
 * Walks through the account and voucher dialogs, one TryByHand after the other, and goes on
 * whatever each of them gives. OpenSetting brings up a tile of the settings and Fill types into
 * the dialog behind it. The steps mostly check that the expected dialog came up, and note this
 * before LookUp ends the step. The last three go only as far as the question or the countdown, so
 * the player keeps the island for the rest of the run.
 */
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Ui.Typing;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Profile.Accounts;
using Kestrel.Tidewood.Game.Profile.Settings;
using Kestrel.Tidewood.Game.Profile.Voucher;
using Kestrel.Tidewood.Game.Ui.Dialogs;
using Kestrel.Tidewood.Game.Ui.Elements;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Tests.Play.Habits;

/// <summary>
/// Goes through the settings once: redeems the code of the help page, gives the island a login, and nearly leaves it
/// for one on another device, deletes it, or quits.
/// </summary>
sealed class SecuringIsland() : Occasional(first: 4, visitsBetween: 1000)
{
    protected override bool TryAct(Islander player)
    {
        player.TryByHand("voucher", () => TryRedeem(player));
        player.TryByHand("login", () => TryRegister(player));
        player.TryByHand("other island", () => TryCompare(player));
        player.TryByHand("deletion", () => TryDelete(player));
        player.TryByHand("quit", () => TryQuit(player));
        return true;
    }

    static bool TryRedeem(Islander player)
    {
        OpenSetting(player, "voucher.title");
        Fill(player.See<VoucherDialog>(), player, "AHOY");
        var isTaken = player.See<VoucherCodeConfirmedDialog>() is not null;
        player.LookUp();
        return isTaken;
    }

    static bool TryRegister(Islander player)
    {
        OpenSetting(player, "account.title");
        player.Press(player.See<AccountSaveStatusDialog>()?.FindControl("account.email.open"));
        // The texts go to the fields in the order in which they stand in the dialog: first the
        // address, then the password.
        Fill(player.See<EmailLoginRegisterDialog>(), player, "robin@example.org", "a nest of robins");
        var isLinked = player.See<EmailVerificationNeededDialog>() is not null;
        player.LookUp();
        return isLinked;
    }

    /// <summary>With the island of another device, and stays.</summary>
    static bool TryCompare(Islander player)
    {
        const string Address = "sparrow@example.org", Password = "a nest of sparrows";
        // The other island needs its login before the player enters it below, or there would be no
        // second island to choose from.
        using (var phone = new TestIsland(guestOf: player.Island))
            phone.Ask(new SetEmailCheatRequest { Email = Address, Password = Password });
        OpenSetting(player, "account.title");
        player.Press(player.See<AccountSaveStatusDialog>()?.FindControl("account.email.open"));
        player.Press(player.See<EmailLoginRegisterDialog>()?.FindControl("account.login"));
        player.Hand.RunFor(1);
        // Taken from the front of the stack, as pressing the login button may have put another
        // view there; the wait before gives it time to appear.
        Fill(player.Get<IUiStackingService>().Front, player, Address, Password);
        player.Press(player.See<SelectAccountDialog>()?.All<AccountSaveEntry>().LastOrDefault()?.ChooseButton);
        // Being asked is enough. The choice is not confirmed, so the player stays on this island.
        var isAsked = player.See<ConfirmAccountSelectionDialog>() is not null;
        player.LookUp();
        return isAsked;
    }

    static bool TryDelete(Islander player)
    {
        OpenSetting(player, "account.title");
        player.Press(player.See<AccountSaveStatusDialog>()?.FindControl("deletion.title"));
        player.Press(player.See<AccountDeleteWarningDialog>()?.FindControl("deletion.continue"));
        var last = player.See<DeletePlayerAccountDialog>();
        // The word to type depends on the language, so it is looked up in the current one.
        player.Hand.Type(player.Get<ILocalizationService>().Language.Current.Find("deletion.word")!);
        player.Press(last?.FindControl("deletion.title"));
        var countdown = player.See<PlayerDeletionStatusDialog>();
        player.Press(countdown?.FindControl("deletion.stop"));
        player.LookUp();
        // The countdown must have been stopped, not just shown: its dialog has to be completed
        // after the press on the stop button.
        return countdown is { Result.IsCompletedSuccessfully: true };
    }

    static bool TryQuit(Islander player)
    {
        var isAsked = PressEscape() || PressEscape(); // The first may only fold a rail.
        player.LookUp();
        return isAsked;

        bool PressEscape()
        {
            player.Hand.Press(Key.Escape);
            return player.See<ExitDialog>() is not null;
        }
    }

    /// <summary>
    /// The tile is sought in whatever view is in front after the wait, so the settings must have
    /// opened by then.
    /// </summary>
    static void OpenSetting(Islander player, string tile)
    {
        player.Press(player.Hand.Find<Button>(button => button.Icon == "gear"));
        player.Hand.RunFor(.6);
        player.Press(player.Get<IUiStackingService>().Front?.FindControl(tile));
    }

    /// <summary>
    /// Pairs reachable fields with texts and stops at the shorter of the two: a third field stays
    /// untouched if there are two texts. Without a dialog nothing is typed, but Enter is still
    /// pressed.
    /// </summary>
    static void Fill(View? dialog, Islander player, params string[] texts)
    {
        foreach (var (field, text) in (dialog?.All<TextField>() ?? []).Where(player.Hand.IsReachable).ToList()
            .Zip(texts))
        {
            player.Press(field);
            // Selects what the field already holds, so that typing replaces it rather than adding
            // to it.
            player.Hand.Press(Key.A, held: Key.LeftControl);
            player.Hand.Type(text);
        }
        player.Hand.Press(Key.Enter);
    }
}
