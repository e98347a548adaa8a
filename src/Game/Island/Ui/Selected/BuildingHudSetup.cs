using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Game.Core;

namespace Kestrel.Tidewood.Game.Island.Ui.Selected;

public enum BuildingHudSide { Left, Right }

/// <summary>
/// How features add to the HUDs of the player's own buildings. The HUD of a selected building asks again whenever the
/// building's state changes.
/// </summary>
public static class BuildingHudSetup
{
    extension(GameSetup game)
    {
        /// <summary>Fills the middle. Of those that apply, the one with the lowest order is shown.</summary>
        public void BuildingPanel(int order, Func<Entity, bool> shownWhen, Func<Entity, UiNode> create) =>
            game.Add(new BuildingHudPart(BuildingHudPlace.Panel, order, shownWhen, create));

        /// <summary>Stands beside the panel. The lowest order is nearest to the window's corner.</summary>
        public void BuildingButton(
            BuildingHudSide side, int order, Func<Entity, bool> shownWhen, Func<Entity, UiNode> create)
        {
            var place = side == BuildingHudSide.Left ? BuildingHudPlace.Left : BuildingHudPlace.Right;
            game.Add(new BuildingHudPart(place, order, shownWhen, create));
        }

        /// <summary>Stands in the HUD of the building that is being moved.</summary>
        public void EditModeButton(int order, Func<Entity, bool> shownWhen, Func<Entity, UiNode> create) =>
            game.Add(new BuildingHudPart(BuildingHudPlace.EditMode, order, shownWhen, create));
    }
}
