/*
 * Offers a way to get a currency the player lacks. Prices.Shortfall decides once, on creation:
 * with a price the dialog shows a trade for hard currency, with null only advice. The trade checks
 * that the player can pay, sends the request and completes with true once an answer is there. A
 * failed check or request leaves the dialog open for another try.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Checks;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Data.Requests;
using Kestrel.Tidewood.Game.Ui.Buttons;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Data.Stores;

/// <summary>What the plus beside a currency offers while the shop has none: a trade for gems, or advice.</summary>
sealed class CurrencyDialog(ItemTransaction wanted) : View<bool>
{
    protected override void OnCreated()
    {
        var design = Get<IBalancingDataService>().Current;
        var currency = design.Items[wanted.Item];
        var icon = design.IconOf(currency);
        Add(new DialogFrame
        {
            Icon = icon, Title = new Localizer(design.NameKey(currency)), Width = 840,
            Children = Prices.Shortfall(design, [wanted]) is { } price
                ? Trade(design, new(design.Constants.HardCurrency, price))
                : Advice(icon),
        });
    }

    /// <summary>
    /// Nothing can be bought here, so the button completes with the default result and the caller
    /// isn't told of a purchase.
    /// </summary>
    UiNode[] Advice(string icon) =>
    [
        new IconView(icon, 150) { AlignX = Align.Center },
        new Localizer("currency.gems") { Margin = new(30, 0) },
        new Button
        {
            Label = new Localizer("missing.leave"), MinWidth = 270, AlignX = Align.Center, Action = CompleteWithDefault,
            Components = [Shortcut.MainButton()],
        },
    ];

    UiNode[] Trade(DesignData design, ItemTransaction price)
    {
        var trade = new CostButton
        {
            Text = LocalizerParams.CreateText("currency.trade"), Cost = price, MinWidth = 300, AlignX = Align.Center,
        };
        // Set after construction, because the action needs the button itself for its place in the
        // window.
        trade.ActionAsync = async () =>
        {
            // Asked again on each press, since what the player holds may have changed while the
            // dialog was open.
            if (!await Get<IRequirementService>().CanPayAsync([price])) return;
            // Carries the price shown to the player along with the amount wanted.
            var request = new BuyResourcesRequest
            {
                RequestedBuyItem = { wanted.ToItemParam() }, ExpectedCostItem = price.ToItemParam(),
            };
            var from = trade.WindowBounds.Center;
            // On null, AskAsync has already shown the refusal at the button, so nothing more is
            // said here.
            if (await Get<IPlayerRequests>().AskAsync(request, from, isShared: true) is not null) Complete(true);
        };
        var arrow = new SignView(SignShape.Right, Palette.Orange, 60) { AlignY = Align.Center };
        return
        [
            new Row
            {
                Gather = Align.Center, Spacing = 30,
                Children = [new ItemDisplayWithName(design, price), arrow, new ItemDisplayWithName(design, wanted)],
            },
            new Localizer("currency.coins", price.Amount, wanted.Amount) { Margin = new(30, 0) },
            trade,
        ];
    }
}
