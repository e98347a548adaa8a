using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using Kestrel.Tidewood.Design.Fishing;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Game.Fishing.Storage;
using Kestrel.Tidewood.Game.World.Modes;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Fishing;

/// <summary>A fish went back into the water, from the hook or from the hold.</summary>
public sealed record FishReleasedEvent : IGameEvent;

/// <summary>
/// The fishing modes and the fishing commands. Casting is entered from fishing, reeling from casting, and only one of
/// the three is on at a time.
/// </summary>
public interface IFishingService
{
    const TidewoodFlag Modes = TidewoodFlag.Fishing | TidewoodFlag.Casting | TidewoodFlag.Reeling;

    FishingInventory FishingInventory { get; }
    FishingConfigAsset FishingConfig { get; }
    FishableRarityConfig FishableRarityConfig { get; }
    FishingCameraConfig FishingCameraConfig { get; }

    /// <summary>For casting and reeling alike.</summary>
    FishingCameraConfig ReelingCameraConfig { get; }

    /// <summary>All fish in the sea, as the server last listed them.</summary>
    IValue<IReadOnlyList<FishSpawnData>> FishingSlots { get; }

    void StartFishing();
    void StopFishing();

    /// <summary>Ends whatever the player does at sea, the boatyard too.</summary>
    void GoAshore();

    /// <summary>Puts the rod away, and sails until a fish is within reach.</summary>
    void SailTo(Entity fish);

    void StartCasting();
    void StopCasting();

    /// <summary>Whether a fish has noticed the bobber, until it has fled or is caught.</summary>
    bool IsBobberNoticed { get; }

    /// <summary>Whether a bobber can lie there, and the fish soon notices it without being startled.</summary>
    bool MayCome(Entity fish, Vector3 bobber);

    /// <summary>Where a bobber may bring one of these fish, from where the ship is now; null if nowhere.</summary>
    Vector3? FindPlaceToCast(IReadOnlyList<Entity> fish);

    void StartReeling();
    void StopReeling();

    void SetFishingSlotData(IEnumerable<FishingSlotParam> slots);

    /// <summary>Reports a fish that was reeled in. Ends when the player has kept or released it.</summary>
    Task CatchFishAsync(int fishServerId);

    Task ClearFishingStorageAsync(int storageSlotId);

    /// <summary>Null, with nothing sent, for a slot that the hold doesn't have. The caller lets the pay fly.</summary>
    /// <param name="boatId">Whose mission the fish counts for; 0 for any.</param>
    Task<SellFishableResponse?> SellFishableAsync(int storageSlotId, int boatId = 0);

    /// <summary>Asks anew for the fish in the sea, the encyclopedia and the hold.</summary>
    Task GetFishingInfoAsync();

    /// <summary>Leaves the sea for the boatyard's dialog, and returns to plain fishing however that ends.</summary>
    Task OpenBoatyardDialogAsync();

    /// <summary>Ends when the dialog is closed. The mode stays.</summary>
    Task OpenMarketDialogAsync(int boatId);

    Task ClaimTimerLureAsync();

    bool TryGetUnlockedFishingTerritoryReference([NotNullWhen(true)] out FishingTerritoryDefinition? unlocked);
}
