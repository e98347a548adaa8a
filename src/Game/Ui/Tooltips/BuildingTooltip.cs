/*
 * Fills a picture tooltip for a building type. The base class reads Picture and Text in OnCreated,
 * so name, size and effects are put together at that moment, from the balancing data then current,
 * and don't follow later changes.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data;
using Kestrel.Tidewood.Game.Ui.Displays;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Ui.Tooltips;

/// <summary>What a building is, how much land it takes, and what it brings and needs.</summary>
public sealed class BuildingTooltip(BuildingType building) : PictureTooltip
{
    /// <summary>
    /// 1.5 * 96 = 144 units each way, larger than the icons of the item and recipe tooltips.
    /// </summary>
    protected override UiNode Picture => new ModelView(building.View) { Width = 1.5f * PictureSize, Height = 1.5f * PictureSize };

    protected override TooltipText Text
    {
        get
        {
            var design = Get<IBalancingDataService>().Current;
            var text = new TooltipText(
                LocalizerParams.CreateText(design.NameKey(building)), LocalizerParams.CreateText(design.DescriptionKey(building)));
            text.AddFact("map", LocalizerParams.CreateText("tooltips.size", building.XExtend, building.YExtend));
            var effects = building.FinishStates.Effects.EffectResources;
            // A building without effects gets no row, rather than an empty one.
            if (effects.Count > 0)
                text.Add(new Row { Spacing = 18, Children = [.. effects.Select(effect => new ItemChange(effect, 42))] });
            return text;
        }
    }
}
