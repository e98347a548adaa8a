/*
 * Holds the resource exchange offers the server names as available and how often each was bought,
 * and carries out purchases. LoadAsync and a finished purchase both hand the server's lists to
 * CreateResourceExchangePackages, which replaces the two collections and then sends the update
 * event. PurchaseOfferAsync guards BuyAsync with a flag, so one purchase runs at a time. BuyAsync
 * confirms, checks the cost, sends the command and hands out the reward, in that order. Growth
 * funds read the bought counts to tell which packages are collected.
 */
using System.Diagnostics.CodeAnalysis;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Checks;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Progression.Levels;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Shop.Exchanges;

sealed class ResourceExchangeOfferService : GameService, IResourceExchangeOfferService
{
    /// <summary>
    /// Amounts by container id, as the last answer gave them. An id without an entry has no
    /// recorded purchase.
    /// </summary>
    readonly Dictionary<int, int> boughtCounts = [];
    List<ResourceExchangeOfferPackage> active = [];
    bool isPurchaseInProgress;

    IShopTrackingService Tracking => Get<IShopTrackingService>();

    public void RequestResourceExchangeInfoInBackground() => Guard.InBackground(LoadAsync);

    /// <summary>
    /// FindAll makes a new list, so a caller's result doesn't change with the next answer. With no
    /// match the result is false and the list empty, not null.
    /// </summary>
    public bool TryGetActiveOffersByCategory(
        ResourceExchangeCategory category, out IReadOnlyList<ResourceExchangeOfferPackage> offers) =>
        (offers = active.FindAll(package => package.Category == category)).Count > 0;

    public bool TryGetResourceExchangeContainerBalancingAsset(
        int containerId, [NotNullWhen(true)] out ResourceExchangeContainerType? container) =>
        (container = Design.ResourceExchangeContainers.Find(new(containerId))) is not null;

    /// <summary>
    /// Any container in the server's bought list is found here, with or without a limit. The growth
    /// funds take a found entry as bought, whatever its count.
    /// </summary>
    public bool TryGetBoughtCountForLimitedResourceExchangeContainer(int containerId, out int count) =>
        boughtCounts.TryGetValue(containerId, out count);

    /// <summary>
    /// An id that the design data doesn't know ends quietly, with nothing tracked or sent.
    /// </summary>
    public Task PurchaseOfferAsync(int containerId) =>
        PackageOf(containerId) is { } package ? PurchaseOfferAsync(package) : Task.CompletedTask;

    /// <summary>
    /// The selection is tracked even when another purchase is running. A failed request passes
    /// through to the caller, after the flag is cleared.
    /// </summary>
    public async Task PurchaseOfferAsync(ResourceExchangeOfferPackage package)
    {
        Tracking.SelectGamePackage(package);
        if (isPurchaseInProgress)
        {
            Get<IPaymentDialogService>().ShowPaymentInProgressDialogInBackground();
            Tracking.PaymentFailure(package, "PaymentAlreadyInProgress");
            return;
        }
        isPurchaseInProgress = true;
        try
        {
            await BuyAsync(package);
        }
        finally
        {
            isPurchaseInProgress = false;
        }
    }

    /// <summary>After a failure the last answer holds; a new login asks again.</summary>
    public async Task LoadAsync()
    {
        try
        {
            var answer = await Get<INetworkService>()
                .SendNetworkMessageAsync(new ResourceExchangeContainerInfoRequest());
            CreateResourceExchangePackages(answer.AvailableContainers, answer.BoughtContainers);
        }
        catch (Exception failure) when (failure.IsRequestFailure())
        {
            failure.LogFailure<ResourceExchangeOfferService>();
        }
    }

    /// <summary>
    /// A level-up asks the server again if some container's minimum level equals the new one:
    /// reaching 12 reloads if a container needs 12. Containers without requirements never match.
    /// </summary>
    protected override void Initialize() => Events.AddListener<PlayerLevelUpEvent>(levelUp =>
    {
        if (Design.ResourceExchangeContainers.Any(known => known.Requirements?.MinPlayerLevel == levelUp.NewLevel))
            RequestResourceExchangeInfoInBackground();
    });

    /// <summary>
    /// Builds a new package at each call, so two packages for one container are separate objects.
    /// Null means the id isn't in the design data.
    /// </summary>
    ResourceExchangeOfferPackage? PackageOf(int containerId) =>
        TryGetResourceExchangeContainerBalancingAsset(containerId, out var container)
            ? new(container, container.GetTrackingInfo(Design.Items))
            : null;

    async Task BuyAsync(ResourceExchangeOfferPackage package)
    {
        var container = package.ResourceExchangeContainer;
        // A container can skip the dialog but not the cost check below.
        if (!container.SkipPurchaseConfirmation && !await ConfirmResourceExchangeAsync(container))
        {
            Tracking.PaymentFailure(package, "Resource Exchange Canceled");
            return;
        }
        // Filled by the check and sent with the command. Only the status RequirementsNotMet stops
        // the purchase, so a list with entries can still go to the server.
        List<ItemTransaction> missing = [];
        var price = Get<IRequirementService>().PlayerInventory.InventoryItemsAvailableRequirementCheck(container.Cost);
        if (await price.WithMissingItems(missing).CheckAsync() == RequirementStatus.RequirementsNotMet)
        {
            Tracking.PaymentFailure(package, "Requirements not met");
            return;
        }

        var answer = await Get<INetworkService>().SendNetworkMessageAsync(new BuyResourceExchangeContainerRequest
        {
            Id = package.OfferId, MissingItem = { missing.ToRepeatedItemParams() },
        });
        // The counts come from the answer and aren't raised here. They are replaced before the
        // reward is claimed, so whatever reacts to the claim finds the new offers.
        CreateResourceExchangePackages(answer.AvailableContainers, answer.BoughtContainers);
        if (answer.ChainOffer is { } chain) Get<IChainOfferService>().SetData(chain);
        Get<IPaymentDialogService>().ClaimResourcesWithoutDialog(answer);
        Tracking.PaymentSuccessful(package);
    }

    /// <summary>
    /// The dialog shows the first cost, or none if the list is empty, and the first reward, so a
    /// container needs at least one reward. The cost check in BuyAsync covers the whole list.
    /// </summary>
    async Task<bool> ConfirmResourceExchangeAsync(ResourceExchangeContainerType container)
    {
        await using var view = Get<IUiStackingService>().Open(new SingleCostRewardConfirmationDialog());
        var result = await view.Instance.GetConfirmationResultAsync(
            container.Cost is [var cost, ..] ? cost : null, container.Reward[0], container.Icon,
            LocalizerParams.CreateText(container.OfferNameKey));
        return result == DialogProcessType.Completed;
    }

    void CreateResourceExchangePackages(IEnumerable<int> available, IEnumerable<ContainerParam> bought)
    {
        boughtCounts.Clear();
        // TryAdd keeps the first amount if an id comes twice: 7 with 1 and then 7 with 3 leaves 1.
        // Add would throw there.
        foreach (var container in bought) boughtCounts.TryAdd(container.ContainerId, container.Amount);
        // Ids unknown to the design data give null, and OfType drops them. The event follows once
        // both collections are new.
        active = [.. available.Select(PackageOf).OfType<ResourceExchangeOfferPackage>()];
        Events.SendEvent(new OfferPackageUpdatedEvent());
    }
}
