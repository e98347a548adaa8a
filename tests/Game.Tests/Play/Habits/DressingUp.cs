/*
 * Changes the skin of one building per turn. TryAct looks for the first building that isn't busy
 * and has a usable skin other than the one it wears; TryWear picks that skin in the dialog and
 * then checks the building itself.
 */
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Selection;
using Kestrel.Tidewood.Game.Island.Ui;
using Kestrel.Tidewood.Game.Island.Ui.Skins;

namespace Kestrel.Tidewood.Game.Tests.Play.Habits;

/// <summary>Gives a building another look.</summary>
sealed class DressingUp() : Occasional(first: 8, visitsBetween: 12)
{
    protected override bool TryAct(Islander player)
    {
        foreach (var building in player.Buildings)
        {
            // A new list for each building, so skins of one are never offered to the next.
            List<SkinType> skins = [];
            player.Get<IBuildingSkinsService>().FillWithUsableSkinsForBuilding(building.Get<Building>().Type, skins);
            // The skin worn now is passed over, since choosing it would change nothing and the
            // check in TryWear would prove nothing.
            if (skins.Find(skin => skin.Id != building.Get<Building>().Skin) is not { } skin
                || building.BusyReason() is not null) continue;
            player.TryByHand("skin", () => TryWear(player, building, skin));
            return true;
        }
        return false;
    }

    static bool TryWear(Islander player, Entity building, SkinType skin)
    {
        player.Get<IBuildingSelection>().Select(building);
        // The button for skins belongs to the selected building, so the selection comes first.
        player.Press(player.See<OpenBuildingSkinsDialog>());
        if (player.See<BuildingSkinSelectDialog>() is not { } dialog) return false;
        player.Press(player.See<SkinSelectCellView>(cell => cell.Item.Skin == skin));
        // The confirming button is known by its colour alone, so a change of palette in this
        // dialog would break the step.
        player.Press(dialog.All<Button>().FirstOrDefault(button => button.Colors == Palette.Green));
        player.Hand.RunFor(1);
        player.LookUp();
        return building.Get<Building>().Skin == skin.Id;
    }
}
