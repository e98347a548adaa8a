/*
 * Keeps the player's fishing records joined with the design data, one entry per fish, and answers
 * questions about them. SetEncyclopediaData rebuilds all entries from the game state, while
 * UpdateEncyclopediaParam replaces a single one; both announce the change with an event. The
 * TryGet methods decode the bit fields of a record and go through RecordOf, except for the plain
 * entry lookup and the shadow, which need no discovery.
 */
using System.Diagnostics.CodeAnalysis;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Fishing;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Fishing.Encyclopedia;

sealed class FishingEncyclopediaService : GameService, IFishingEncyclopediaService
{
    /// <summary>
    /// Ordered, because the book lists the fish in the order in which they were added.
    /// </summary>
    readonly OrderedDictionary<Id<FishableType>, EncyclopediaFishData> entries = [];

    public bool IsEncyclopediaAvailable => entries.Count > 0;

    public IEnumerable<EncyclopediaFishData> GetAllFishEncyclopediaData() => entries.Values;

    public bool TryGetFishEncyclopediaData(
        Id<FishableType> fish, [NotNullWhen(true)] out EncyclopediaFishData? entry) =>
        entries.TryGetValue(fish, out entry);

    public async Task FlagFishEncyclopediaEntryAsSeenAsync(Id<FishableType> fish)
    {
        if (entries.GetValueOrDefault(fish) is not { IsNew: true }) return;
        var answer = await Get<INetworkService>().SendNetworkMessageAsync(
            new FlagFishEncyclopediaEntryAsSeenRequest { FishableId = fish.Value });
        // The local entry changes only with the server's answer, and the event sent from there
        // refreshes the badges.
        UpdateEncyclopediaParam(answer.Encyclopedia);
    }

    public void SetEncyclopediaData(IReadOnlyCollection<FishEncyclopediaParam> records)
    {
        entries.Clear();
        // Without records the book stays empty and unavailable. A single record is enough to add
        // all fish that have info, the undiscovered ones with null. If a fish has several records,
        // the last one counts.
        if (records.Count > 0)
            foreach (var fish in Design.Fishables)
                if (EncyclopediaInfo.Of(Design, fish) is { } info)
                    entries[fish.Id] = new(info, records.LastOrDefault(record => record.FishableId == fish.Id.Value));
        Events.SendEvent(new FishingEncyclopediaUpdatedEvent());
    }

    public void UpdateEncyclopediaParam(FishEncyclopediaParam? record)
    {
        if (record is null || Design.Fishables.Find(new(record.FishableId)) is not { } fish) return;
        // The first discovery makes the whole book from this one record. That path sends its own
        // event, so none is sent here.
        if (!IsEncyclopediaAvailable) SetEncyclopediaData([record]);
        else if (entries.TryGetValue(fish.Id, out var entry))
        {
            // Assigning to an existing key keeps its position, so the order of the book does not
            // change.
            entries[fish.Id] = entry with { EncyclopediaParam = record };
            Events.SendEvent(new FishingEncyclopediaUpdatedEvent());
        }
    }

    public bool TryGetFishUnlockedRarities(Id<FishableType> fish, out IReadOnlySet<int> rarities)
    {
        var bits = RecordOf(fish)?.RarityBits ?? 0;
        // Rarity 0 is left out even if its bit is set: with an amount of 5, only 1 to 4 can be
        // reported.
        rarities = Enumerable.Range(0, Get<IFishingService>().FishableRarityConfig.RaritiesAmount)
            .Where(rarity => rarity > 0 && (bits & FishBits.Rarity(rarity)) != 0).ToHashSet();
        return RecordOf(fish) is not null;
    }

    public bool TryGetFishSpawnpointsIds(Id<FishableType> fish, out IReadOnlySet<int> spawnPoints)
    {
        var record = RecordOf(fish);
        // The lookup in entries cannot miss here, since a record is only found through its entry.
        // Points that the fish's info does not accept are dropped.
        spawnPoints = record is null ? [] : FishBits.SpawnPoints(record.SpawnPointsBits1, record.SpawnPointsBits2)
            .Where(entries[fish].Info.IsSpawnPointValid).ToHashSet();
        return record is not null;
    }

    public bool TryGetLureIds(Id<FishableType> fish, out IReadOnlyList<Id<FishingLureType>?> lures)
    {
        // Keeps the order and length of TopLures, so a lure has the same place before and after
        // its discovery.
        lures = RecordOf(fish) is not { } record ? [] :
        [
            .. from lure in entries[fish].Info.TopLures
               select (record.LureBits & FishBits.Lure(lure.Value)) != 0 ? lure : (Id<FishingLureType>?)null,
        ];
        // Also false for a discovered fish that has no top lures.
        return lures.Count > 0;
    }

    /// <summary>
    /// If three locations are needed, two found ones are too few and the third unlocks the hint. An
    /// undiscovered fish fails before its entry is read.
    /// </summary>
    public bool IsSecretHintUnlocked(Id<FishableType> fish) =>
        TryGetFishSpawnpointsIds(fish, out var found) && found.Count >= entries[fish].Fish.MinLocationsForHintUnlock;

    public bool TryGetFishShadowReference(Id<FishableType> fish, [NotNullWhen(true)] out string? view) =>
        (view = Design.FishableContainers.FirstOrDefault(container => container.Holds(fish))?.View) is not null;

    FishEncyclopediaParam? RecordOf(Id<FishableType> fish) => entries.GetValueOrDefault(fish)?.EncyclopediaParam;
}
