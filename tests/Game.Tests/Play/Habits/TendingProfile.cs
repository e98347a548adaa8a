/*
 * Changes the player's picture and country through the profile dialogs. The two attempts are
 * independent: each starts at the picture in the HUD, ends with LookUp, and is counted under its
 * own name by TryByHand. TryAct answers true whatever came of them.
 */
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Guilds.Ui.Forms;
using Kestrel.Tidewood.Game.Profile;
using Kestrel.Tidewood.Game.Profile.Pictures;
using Kestrel.Tidewood.Game.Ui.Dialogs;
using Kestrel.Tidewood.Game.Ui.Elements;

namespace Kestrel.Tidewood.Game.Tests.Play.Habits;

/// <summary>Chooses a picture, and a flag.</summary>
sealed class TendingProfile() : Occasional(first: 9, visitsBetween: 50)
{
    protected override bool TryAct(Islander player)
    {
        player.TryByHand("picture", () => TryWear(player));
        player.TryByHand("country", () => TryMove(player));
        return true;
    }

    static bool TryWear(Islander player)
    {
        player.Press(player.Hand.Find<HudMainProfilePicture>());
        player.Press(player.See<PlayerProfilePictureEdit>());
        var pictures = player.See<ProfilePictureDialog>();
        // The last unlocked picture is taken; locked ones can't be worn.
        player.Press(pictures?.All<ProfilePictureCellView>().LastOrDefault(cell => cell.Item.IsUnlocked)
            ?.Find<PressArea>());
        player.Press(pictures?.FindControl("profile.wear"));
        player.Hand.RunFor(1);
        // Must be read before LookUp, which closes dialogs itself and would make a failed choice
        // look like a finished one. Without a dialog the pattern is false.
        var isChosen = pictures is { Ended.IsCompleted: true };
        player.LookUp();
        return isChosen;
    }

    static bool TryMove(Islander player)
    {
        player.Press(player.Hand.Find<HudMainProfilePicture>());
        var flag = player.See<CountrySelector>();
        // The code is kept as it was, since the same selector shows the new one later.
        var before = flag?.SelectedCountryCode;
        player.Press(flag);
        var countries = player.See<SelectionDialog>();
        // A tab that is on is the present choice and would change nothing. Taking one within reach
        // spares scrolling through the list.
        player.Press(countries?.All<Tab>().ToList()
            .FirstOrDefault(country => !country.IsOn && player.Hand.IsReachable(country)));
        player.Press(countries?.FindControl("dialogs.choose"));
        player.Hand.RunFor(1);
        // Compared while the profile is still open, before LookUp takes the selector off the
        // screen.
        var hasMoved = flag is not null && flag.SelectedCountryCode != before;
        player.LookUp();
        return hasMoved;
    }
}
