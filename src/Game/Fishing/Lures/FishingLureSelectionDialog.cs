/*
 * Lets the player look through the lures, see how to get more of the marked one, and confirm a
 * choice. The marked lure lives only in this dialog; OnLureSelectionConfirmed alone writes it to
 * the world, sends the event and closes with true. ShowSelectedLure refreshes everything about the
 * marked lure and ends in ShowLures, which rebuilds the list and the count and also runs alone
 * when amounts change.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Fishing;
using Kestrel.Tidewood.Design.Shop;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Text;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Energy;
using Kestrel.Tidewood.Game.Shop;
using Kestrel.Tidewood.Game.Ui.Buttons;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Fishing.Lures;

/// <summary>All lures, what the marked one is good for, and how to get more. Only confirming chooses it.</summary>
sealed class FishingLureSelectionDialog : View<bool>
{
    /// <summary>
    /// The height is 1.6 × 180 = 288, so with more than five lures the second row is only partly in
    /// view and the list has to scroll.
    /// </summary>
    readonly RecyclingList<FishingLureSelectionData, FishingLureSelectionCellView> lures = new()
    {
        Lanes = 5, Spacing = 15, Padding = 12, AlignX = Align.Center,
        MaxHeight = 1.6f * FishingLureSelectionCellView.Side,
    };
    readonly IconView icon = new("", 144);
    readonly Localizer name = new() { Style = TextStyles.Heading with { Align = TextAlign.Left } };
    readonly Localizer description = new() { Style = TextStyles.Body with { Align = TextAlign.Left } };
    readonly Localizer amount = new() { Style = TextStyles.Soft with { Align = TextAlign.Left } };
    readonly UiNode refill = new() { AlignY = Align.Center, Margin = new(21, 0, 0, 0) };
    readonly FreeLureOffer freeLure = new();
    readonly OpenDealsForResource deals = new() { Icon = "stall", Label = new Localizer("lures.deals") };
    /// <summary>
    /// Null only when the design data hold no lures; the methods below then return early or skip
    /// it.
    /// </summary>
    FishingLureType? selected;

    public Button Confirm { get; } = new()
    {
        Label = new Localizer("lures.select"), Colors = Palette.Orange, MinWidth = 300,
        Components = [Shortcut.MainButton()],
    };

    DesignData Design => Get<IBalancingDataService>().Current;
    /// <summary>
    /// The entity is created when FishingService starts. Without one, reading Value throws.
    /// </summary>
    Entity Cost => Get<Engine.Entities.World>().With<CurrentFishingCost>().First!.Value;

    protected override void OnCreated()
    {
        // Only logs: the dialog still opens, with nothing marked and a confirm button that does
        // nothing.
        if (!Design.FishingLures.Any())
            Log.Error<FishingLureSelectionDialog>("Could not find any lure balancing assets!");
        // A stored lure that the design data don't know falls back to the first one listed.
        selected = Design.FishingLures.Find(Cost.Get<CurrentFishingCost>().LureBalancingId)
            ?? Design.FishingLures.FirstOrDefault();

        Confirm.Action = OnLureSelectionConfirmed;
        deals.SetParentAndCurrentCompletionSource(this);
        deals.Add(new ShopDialogClickedTracking(deals, ShopClickOption.FishingMerchant));
        var texts = new Column { Grow = 1, Spacing = 3, AlignY = Align.Center, Children = [name, description, amount] };
        Add(new DialogFrame
        {
            Icon = "hook", Title = new Localizer("lures.title"), Width = 1062,
            Children =
            [
                lures,
                new Panel
                {
                    Style = Plates.Tray, Padding = new(27, 18), MinHeight = 234,
                    Children = [new Row { Spacing = 27, Children = [icon, texts, refill] }],
                },
                new Row { Gather = Align.Center, Spacing = 24, Children = [freeLure, deals, Confirm] },
            ],
        });
    }

    protected override void OnEnabled()
    {
        // A change of amount refreshes only the list and the count, not the texts or the refill
        // display.
        UntilOff(Get<LureInventoryChecker>().OnChange(ShowLures));
        ShowSelectedLure();
    }

    void OnLureSelected(Id<FishingLureType> lureId)
    {
        // Pressing the lure that is already marked changes nothing, so the details aren't built
        // again.
        if (lureId == selected?.Id) return;
        selected = Design.FishingLures[lureId];
        ShowSelectedLure();
    }

    void OnLureSelectionConfirmed()
    {
        if (selected is null) return;
        // Written before the event goes out, because listeners such as the HUD button read the
        // lure from here.
        Cost.Set(new CurrentFishingCost(selected.Id));
        Stage.Events.SendEvent(new FishingLureSelectedEvent());
        Complete(true);
    }

    void ShowSelectedLure()
    {
        if (selected is null) return;

        var resource = Design.Resources[selected.LureId];
        icon.Icon = resource.Icon;
        name.Shows = LocalizerParams.CreateText(resource.NameKey());
        description.Shows = LocalizerParams.CreateText(resource.DescriptionKey());
        // Free lures and deals hang on the same option of the lure, so at most one of the two is
        // shown.
        freeLure.Active = selected.LureSelectionDialog == LureSelectionDialogOptions.AddOneWithAd;
        deals.SetResource(resource.Item);
        // A missing list gives null, which is not greater than 0, so the tab is chosen only when
        // there are deals to show.
        if (Get<IDailyDealService>().GetActiveDailyDeals(DailyDealGroup.FishingMerchant)?.Count > 0)
            deals.DefaultTab = ShopTabIdentifier.FishingMerchant;
        // Whether the shop is open is read at this moment; it is looked at again when another lure
        // gets marked.
        deals.Active = selected.LureSelectionDialog == LureSelectionDialogOptions.GoToDeals
            && Get<IPaymentDialogService>().IsShopOpen.Current;
        // Emptied first, or the display of the lure marked before would stay beside the new one. A
        // lure without an energy pool leaves it empty.
        refill.DestroyChildren();
        if (selected.EnergyId is { } pool) refill.Add(new EnergyDisplay(Design.Energies[pool]));
        ShowLures();
    }

    void ShowLures()
    {
        var held = Get<LureInventoryChecker>();
        // All items are made anew, because each carries its own amount and mark. Marking another
        // lure changes two of them.
        lures.Items = [.. Design.FishingLures.Select(CreateData)];
        if (selected is not null)
            amount.Shows = LocalizerParams.CreateText("lures.held", held.GetInventoryAmount(selected.Id));

        FishingLureSelectionData CreateData(FishingLureType lure) => new(
            lure.Id, Design.Resources[lure.LureId].Icon, held.GetInventoryAmount(lure.Id), lure == selected,
            OnLureSelected);
    }
}
