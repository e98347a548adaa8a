using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.BuildingStorage;
using Kestrel.Tidewood.Game.Island.Placing;
using Kestrel.Tidewood.Game.Island.Selection;
using Kestrel.Tidewood.Game.Island.Ui.BuildMenu;
using Kestrel.Tidewood.Game.Island.Ui.Selected;

namespace Kestrel.Tidewood.Game.Tests.Play.Habits;

/// <summary>Puts an ornament away now and then, and finds another place for it.</summary>
sealed class Rearranging : IHabit
{
    const int VisitsBetween = 12;

    int next = 5;

    public bool Act(Islander player)
    {
        if (player.TimesByHand == 0 || player.Visits < next) return false;
        var placement = player.Get<IBuildingPlacement>();
        var ornament = player.Buildings.FirstOrDefault(building => building.IsIn(BuildingState.Idle)
            && player.Design.BuildingGroups[building.Get<Building>().Type.BuildingGroupId].Category
                == BuildingCategory.Decoration
            && placement.IsBuildingMovable(building));
        if (!ornament.Exists) return false;
        next = player.Visits + VisitsBetween;
        player.TryByHand("turn", () => TryTurn(player, ornament, placement));
        player.TryByHand("store", () => TryStoreAndPlace(player, ornament));
        return true;
    }

    static bool TryTurn(Islander player, Entity ornament, IBuildingPlacement placement)
    {
        var before = ornament.Get<GridTransform>();
        player.Get<IBuildingSelection>().Select(ornament);
        player.Hand.RunFor(.6);
        player.Press(player.See<BuildingHudEnterEditModeButton>());
        player.Hand.RunFor(.6);
        placement.Rotate();
        player.Hand.RunFor(.3);
        player.Hand.Press(Key.Enter);
        player.Hand.RunFor(1);
        player.LookUp();
        return ornament.Get<GridTransform>() != before;
    }

    static bool TryStoreAndPlace(Islander player, Entity ornament)
    {
        var count = player.Buildings.Count();
        player.Get<IBuildingSelection>().Select(ornament);
        player.Hand.RunFor(.6);
        player.Press(player.See<StoreBuildingButton>());
        player.See<BuildingStorageConfirmationDialog>()?.Complete(true);
        player.Hand.RunFor(1);
        player.LookUp();
        if (player.Buildings.Count() == count) return false;

        player.Hand.Press(Key.B);
        if (player.See<ConstructionDialogLayout>() is not { } menu) return false;
        player.Press(menu.All<BuildingStorageTab>().FirstOrDefault());
        player.Press(player.See<BuildingStorageItemView>());
        if (player.See<PlacementControls>() is not null) player.Hand.Press(Key.Enter);
        player.Hand.RunFor(1);
        player.LookUp();
        return player.Buildings.Count() == count;
    }
}
