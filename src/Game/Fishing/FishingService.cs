/*
 * Switches between the fishing modes, keeps the list of fish in the sea and sends fishing's
 * requests to the server. The switches between plain fishing, casting, reeling and none all go
 * through Enter, which keeps mode flags, input map and notifications in step; the boatyard flag is
 * set and removed apart from it. Server answers are spread over the slots here, the encyclopedia
 * and the inventory of the hold. Questions about casting places and catches are passed on to
 * CastRules and CatchFlow.
 */
using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using Kestrel.Tidewood.Design.Fishing;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Requests;
using Kestrel.Tidewood.Game.Fishing.Boatyard;
using Kestrel.Tidewood.Game.Fishing.Casting;
using Kestrel.Tidewood.Game.Fishing.Controls;
using Kestrel.Tidewood.Game.Fishing.Encyclopedia;
using Kestrel.Tidewood.Game.Fishing.Fish;
using Kestrel.Tidewood.Game.Fishing.Market;
using Kestrel.Tidewood.Game.Fishing.Reeling;
using Kestrel.Tidewood.Game.Fishing.Ship;
using Kestrel.Tidewood.Game.Fishing.Storage;
using Kestrel.Tidewood.Game.Fishing.Territories;
using Kestrel.Tidewood.Game.Inbox.Toasts;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Profile.PlayerTimers;
using Kestrel.Tidewood.Game.Ui.Hud;
using Kestrel.Tidewood.Game.World.Input;
using Kestrel.Tidewood.Game.World.Modes;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Fishing;

sealed class FishingService : GameService, IFishingService
{
    /// <summary>
    /// Replaced as a whole by SetFishingSlotData and not edited in place, so whoever reads it holds
    /// one complete listing.
    /// </summary>
    readonly Value<IReadOnlyList<FishSpawnData>> slots = new([]);

    /// <summary>
    /// One instance for the life of the service, unlike the camera configs below, which are built
    /// anew at each read.
    /// </summary>
    public FishingConfigAsset FishingConfig { get; } = new(new FishingShipConfigData());
    public FishableRarityConfig FishableRarityConfig => FishableRarityConfig.Default;
    public FishingCameraConfig FishingCameraConfig => new(Vector3.Zero, Zoom: 42);
    public FishingCameraConfig ReelingCameraConfig => new(new(.4f, 0, .6f), Zoom: 33);
    public IValue<IReadOnlyList<FishSpawnData>> FishingSlots => slots;
    public FishingInventory FishingInventory => Get<FishingInventory>();

    IFishingEncyclopediaService Encyclopedia => Get<IFishingEncyclopediaService>();
    ITidewoodGlobalsService Modes => Get<ITidewoodGlobalsService>();
    INetworkService Network => Get<INetworkService>();

    public void StartFishing() => Enter(TidewoodFlag.Fishing, FishingInput.Fishing);

    /// <summary>
    /// None removes all three fishing modes in Enter, and it is the one mode that lets
    /// notifications resume.
    /// </summary>
    public void StopFishing() => Enter(TidewoodFlag.None, IslandInput.Navigation);

    public void GoAshore()
    {
        // The boatyard flag is not among the fishing modes, so it is removed separately. An open
        // boatyard dialog reads that flag when it ends, and without it doesn't start fishing
        // again.
        if (Modes.IsAnySet(IFishingService.Modes)) StopFishing();
        Modes.Remove(TidewoodFlag.Boatyard);
    }

    public void StartCasting()
    {
        Enter(TidewoodFlag.Casting, FishingInput.Casting);
        // Runs in the background, so the mode is already casting and the caller goes on without
        // waiting for the player's answer.
        Guard.InBackground(Get<CatchFlow>().OfferCatchAsync);
    }

    public void StopCasting() => StartFishing();

    public void SailTo(Entity fish)
    {
        // Casting ends before the ship is sent off, which brings back plain fishing and its input
        // map.
        if (Modes.IsAnySet(TidewoodFlag.Casting)) StopCasting();
        ShipApproach.SendShipTo(fish);
    }

    /// <summary>
    /// True as soon as one fish is locked on, whichever bobber or fish it is.
    /// </summary>
    public bool IsBobberNoticed => !Get<Engine.Entities.World>().With<FishLockOnEntity>().IsEmpty;

    public bool MayCome(Entity fish, Vector3 bobber) => Get<CastRules>().MayCome(fish, bobber);

    public Vector3? FindPlaceToCast(IReadOnlyList<Entity> fish) => Get<CastRules>().FindPlaceToCast(fish);

    public void StartReeling() => Enter(TidewoodFlag.Reeling, FishingInput.Reeling);

    /// <summary>
    /// Goes back to casting through Enter and not through StartCasting, so no pending catch is
    /// offered here.
    /// </summary>
    public void StopReeling() => Enter(TidewoodFlag.Casting, FishingInput.Casting);

    public Task OpenMarketDialogAsync(int boatId) => Get<IUiStackingService>().AskAsync(new FishMarketDialog(boatId));

