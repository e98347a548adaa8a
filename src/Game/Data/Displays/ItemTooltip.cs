/*
 * Picks the tooltip for an inventory item once, when the node is created. The item is looked up in
 * the current design data, and the type of the entry found decides which view is added as a child.
 * Buildings and skins build their own texts from the entry, whereas presents and the plainer
 * resource views receive the title and description made here.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Ui.Tooltips;
using static Kestrel.Tidewood.Game.Ui.Localization.LocalizerParams;

namespace Kestrel.Tidewood.Game.Data.Displays;

/// <summary>Explains any item, with the view that suits its kind.</summary>
public sealed class ItemTooltip(
    InventoryItemData item, InventoryTypes inventory = InventoryTypes.PlayerInventory) : UiNode
{
    protected override void OnCreated()
    {
        var design = Get<IBalancingDataService>().Current;
        var shown = design.Items[item];
        var (title, description) = (CreateText(design.NameKey(shown)), CreateText(design.DescriptionKey(shown)));
        // A resource is split once more by its TooltipType. An entry of another kind falls back to
        // its description alone, a resource with another tooltip type to the full TooltipResource.
        Add<UiNode>(shown switch
        {
            BuildingType building => new TooltipBuilding(building),
            SkinType skin => new TooltipBuildingSkin(skin),
            NpcPresentType present => new TooltipNpcPresent(present.Points, title, description, shown.Icon),
            ResourceType resource => resource.TooltipType switch
            {
                TooltipType.Description => new TooltipWithDescription(description),
                TooltipType.DescriptionWithTitle => new TooltipTitled(title, description),
                TooltipType.DescriptionWithTitleAndIcon => new TooltipTitleDescAndIcon(title, description, shown.Icon),
                TooltipType.Currency => new TooltipCurrency(resource, inventory),
                _ => new TooltipResource(resource, inventory),
            },
            _ => new TooltipWithDescription(description),
        });
    }
}
