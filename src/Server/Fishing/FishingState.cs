using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Fishing;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Progression;

namespace Kestrel.Tidewood.Server.Fishing;

sealed class FishingState : IPlayerState
{
    /// <summary>The place of the fish that was just caught, until it is kept or let go.</summary>
    public const int OnTheHook = 0;

    public static string Domain => "fishing";

    public int LastSlotId { get; set; }
    public List<FishingSlot> Slots { get; init; } = [];

    /// <summary>By place; empty places have no entry.</summary>
    public Dictionary<int, StoredFish> Storage { get; init; } = [];

    public Dictionary<Id<FishableType>, EncyclopediaEntry> Encyclopedia { get; init; } = [];

    /// <summary>One for each mission slot that the player owns.</summary>
    public List<FishMission> Missions { get; init; } = [];

    /// <summary>Refuses while the player can't fish yet.</summary>
    public static FishingState Require(Player player)
    {
        player.RequireFeature(FeatureUnlockType.Fishing);
        return player.Get<FishingState>();
    }

    public EncyclopediaEntry EntryOf(Id<FishableType> fish) =>
        Encyclopedia.TryGetValue(fish, out var entry) ? entry : Encyclopedia[fish] = new();
}

/// <summary>A shadow in the water. Which fish it is, is drawn when it is caught.</summary>
sealed record FishingSlot(
    int Id, Id<FishingSpawnPointType> SpawnPoint, Id<FishableContainerType> Container, int EndTime)
{
    public FishingSlotParam ToParam() =>
        new() { Id = Id, SpawnPointId = SpawnPoint.Value, FishableContainerId = Container.Value, EndTime = EndTime };
}

/// <param name="Weight">Grams.</param>
sealed record StoredFish(Id<FishableType> Fish, int Weight)
{
    public FishingStorageParam ToParam(int place) => new() { Id = place, FishableId = Fish.Value, Weight = Weight };
}

sealed class FishMission
{
    public Id<FishingMissionBoatType> Boat { get; init; }
    public int Slot { get; init; }
    public Id<FishingMissionType> Mission { get; set; }
    public int Progress { get; set; }

    /// <summary>The slot cools down until then.</summary>
    public int StartTime { get; set; }
}