    public async Task OpenBoatyardDialogAsync()
    {
        // Set before fishing stops, so the flag covers the whole stay, and its absence at the end
        // means that GoAshore was called meanwhile.
        Modes.Add(TidewoodFlag.Boatyard);
        StopFishing();
        try
        {
            // Both are released when the try block is left, the dialog first and then the hidden
            // HUD, so fishing starts again in the finally block only after that.
            using var hud = Get<IHud>().Hide(HudPlace.Rails | HudPlace.Bottom);
            await using var dialog = Get<IUiStackingService>().Open(new BoatyardDialogBehaviour());
            dialog.Instance.SetBoatyardPosition(Design.WorldSlots[WorldSlotType.Boatyard].Position.ToVector3());
            await dialog.Instance.Ended;
        }
        finally
        {
            // Whoever has gone ashore meanwhile stays there.
            if (Modes.IsAnySet(TidewoodFlag.Boatyard)) StartFishing();
            // Comes after StartFishing, so the fishing mode is on before the boatyard flag goes
            // off.
            Modes.Remove(TidewoodFlag.Boatyard);
        }
    }

    /// <summary>
    /// The query is run at once into a new list. A fish missing from the listing is gone from
    /// FishingSlots afterwards, and an empty listing empties it.
    /// </summary>
    public void SetFishingSlotData(IEnumerable<FishingSlotParam> listed) => slots.Current =
    [
        .. from slot in listed
           select new FishSpawnData(slot.Id, slot.SpawnPointId, slot.FishableContainerId, slot.EndTime),
    ];

    public Task CatchFishAsync(int fishServerId) => Get<CatchFlow>().CatchAsync(fishServerId);

    public async Task ClearFishingStorageAsync(int storageSlotId)
    {
        if (Loop.IsQuitting) return;

        var answer = await Network.SendNetworkMessageAsync(
            new ClearFishingStorageRequest { FishingStorageId = storageSlotId });
        // Cleared only after the answer has arrived, so a request that throws leaves the slot as
        // it was.
        FishingInventory.ClearFishingInventorySlot(storageSlotId);
        Encyclopedia.UpdateEncyclopediaParam(answer.Encyclopedia);
    }

    public async Task<SellFishableResponse?> SellFishableAsync(int storageSlotId, int boatId = 0)
    {
        // Checked before anything is sent, so an unknown slot costs no request and the caller gets
        // null.
        if (!FishingInventory.TryGetStoredFishableByServerId(storageSlotId, out _))
        {
            Log.Error<FishingService>($"Tried to sell unknown fishable with slotId {storageSlotId}");
            return null;
        }

        var answer = await Network.SendNetworkMessageAsync(
            new SellFishableRequest { FishingStorageId = storageSlotId, BoatId = boatId });
        // As with clearing, the slot is emptied only after the answer, which is then handed to the
        // caller to show the pay.
        FishingInventory.ClearFishingInventorySlot(storageSlotId);
        Encyclopedia.UpdateEncyclopediaParam(answer.Encyclopedia);
        return answer;
    }

    public async Task GetFishingInfoAsync()
    {
        var answer = await Network.SendNetworkMessageAsync(new FishingInfoRequest());
        SetFishingSlotData(answer.FishingSlot);
        Encyclopedia.SetEncyclopediaData(answer.Encyclopedia);
        FishingInventory.SetFishingInventory(answer.FishingStorage);
    }

    public async Task ClaimTimerLureAsync()
    {
        var windowCenter = Get<WorldCamera>().WindowSize / 2;
        var answer = await Get<IPlayerRequests>().AskAsync(new ClaimTimerLureRequest(), windowCenter);
        // Without an answer, or with one that has no timer, the known timers stay as they are.
        if (answer?.Timer is { } timer) Get<IPlayerTimerService>().UpdateTimerData(timer.TimerId, timer.EndTime);
    }

    public bool TryGetUnlockedFishingTerritoryReference([NotNullWhen(true)] out FishingTerritoryDefinition? unlocked) =>
        Get<FishingTerritoryHandler>().TryGetUnlockedFishingTerritoryReference(out unlocked);

    /// <summary>
    /// Creates the entity that holds the chosen lure. The lure dialog expects to find it and
    /// overwrites its component, so it must exist before that dialog opens.
    /// </summary>
    protected override void Initialize() => Get<Engine.Entities.World>().Create()
        .Set(new CurrentFishingCost(Design.Constants.Fishing.DefaultLure ?? default));

    /// <summary>The new mode is on before the old one is off: there is no moment on the island between them.</summary>
    void Enter(TidewoodFlag mode, InputMap map)
    {
        Modes.Add(mode);
        // Masks out the new mode: for Casting this removes Fishing and Reeling, for None all
        // three. Flags outside the mask, such as Boatyard, are left alone.
        Modes.Remove(IFishingService.Modes & ~mode);
        Get<IInputService>().SwitchActiveInputActionMap(map);

        // The service itself is the key for pausing, so resuming has to pass the same object.
        if (mode == TidewoodFlag.None) Get<IInGameNotificationService>().ResumeNotifications(this);
        else Get<IInGameNotificationService>().PauseNotifications(this);
    }
}
