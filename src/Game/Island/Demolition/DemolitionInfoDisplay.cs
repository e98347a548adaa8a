/*
 * Builds a row of icon and amount cells: first the building's effects with their sign turned, then
 * the demolition rewards in green. The cells are added in the constructor, so IsEmpty is final
 * once it returns, and DemolitionLayout can choose its text by it.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Text;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Island.Demolition;

/// <summary>What the island loses or regains with a building, and then what its demolition pays.</summary>
sealed class DemolitionInfoDisplay : Row
{
    static readonly TextStyle Reward = TextStyles.Tinted(Palette.Green);

    public DemolitionInfoDisplay(BuildingType building, bool isStored)
    {
        // The effects of a stored building aren't shown as a loss, so just its rewards remain.
        var effects = isStored ? [] : building.FinishStates.Effects.EffectResources;
        Gather = Align.Center;
        Spacing = 36;
        // An effect of 5 becomes -5 and reads as 5 less; one of -3 becomes 3 and reads as 3 more.
        foreach (var effect in effects) AddCell(-effect, TextStyles.Number);
        foreach (var reward in building.DemolitionStates.Rewards) AddCell(reward, Reward);
    }

    public bool IsEmpty { get; private set; } = true;

    void AddCell(ItemTransaction change, TextStyle style)
    {
        // A change of zero gets no cell and leaves IsEmpty as it is.
        if (change.Amount == 0) return;
        IsEmpty = false;
        var amount = new Localizer(change.Amount < 0 ? "bonus.less" : "bonus.more", Math.Abs(change.Amount))
        {
            Style = style,
        };
        Add(new Row { Spacing = 9, Align = Align.Center, Children = [new ItemIcon(change.Item, 66), amount] });
    }
}
