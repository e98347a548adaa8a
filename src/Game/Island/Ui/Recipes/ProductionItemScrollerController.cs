using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Island.Production;
using Kestrel.Tidewood.Game.Ui.Effects;

namespace Kestrel.Tidewood.Game.Island.Ui.Recipes;

/// <summary>
/// The panel of an idle building: the list of its recipes, and beside it the menu of the chosen one. The building's HUD
/// makes a new one for each selection, and whenever an event starts or ends.
/// </summary>
sealed class ProductionItemScrollerController : ShrinkToFit
{
    const float CardSpacing = 6, ListPadding = 9;

    /// <summary>In a window narrower than this, the list shows fewer cards at a time.</summary>
    const float WideWindow = 1800;

    readonly Entity building;
    readonly List<ProductionItemViewData> rows = [];
    readonly Row cards = new() { Spacing = CardSpacing, Padding = new(0, ListPadding) };
    readonly ScrollArea list;
    readonly ProductionItemContextMenu menu = new();

    public ProductionItemScrollerController(Entity building)
    {
        this.building = building;
        list = new() { Direction = Axis.Horizontal, Content = cards };
        Add(new Row
        {
            Spacing = 12, Align = Align.Center,
            Children = [new Panel { Style = Plates.Tray, Padding = new(ListPadding, 0), Children = [list] }, menu],
        });
    }

    protected override void OnEnabled()
    {
        SetProductionItemData();
        SetContextMenuData();
    }

    void SetProductionItemData()
    {
        rows.Clear();
        Get<ProductionItemDataFactory>().FillRegularProductionItemDataForSelectedBuilding(building, rows);
        cards.DestroyChildren();
        foreach (var (index, row) in rows.Index())
        {
            var card = cards.Add(new ProductionItemView(row, number: index + 1));
            card.Action = () => OnProductionViewTapped(card);
        }
        // Half a card at the edge shows that there are more. A third one alone isn't worth the scrolling.
        var shownCards = rows.Count <= 3 ? rows.Count : Get<UiRoot>().Size.X < WideWindow ? 2.5f : 3.5f;
        list.Width = shownCards * (ProductionItemView.CardWidth + CardSpacing) - CardSpacing;
    }

    void SetContextMenuData()
    {
        var index = GetSelectedDataIndex();
        menu.Active = index >= 0;
        if (index < 0) return;
        HighlightProductionItemView(cards.All<ProductionItemView>().ElementAt(index));
        menu.UpdateRecipeVariants(rows[index]);
    }

    /// <summary>The remembered row, otherwise the first; -1 if that is locked.</summary>
    int GetSelectedDataIndex()
    {
        var remembered = rows.FindIndex(row => row.WasSelectedWhenDataWasCreated);
        return remembered < 0 && rows is [{ IsEnabled: true }, ..] ? 0 : remembered;
    }

    void OnProductionViewTapped(ProductionItemView card)
    {
        var row = card.Data;
        if (!row.IsEnabled)
        {
            Get<IFloatingTextService>().ShowText(card, row.Recipe.LockedText);
            return;
        }
        HighlightProductionItemView(card);
        menu.SetProductionData(row);
        Get<IProductionService>().SetLastSelectedRecipeGroupId(row.Recipe.BuildingGroupId, row.Recipe.Group);
        Get<IProductionService>().SetLastSelectedRecipeId(row.Recipe.BuildingGroupId, row.Recipe.Id);
    }

    void HighlightProductionItemView(ProductionItemView selected)
    {
        foreach (var (index, card) in cards.All<ProductionItemView>().Index())
        {
            card.UpdateRecipeSelection(card == selected);
            if (card == selected) list.ScrollShare = index / MathF.Max(1, cards.Children.Count - 1);
        }
    }
}
