/*
 * Keeps a record per kind of fish and sends it to the client, both with the game state and after a
 * change. The entries sit in the player's FishingState under the fish's id. Catching, selling and
 * completing missions update them from the other fishing features, while this one only marks them
 * as seen. Sets of rarities, lures and spawn points are packed into bit words on the way out.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Fishing;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;

namespace Kestrel.Tidewood.Server.Fishing;

/// <summary>What the player has found out about each kind of fish.</summary>
sealed class EncyclopediaFeature : Feature
{
    public static IEnumerable<FishEncyclopediaParam> Params(Player player) =>
        player.Get<FishingState>().Encyclopedia.Select(entry => entry.Value.ToParam(entry.Key));

    public override void AddToGameState(Player player, PlayerGameStateResponse state) =>
        state.FishingEncyclopedia.Add(Params(player));

    [Command(CommandCode.FlagFishEncyclopediaEntryAsSeen)]
    FlagFishEncyclopediaEntryAsSeenResponse MarkSeen(Player player, FlagFishEncyclopediaEntryAsSeenRequest request)
    {
        var fish = new Id<FishableType>(request.FishableId);
        // Only a fish that already has an entry can be marked; this creates none.
        var entry = FishingState.Require(player).Encyclopedia.GetValueOrDefault(fish)
            ?? throw new Refused(StatusCode.InvalidFishableId);
        entry.HasBeenSeen = true;
        return new() { Encyclopedia = entry.ToParam(fish) };
    }
}

sealed class EncyclopediaEntry
{
    /// <summary>
    /// 0 until the first catch.
    /// </summary>
    public int MinWeight { get; set; }
    public int MaxWeight { get; set; }
    public int Caught { get; set; }
    public int Released { get; set; }
    public int MissionsCompleted { get; set; }
    public long SilverEarned { get; set; }
    public bool HasBeenSeen { get; set; }
    public HashSet<int> Rarities { get; init; } = [];
    public HashSet<Id<FishingLureType>> Lures { get; init; } = [];
    public HashSet<Id<FishingSpawnPointType>> SpawnPoints { get; init; } = [];

    public void AddCatch(FishableType fish, int weight, Id<FishingLureType>? lure, Id<FishingSpawnPointType>? point)
    {
        // The first catch must set the minimum outright, since the smaller of 0 and any real
        // weight would stay 0. This reads Caught before it is raised below.
        MinWeight = Caught == 0 ? weight : Math.Min(MinWeight, weight);
        MaxWeight = Math.Max(MaxWeight, weight);
        Caught++;
        Rarities.Add(fish.GetRarityByWeight(weight));
        // A catch without a chosen lure leaves the set as it is.
        if (lure is { } used) Lures.Add(used);
        if (point is { } place) SpawnPoints.Add(place);
    }

    public FishEncyclopediaParam ToParam(Id<FishableType> fish) => new()
    {
        FishableId = fish.Value,
        MinWeight = MinWeight,
        MaxWeight = MaxWeight,
        AmountCaught = Caught,
        AmountReleased = Released,
        AmountMissionsCompleted = MissionsCompleted,
        TotalFishSilverEarned = SilverEarned,
        HasBeenSeen = HasBeenSeen,
        RarityBits = (int)Word(Rarities, FishBits.Rarity),
        LureBits = (int)Word(Lures, lure => FishBits.Lure(lure.Value)),
        SpawnPointsBits1 = Word(SpawnPoints, point => FishBits.SpawnPoint(point.Value).First),
        SpawnPointsBits2 = Word(SpawnPoints, point => FishBits.SpawnPoint(point.Value).Second),
    };

    /// <summary>
    /// Joins the bits with OR, so binary 001 and 100 become 101, and an empty set gives 0.
    /// </summary>
    static long Word<T>(IEnumerable<T> found, Func<T, long> bit) => found.Aggregate(0L, (word, one) => word | bit(one));
}
