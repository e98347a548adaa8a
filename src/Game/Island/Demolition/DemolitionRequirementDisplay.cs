using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Island.Demolition;

/// <summary>The people who live in a building, against those whom the island can spare.</summary>
sealed class DemolitionRequirementDisplay : Row
{
    public DemolitionRequirementDisplay(IEnumerable<ItemTransaction> residents)
    {
        Spacing = 36;
        Add(new Localizer("demolish.requirement") { Style = TextStyles.Soft, Grow = 1 });
        foreach (var people in residents) Add(new ItemRequirementDisplay(people, 72));
    }
}
