using System.Diagnostics.CodeAnalysis;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Celebrations;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Progression.Levels;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Data.Containers;

sealed class RandomResourceContainerService : GameService, IRandomResourceContainerService
{
    /// <summary>Passes after the first one. Ends a run even if the server never lowers a chest's amount.</summary>
    const int MaxDrawAttempts = 10;

    readonly HashSet<InventoryItemData> rejected = [];
    bool isListening = true, isPaused = true, isDrawing;

    IPlayerInventoryService Inventory => Get<IPlayerInventoryService>();

    IEnumerable<InventoryItemData> Automatic => Design.InventoryItems(InventoryGroupType.Containers).Where(item =>
        Design.RandomResourceContainers.Find(new Id<RandomResourceContainerType>(item.Id)) is { ManualClaim: false });

    public void SetRandomResourceContainerResourceChangesListener(bool shouldListen) => isListening = shouldListen;

    public bool TryGetRandomResourceRewardContainerForResource(
        InventoryItemData item, [NotNullWhen(true)] out RandomResourceContainerType? container)
    {
        var related = Design.RandomResourceContainers
            .Where(type => item.Group == InventoryGroupType.Containers && type.RelatedResourceId?.Value == item.Id)
            .ToList();
        container = related.Find(type => type.Id.Value == item.Id) ?? related.FirstOrDefault();
        return container is not null;
    }

    public async Task CheckForAvailableRandomResourceContainerDrawsAsync()
    {
        if (isDrawing) return;
        isDrawing = true;
        try
        {
            for (var pass = 0; pass <= MaxDrawAttempts && Automatic.Any(CanDraw); pass++)
                foreach (var item in Automatic)
                    await DrawFromRandomResourceContainerWithPelletDropsAsync(item);
        }
        finally
        {
            isDrawing = false;
        }
    }

    public Task DrawFromRandomResourceContainerWithPelletDropsAsync(InventoryItemData item) => DrawAsync(item, true);

    public Task DrawFromRandomResourceContainerWithoutPelletDropsAsync(InventoryItemData item) =>
        DrawAsync(item, false);

    /// <summary>Apart from the listener, which belongs to the dialogs that hand out chests.</summary>
    public void Pause() => isPaused = true;

    /// <summary>Opens what has come meanwhile, once neither the loading screen nor a level-up is in the way.</summary>
    public async Task ResumeAsync()
    {
        var views = Get<IUiStackingService>();
        await Loop.Until(() => !views.IsCategoryInUse(UiStackingCategory.LoadingScreen));
        if (Get<ILevelUpService>().LevelUpInProgress.Current) return;
        isPaused = false;
        if (isListening) await CheckForAvailableRandomResourceContainerDrawsAsync();
    }

    protected override void Initialize() => Events.AddListener<InventoryChangedEvent>(update =>
    {
        if (isPaused || !isListening || update.Inventory != Inventory) return;
        if (update.Changes.Any(IsHeldAutomatic)) Guard.InBackground(CheckForAvailableRandomResourceContainerDrawsAsync);
    });

    bool IsHeldAutomatic(InventoryChange change) =>
        change.Item.Group == InventoryGroupType.Containers && change.CurrentAmount > 0
        && Automatic.Contains(change.Item);

    bool CanDraw(InventoryItemData item) => Inventory.GetAmount(item) > 0 && !rejected.Contains(item);

    async Task DrawAsync(InventoryItemData item, bool shouldDropPellets)
    {
        if (!CanDraw(item)) return;
        TryGetRandomResourceRewardContainerForResource(item, out var container);
        var isAll = container?.RandomResourceContainerDrawType == RandomResourceContainerDrawType.DrawAllAtTheSameTime;
        var opened = new ItemTransaction(item, isAll ? Inventory.GetAmount(item) : 1);
        try
        {
            var request = new DrawFromRandomResourceContainerRequest { ContainerItem = opened.ToItemParam() };
            var answer = await Get<INetworkService>().SendNetworkMessageAsync(request);
            if (container is null) return;
            var rewards = Inventory.TakeChangesBy(answer)
                .Where(change => change.Item != item)
                .Select(change => new RewardCelebrationData(change.ToItemTransaction())).ToList();
            var celebration = Get<IRewardCelebrationService>();
            var view = new RewardCelebrationStepDialog
            {
                SourceIcon = container.RewardCelebrationIcon is { Length: > 0 } own ? own : Design.Items[item].Icon,
                SourceName = LocalizerParams.CreateText(container.NameKey(), opened.Amount),
            };
            if (shouldDropPellets) await celebration.ShowRewardCelebrationWithPelletDropsAsync(rewards, view);
            else await celebration.ShowRewardCelebrationWithoutPelletDropsAsync(rewards, view);
        }
        catch (NetworkException refusal)
        {
            Log.Exception<RandomResourceContainerService>(refusal);
            if (refusal.StatusCode
                is StatusCode.InvalidItemId or StatusCode.InvalidContainerId or StatusCode.NoRewardsDrawn)
                rejected.Add(item);
            else if (refusal.StatusCode == StatusCode.NotEnoughResources)
                await Get<INetworkService>().SendNetworkMessageAsync(new InventoryInfoRequest());
        }
    }
}
