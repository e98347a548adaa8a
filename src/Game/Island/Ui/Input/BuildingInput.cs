/*
 * Names the actions for buildings, binds each to its keys and gathers them in one map. Some
 * actions share keys, as StartWork and SetDown do, so the listeners decide which of them applies.
 */
using Kestrel.Tidewood.Engine.Input;

namespace Kestrel.Tidewood.Game.Island.Ui.Input;

/// <summary>Keys for those who build a lot.</summary>
static class BuildingInput
{
    public static readonly InputAction
        OpenBuildMenu = new("OpenBuildMenu", new Press(Key.B)),
        StartWork = new("StartWork", new Press(Key.Enter, Key.PadEnter, Key.Space)),
        Upgrade = new("UpgradeBuilding", new Press(Key.U)),
        Move = new("MoveBuilding", new Press(Key.M)),
        Info = new("ShowBuildingInfo", new Press(Key.I)),
        SetDown = new("SetBuildingDown", new Press(Key.Enter, Key.PadEnter, Key.Space)),
        Turn = new("TurnBuilding", new Press(Key.R));

    /// <summary>The keys 1 to 9.</summary>
    public static readonly IReadOnlyList<InputAction> Choose =
    [
        .. from key in Enumerable.Range(1, 9) select new InputAction($"ChooseRecipe{key}", new Press(Key.D0 + key)),
    ];

    /// <summary>
    /// Must stay below the actions and Choose: static fields are set in textual order, and
    /// spreading Choose while it is null would throw.
    /// </summary>
    public static readonly InputMap Map =
        new("Buildings", [OpenBuildMenu, StartWork, Upgrade, Move, Info, SetDown, Turn, .. Choose])
        {
            IsAlwaysOn = true,
        };
}
