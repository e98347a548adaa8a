/*
 * Shows one BuildingOffer in a list whose cards are reused: the constructor builds the parts and
 * Fill sets them for each new offer. An offer with an obstacle is locked and shows the reason, one
 * from another source than construction shows a text for placing it, and the rest show their
 * costs. Pressing hands the card itself to the callback, which reads the offer from it. If the
 * offer is new, a background task waits until the player has had the news badge in view for a
 * moment, then records the building in SeenBuildings.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Text;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Game.Ui.Tooltips;

namespace Kestrel.Tidewood.Game.Island.Ui.BuildMenu;

/// <summary>How a building looks, what it gives, and its price or why it can't be had.</summary>
sealed class BuildingCard : ListCell<BuildingOffer>
{
    /// <summary>Seconds after which the player has seen what is new.</summary>
    const float Glance = 1;

    static readonly PlateStyle
        Price = Plates.Button(Palette.Green, 30),
        FromStorage = Plates.Button(Palette.Blue, 30),
        Locked = Plates.Groove with { Colors = Palette.Grey.Bottom, Radius = 30 };

    static readonly TextStyle
        Enough = TextStyles.On(Palette.Green, 32),
        Lacking = TextStyles.Lacking(32);

    readonly Card card;
    readonly ModelView model = new();
    readonly Localizer name = new() { Height = 45, MaxLines = 1 };
    readonly Label owned = new();
    readonly Badge badge;
    readonly NewsBadge news = new() { Margin = new(-9, -9, 0, 0) };
    readonly Row facts = new() { Height = 42, Gather = Align.Center, Spacing = 15, TextStyle = TextStyles.Soft };
    readonly Row price = new() { Gather = Align.Center, Spacing = 15 };
    readonly Panel footer;

    public BuildingCard(Func<BuildingCard, Task> choose)
    {
        Width = 285;
        badge = new(owned) { Margin = 9 };
        footer = new() { Height = 78, Padding = new(12, 6, 12, 12), Children = [price] };
        var stage = new CardStage(model) { Children = [badge, news] };
        card = new() { Children = [stage, name, facts, new UiNode { Grow = 1 }, footer] };
        // Locked cards can be pressed too. The callback checks for an obstacle and tells the
        // player about it, using this card.
        var area = new PressArea { ActionAsync = () => choose(this), Children = [card] };
        area.Add(new TooltipController(() => new TooltipBuilding(Item.Building)));
        Children = [area];
    }

    DesignData Design => Get<IBalancingDataService>().Current;

    protected override void Fill(BuildingOffer offer)
    {
        card.IsLocked = offer.Obstacle is not null;
        model.Model = offer.Building.View;
        name.Shows = LocalizerParams.CreateText(Design.NameKey(offer.Building));
        name.Style = TextStyles.Heading with { Color = card.IsLocked ? Palette.InkSoft : Palette.Ink };
        // With 3 owned this reads "3" if there is no limit and "3/5" if the limit is 5.
        owned.Text = offer.Limit is null ? $"{offer.Owned}" : $"{offer.Owned}/{offer.Limit}";
        // Hidden only for buildings to construct without a limit. Anything from another source
        // needs the number even when there is no limit.
        badge.Active = offer.Limit is not null || offer.Source != PlaceBuildingType.Construct;
        // The card may still hold the facts of the offer before, and likewise the price further
        // down.
        facts.DestroyChildren();
        if (!card.IsLocked) ShowFacts(offer.Building);
        price.DestroyChildren();
        ShowFooter(offer);
        news.Active = offer.IsNew;
        // Not awaited, so that filling the card doesn't wait for the player to look at it.
        if (offer.IsNew) InBackground(() => NoticeAsync(offer));
    }

    void ShowFacts(BuildingType building)
    {
        // Buildings that are finished at once get no time, instead of a duration of zero.
        if (building.ConstructionTime > 0)
            facts.Add(Caption("time", 36, LocalizerParams.CreateDurationFixed(building.ConstructionTime)));
        foreach (var change in building.FinishStates.Effects.EffectResources) facts.Add(new ItemTransactionDisplay(change, 36) { ShowsName = false });
    }

    /// <summary>
    /// The obstacle is tested first, so an offer that has one shows its reason whatever its source.
    /// Each branch sets both footer styles, since a reused card still has those of its last offer.
    /// </summary>
    void ShowFooter(BuildingOffer offer)
    {
        if (offer.Obstacle is { } obstacle)
        {
            (footer.Style, footer.TextStyle) = (Locked, TextStyles.Body);
            price.Add(new Localizer { Shows = obstacle.Label, MaxLines = 1 });
        }
        else if (offer.Source != PlaceBuildingType.Construct)
        {
            (footer.Style, footer.TextStyle) = (FromStorage, TextStyles.On(Palette.Blue, 30));
            price.Add(new Localizer("build.place"));
        }
        else
        {
            (footer.Style, footer.TextStyle) = (Price, Enough);
            foreach (var (item, amount) in offer.Building.ConstructionStates.Costs)
            {
                var cost = price.Add(Caption(Design.IconOf(Design.Items[item]), 48, amount));
                // Judged for each item on its own: with 60 of one item where 100 are needed, only
                // that number changes its style. This colours the price but doesn't lock the card.
                if (Get<IPlayerInventoryService>().Amount(item) < amount) cost.Label.Style = Lacking;
            }
        }
    }

    static Caption Caption(string icon, float size, LocalizerParams text) =>
        new() { Icon = icon, IconSize = size, Label = new Localizer { Shows = text } };

    async Task NoticeAsync(BuildingOffer offer)
    {
        // Both waits take UntilEmptied, so they end with the card's use for this offer and don't
        // run on into the next one.
        await Stage.Loop.Until(IsInSight, UntilEmptied);
        await Stage.Loop.Delay(Glance, UntilEmptied);
        // Checked again after the delay, because the card may have been scrolled away meanwhile.
        // The building then isn't recorded as seen by this run.
        if (IsInSight()) Get<SeenBuildings>().Add(offer.Building);
    }

    /// <summary>
    /// True only if the whole badge lies inside the scroll view: when 10 of its 40 units are cut
    /// off, the part within is 30 wide and no longer equals the badge's bounds. The card must stand
    /// in a ScrollView, which is looked up only while the card is enabled.
    /// </summary>
    bool IsInSight() =>
        IsEnabled && FindAbove<ScrollView>()!.WindowBounds.Within(news.WindowBounds) == news.WindowBounds;
}
