using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Events;
using Kestrel.Tidewood.Game.Island.Production;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Island.Ui.Recipes;

/// <summary>The panel of an idle building: the list of its recipes, and beside it the menu of the chosen one.</summary>
sealed class ProductionItemScrollerController : ShrinkToFit
{
    const float CardSpacing = 12, ListPadding = 12;

    /// <summary>In a window narrower than this, the list shows fewer cards at a time.</summary>
    const float WideWindow = 1800;

    readonly Entity building;
    readonly Row cards = new() { Spacing = CardSpacing, Padding = ListPadding };
    readonly ScrollArea list;
    readonly ProductionItemContextMenu menu = new();

    public ProductionItemScrollerController(Entity building)
    {
        this.building = building;
        list = new() { Direction = Axis.Horizontal, Content = cards };
        Add(new Row
        {
            Spacing = 18, Align = Align.Center,
            Children = [new Panel { Style = Plates.Tray, Children = [list] }, menu],
        });
    }

    protected override void OnEnabled()
    {
        Listen<EventStartedEvent>(_ => UpdateData());
        Listen<EventEndedEvent>(_ => UpdateData());
        UpdateData();
    }

    void UpdateData()
    {
        var rows = Get<ProductionItemDataFactory>().GetRegularProductionItemData(building);
        cards.DestroyChildren();
        foreach (var (index, row) in rows.Index())
        {
            var card = cards.Add(new ProductionItemView(row, number: index + 1));
            card.Action = () => OnProductionViewTapped(card);
        }
        // Half a card at the edge shows that there are more.
        var shownCards = MathF.Min(rows.Count, Get<UiRoot>().Size.X < WideWindow ? 2.5f : 3.5f);
        list.Width = shownCards * (ProductionItemView.CardWidth + CardSpacing) - CardSpacing + 2 * ListPadding;

        var selected = rows.FirstOrDefault(row => row.WasSelectedWhenDataWasCreated)
            ?? (rows is [{ IsEnabled: true } first, ..] ? first : null);
        menu.Active = selected is not null;
        if (selected is null) return;
        Highlight(selected);
        menu.UpdateRecipeVariants(selected);
    }

    void OnProductionViewTapped(ProductionItemView card)
    {
        var row = card.Data;
        if (!row.IsEnabled)
        {
            Get<IFloatingTextService>().ShowText(card, row.NeededBuildingLevel is { } level
                ? LocalizerParams.CreateText("production.needsUpgrade", level)
                : row.Recipe.LockedText);
            return;
        }
        Highlight(row);
        menu.SetProductionData(row);
        Get<IProductionService>().SetLastSelectedRecipeGroupId(row.Recipe.BuildingGroupId, row.Recipe.Group);
        Get<IProductionService>().SetLastSelectedRecipeId(row.Recipe.BuildingGroupId, row.Recipe.Id);
    }

    void Highlight(ProductionItemViewData row)
    {
        foreach (var (index, card) in cards.All<ProductionItemView>().Index())
        {
            card.UpdateRecipeSelection(card.Data == row);
            if (card.Data == row) list.ScrollShare = index / MathF.Max(1, cards.Children.Count - 1);
        }
    }
}
