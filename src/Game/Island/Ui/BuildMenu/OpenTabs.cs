using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;

namespace Kestrel.Tidewood.Game.Island.Ui.BuildMenu;

/// <summary>The tab of the build menu that each island had open last; at first it is the first one.</summary>
sealed class OpenTabs
{
    readonly Dictionary<Id<BuildingGroundType>, int> tabs = [];

    public int this[Id<BuildingGroundType> island]
    {
        get => tabs.GetValueOrDefault(island);
        set => tabs[island] = value;
    }
}
