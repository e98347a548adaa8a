/*
 * Shows up to four donation offers and takes a chosen one through confirmation, payment check,
 * request and the flight of the reward to the guild's funds. ShowOffers fills the cells when the
 * dialog is enabled and again when the player's probation changes. Each cell gets two callbacks:
 * OnOfferPurchasedAsync to donate, and Obstacle to learn whether the player may. The dialog closes
 * itself with the default result if the player is in no guild or loses it meanwhile.
 */
using System.Numerics;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Checks;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Data.Pellets;
using Kestrel.Tidewood.Game.Data.Requests;
using Kestrel.Tidewood.Game.Guilds.Membership;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Game.Shop;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;
using static Kestrel.Tidewood.Game.Ui.Localization.LocalizerParams;

namespace Kestrel.Tidewood.Game.Guilds.Bank;

/// <summary>Members give coins and gems, and the guild gets funds for them.</summary>
sealed class GuildBankDialog : View<bool>
{
    /// <summary>
    /// The cells are made once and filled again by ShowOffers; offers after the fourth aren't
    /// shown.
    /// </summary>
    const int Cells = 4;

    readonly GuildBankCellView[] cells = [.. Enumerable.Range(0, Cells).Select(_ => new GuildBankCellView())];

    IGuildService Guilds => Get<IGuildService>();

    IGuildMemberManagement GuildMembers => Get<IGuildMemberManagement>();

    protected override void OnCreated()
    {
        var gems = new InventoryDisplay(Get<IBalancingDataService>().Current.Constants.HardCurrency)
        {
            AddAsync = !Get<IPaymentOfferService>().AreGemsForSale ? null : () =>
                Stage.Tools.OpenShopAsync(ShopTabIdentifier.HardCurrency, ShopClickOption.GuildHardCurrency),
        };
        var funds = new Row { Spacing = 36, Gather = Align.Center, Children = [new Localizer("bank.funds")] };
        // The design may name no item for the funds; the row then holds only its label.
        if (Get<IBalancingDataService>().Current.Constants.GuildFunds is { } item)
            funds.Add(new InventoryDisplay(item) { InventoryType = InventoryTypes.GuildInventory, Width = 210 });
        Add(new DialogFrame
        {
            Width = 1290, Icon = "bank", Title = new Localizer("bank.title"),
            Children =
            [
                new Row { Spacing = 36, Children = [new Localizer("bank.text") { Grow = 1 }, gems] },
                new Panel
                {
                    Style = Plates.Tray, Padding = 21, MinHeight = 420,
                    Children = [new Row { Spacing = 18, Gather = Align.Center, Children = cells }],
                },
                funds,
            ],
        });
    }

    protected override void OnEnabled()
    {
        Listen<GuildLostEvent>(_ => CompleteWithDefault());
        Listen<PlayerProbationStatusUpdatedEvent>(_ => ShowOffers());
        if (Guilds.IsPlayerInGuild) ShowOffers();
        else CompleteWithDefault();
    }

    void ShowOffers()
    {
        Get<IResourceExchangeOfferService>()
            .TryGetActiveOffersByCategory(ResourceExchangeCategory.GuildResourceExchange, out var offers);
        foreach (var (index, cell) in cells.Index())
        {
            // Gives null past the last offer, so with two offers the third and fourth cells are
            // switched off.
            var offer = offers.ElementAtOrDefault(index)?.ResourceExchangeContainer;
            // The cell uses only the first reward and the first cost, so each list needs at least
            // one entry. The pattern also fails for a null offer, which is why offer can be used
            // without a check below.
            cell.Active = offer is { Reward.Count: > 0, Cost.Count: > 0 };
            if (cell.Active)
                cell.Setup(new(offer!.Icon, offer.Reward[0], offer.Cost[0], at => OnOfferPurchasedAsync(offer, at),
                    Obstacle));
        }
    }

    /// <summary>
    /// Null means that nothing holds the player back. A cell asks when it is set up, to show
    /// whether its button is available, and once more when a press is refused, so that the text has
    /// the time that remains then.
    /// </summary>
    LocalizerParams? Obstacle()
    {
        var player = Get<IPlayerService>().PlayerId.Current;
        return Guilds.IsPlayerInGuild && GuildMembers.IsMemberInProbation(player)
            ? CreateText("bank.inProbation",
                CreateDurationTicking(GuildMembers.GetRemainingProbationTimeInSeconds(player)))
            : null;
    }

    async Task OnOfferPurchasedAsync(ResourceExchangeContainerType offer, Vector2 cell)
    {
        // Stays open after the answer, while the request runs, and is closed on every way out of
        // this method.
        await using var question = Get<IUiStackingService>().Open(new SingleCostRewardConfirmationDialog
        {
            InventoryType = InventoryTypes.GuildInventory, PayKey = "bank.donate",
        });
        var result = await question.Instance.GetConfirmationResultAsync(
            offer.Cost[0], offer.Reward[0], offer.Icon, CreateText(offer.OfferNameKey));
        // The steps stand in this order because each runs only if the one before went well: the
        // player confirms, can pay, and the server answers. If one fails, nothing has been taken
        // from the inventory's changes and no pellet flies.
        if (result != DialogProcessType.Completed
            || !await Get<IRequirementService>().CanPayAsync(offer.Cost[0])
            || await Get<IPlayerRequests>().AskAsync(
                    new BuyGuildResourceExchangeContainerRequest { Id = offer.Id.Value }, cell, isShared: true)
                is not { } answer) return;

        var (inventory, pellets) = (Get<IGuildInventoryService>(), Get<IFlyingRewardPelletService>());
        var gains = inventory.TakeChangesBy(answer);
        // Held until the method ends, which is after the last pellet has landed, so the funds
        // don't show the new amount while it is still in the air.
        using var onTheWay = inventory.HoldBackAll(gains.Select(gain => gain.ToItemTransaction()));
        // Started but not awaited here, so that the closing runs alongside the pellets. The await
        // using above disposes the dialog a second time at the end, so its disposal must bear
        // being called twice.
        var closing = question.DisposeAsync().AsTask(); // Uncovers the funds, to which the pellets fly.
        await Task.WhenAll(gains.Select(gain => pellets.DropPelletAsync(gain, cell)).Append(closing));
    }
}
