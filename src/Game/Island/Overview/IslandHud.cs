using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Conditions;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Ui.Hud;
using Kestrel.Tidewood.Game.World.Modes;

namespace Kestrel.Tidewood.Game.Island.Overview;

public static class IslandHudSetup
{
    const TidewoodFlag HidingModes = TidewoodFlag.Visiting | TidewoodFlag.AtSea;

    /// <summary>Shows something beside the lower buttons while the camera is over an island of the player.</summary>
    /// <param name="isOpen">Asked once all services stand: whether the player has the island.</param>
    public static void IslandHud(
        this GameSetup game, Id<BuildingGroundType> island, Func<UiNode> create, Func<IValue<bool>> isOpen) =>
        game.Hud(HudPlace.BottomLeft, 50, create, () => ConditionList.All(
            isOpen(), new IslandViewCondition(game.Stage, island),
            new TidewoodFlagCondition(game.Stage, FlagEquality.NotSet, HidingModes)));
}
