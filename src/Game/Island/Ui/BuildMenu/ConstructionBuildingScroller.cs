/*
 * Lays out the construction entries as a sideways row whose cells all come from one template and
 * pass presses on to the given handler.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Game.Ui.Elements;

namespace Kestrel.Tidewood.Game.Island.Ui.BuildMenu;

public sealed class ConstructionBuildingScroller : RecyclingList<BuildingScrollerDisplayData>
{
    internal ConstructionBuildingScroller(BuildingPress choose)
    {
        var cell = new CellTemplate<BuildingScrollerDisplayData>(() => new ConstructionBuildingItemView(choose));
        Direction = Axis.Horizontal;
        Padding = 21;
        Spacing = 24;
        Gather = Align.Center;
        Template = _ => cell;
        Add(new UiElementRegisterer(UiElementType.ConstructionScroller));
    }

    /// <summary>Makes its entry the second one in sight. False if it isn't listed.</summary>
    public async Task<bool> JumpToBuildingAsync(Id<BuildingType> building)
    {
        // A building that isn't listed gives -1 and no jump. Otherwise the entry before it is the
        // target: index 5 jumps to 4, while index 0 stays at 0.
        var index = Items.Select(entry => entry.Building.Id).ToList().IndexOf(building);
        return index >= 0 && await JumpToAsync(Math.Max(0, index - 1));
    }
}
