/*
 * Builds the picture and text of a building's tooltip from the current design data. Text starts
 * with name and description, then adds the building's extent as a fact and the effects of its
 * finished state as a row. PictureOf is static and takes the design data as an argument, so that
 * the skin tooltip can frame its model in the same way.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Ui.Tooltips;
using static Kestrel.Tidewood.Game.Ui.Localization.LocalizerParams;

namespace Kestrel.Tidewood.Game.Data.Displays;

/// <summary>What a building is, how much land it takes, and what it brings and needs.</summary>
public sealed class TooltipBuilding(BuildingType building) : PictureTooltip
{
    const float ModelSize = 1.5f * PictureSize;

    protected override UiNode Picture => PictureOf(Design, building.View, building);

    DesignData Design => Get<IBalancingDataService>().Current;

    protected override TooltipTitled Text
    {
        get
        {
            var design = Design;
            var (name, description) = (design.NameKey(building), design.DescriptionKey(building));
            var text = new TooltipTitled(CreateText(name), CreateText(description));
            // A building tied to no island type gets the map in place of its ground's icon.
            var islandIcon = building.IslandTypeId is { } island ? design.BuildingGrounds[island].Icon : "map";
            text.AddFact(islandIcon, CreateText("tooltips.size", building.XExtend, building.YExtend));
            var effects = building.FinishStates.Effects.EffectResources;
            text.AddRow(effects.Select(effect => new ItemTransactionDisplay(effect, 42) { ShowsName = false }));
            return text;
        }
    }

    /// <summary>A model, with the room around it that the ground gives buildings of that size.</summary>
    internal static UiNode PictureOf(DesignData design, string model, BuildingType? building)
    {
        // The padding is a share of the model's size and is halved on use: 0.2 becomes 0.1 times
        // ModelSize. Without a building it is zero.
        var padding = building is null ? default : design.UiPaddingOf(building);
        return new UiNode
        {
            Width = ModelSize, Height = ModelSize, Children = [new ModelView(model)],
            Padding = new((float)padding.X * ModelSize / 2, (float)padding.Y * ModelSize / 2),
        };
    }
}
