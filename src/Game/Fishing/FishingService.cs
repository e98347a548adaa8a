using System.Numerics;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Fishing.Controls;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.World.Input;
using Kestrel.Tidewood.Game.World.Modes;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Fishing;

sealed class FishingService : GameService, IFishingService
{
    readonly Value<IReadOnlyList<FishSpawnData>> slots = new([]);

    public FishingConfigAsset FishingConfig { get; } = new(new FishingShipConfigData());
    public FishableRarityConfig FishableRarityConfig => FishableRarityConfig.Default;
    public FishingCameraConfig FishingCameraConfig => new(Vector3.Zero, Zoom: 42);
    public FishingCameraConfig ReelingCameraConfig => new(new(.4f, 0, .6f), Zoom: 33);
    public IValue<IReadOnlyList<FishSpawnData>> FishingSlots => slots;

    ITidewoodGlobalsService Modes => Get<ITidewoodGlobalsService>();
    INetworkService Network => Get<INetworkService>();

    public void StartFishing() => Enter(TidewoodFlag.Fishing, FishingInput.Fishing);

    public void StopFishing() => Enter(TidewoodFlag.None, IslandInput.Navigation);

    public void StartCasting() => Enter(TidewoodFlag.Casting, FishingInput.Casting);

    public void StopCasting() => StartFishing();

    public void StartReeling() => Enter(TidewoodFlag.Reeling, FishingInput.Reeling);

    public void StopReeling() => StartCasting();

    public void SetFishingSlotData(IEnumerable<FishingSlotParam> listed) => slots.Current =
        [.. listed.Select(slot => new FishSpawnData(slot.Id, slot.SpawnPointId, slot.FishableContainerId, slot.EndTime))];

    public Task CatchFishAsync(int fishServerId) =>
        Network.SendNetworkMessageAsync(new CatchFishableRequest { FishingSlotId = fishServerId });

    public Task ClearFishingStorageAsync(int storageSlotId) =>
        Network.SendNetworkMessageAsync(new ClearFishingStorageRequest { FishingStorageId = storageSlotId });

    public async Task GetFishingInfoAsync() =>
        SetFishingSlotData((await Network.SendNetworkMessageAsync(new FishingInfoRequest())).FishingSlot);

    public Task ClaimTimerLureAsync() => Network.SendNetworkMessageAsync(new ClaimTimerLureRequest());

    protected override void Initialize() => Get<Engine.Entities.World>().Create()
        .Set(new CurrentFishingCost(Design.Constants.Fishing.DefaultLure ?? default));

    /// <summary>The new mode is on before the old one is off, so that nobody takes the moment between for the island.</summary>
    void Enter(TidewoodFlag mode, InputMap map)
    {
        Modes.Add(mode);
        Modes.Remove(IFishingService.Modes & ~mode);
        Get<IInputService>().SwitchActiveInputActionMap(map);
    }
}
