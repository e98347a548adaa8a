/*
 * Lists the busy sites and completes with true by itself once a builder is free. The list is fixed
 * when the dialog is made, while the free check, the show button and the number of builders ask
 * BuildersService anew. Building state events trigger the free check, and offer events only
 * refresh the offer button. Both buttons close the open dialogs through the stacking service
 * before they lead elsewhere.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Placing;
using Kestrel.Tidewood.Game.Island.Selection;
using Kestrel.Tidewood.Game.Island.Ui.Work;
using Kestrel.Tidewood.Game.Shop;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Island.Builders;

/// <summary>
/// All builders are at work. Shows where, and answers whether somebody is free now.
/// </summary>
/// <param name="sites">The soonest done first.</param>
sealed class ConstructionLimitReachedDialog(InventoryItemData buildSlotItem, IReadOnlyList<Entity> sites) : View<bool>
{
    /// <summary>A player with fewer builders than this is offered another.</summary>
    const int PromoteBuildSlotOfferThreshold = 3;

    readonly Button goToOffer = new() { Colors = Palette.Violet, Label = new Localizer("builders.offer") };

    long Crews => Get<BuildersService>().Count(buildSlotItem);

    /// <summary>
    /// The lowest priority number wins: of two offers with 5 and 2, the one with 2 is taken. Null
    /// makes the offer button unavailable.
    /// </summary>
    PaymentOfferPackage? OfferToPromote =>
        Get<IPaymentOfferService>().TryGetActiveOffersWithItemReward(buildSlotItem, out var offers)
            ? offers.MinBy(offer => offer.Priority)
            : null;

    protected override void OnCreated()
    {
        var showMe = new Button { Label = new Localizer("builders.show"), MinWidth = 300, Action = ShowMe };
        goToOffer.ActionAsync = GoToOfferAsync;
        goToOffer.Add(new ShopDialogClickedTracking(goToOffer, ShopClickOption.SpecialOffer));
        goToOffer.Refused = () =>
            Get<IFloatingTextService>().ShowText(goToOffer, LocalizerParams.CreateText("builders.noOffer"));
        var work = new Column
        {
            Spacing = 18, Padding = new(24, 18),
            Children = [.. sites.Select(site => new ConstructionProgressView(site) { NamesBuilding = true })],
        };
        Add(new DialogFrame
        {
            MinWidth = 960, Icon = "builder", Title = new Localizer { Shows = Text("title") },
            Children =
            [
                new Localizer { Shows = Text("text"), Margin = new(45, 9) },
                new Panel
                {
                    Style = Plates.Tray, Active = sites.Count > 0,
                    Children = [new ScrollArea { MaxHeight = 420, Content = work }],
                },
                new Localizer { Shows = Text("instruction"), Style = TextStyles.Soft },
                new Row { Gather = Align.Center, Spacing = 24, Children = [showMe, goToOffer] },
            ],
        });
    }

    protected override void OnEnabled()
    {
        Listen<BuildingStateChangeEvent>(_ => CompleteIfFree());
        Listen<PaymentOfferServiceInitializedEvent>(_ => UpdateGoToOfferState());
        Listen<OfferPackageUpdatedEvent>(_ => UpdateGoToOfferState());
        // The events only tell of later changes, so the present state of offers and builders is
        // read once here. A builder may already be free.
        UpdateGoToOfferState();
        CompleteIfFree();
    }

    /// <summary>Whoever waits for a builder goes on at once, but not behind a question.</summary>
    protected override void OnUncovered() => CompleteIfFree();

    /// <summary>
    /// One builder, or none, takes the texts without a number: "title" gives builders.one.title,
    /// but with 2 builders it gives builders.all.title and the 2.
    /// </summary>
    LocalizerParams Text(string part) => Crews > 1
        ? LocalizerParams.CreateText($"builders.all.{part}", Crews)
        : LocalizerParams.CreateText($"builders.one.{part}");

    void CompleteIfFree()
    {
        // While something covers the dialog the answer is held back. OnUncovered asks again, so a
        // builder who became free meanwhile isn't missed.
        if (IsInSight && Get<BuildersService>().IsAnyFree(buildSlotItem)) Complete(true);
    }

    void UpdateGoToOfferState()
    {
        // With 2 builders the button is there, with 3 it isn't. Whether it can be used is decided
        // apart from that, by the offer.
        goToOffer.Active = Crews < PromoteBuildSlotOfferThreshold;
        goToOffer.IsAvailable = OfferToPromote is not null;
    }

    void ShowMe()
    {
        // Asks for the sites anew, as some in the shown list may be finished by now. The first is
        // the soonest done; without one the dialog stays open.
        if (Get<BuildersService>().Sites(buildSlotItem).FirstOrDefault() is not { Exists: true } site) return;
        Get<IUiStackingService>().ForceClose(UiStackingCategory.Dialog);
        Get<IBuildingPlacement>().ExitPlacementMode(); // Two modes at once would hold the camera.
        Get<IBuildingSelection>().Select(site);
    }

    async Task GoToOfferAsync()
    {
        // The offer may have gone since the button was last updated, so it is looked up again.
        if (OfferToPromote is not { } offer)
        {
            Log.Error<ConstructionLimitReachedDialog>(
                "Could not execute go to offer button tap because no relevant offer was found");
            return;
        }
        // Offer and shop are both held in locals before the dialogs close, so the last step asks
        // nothing more of this view.
        var shop = Get<IPaymentDialogService>();
        Get<IUiStackingService>().ForceClose(UiStackingCategory.Dialog);
        await shop.ShowOfferAsync(offer);
    }
}
