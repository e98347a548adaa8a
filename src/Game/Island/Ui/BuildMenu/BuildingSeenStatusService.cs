/*
 * Keeps the ids of the buildings the player has seen and answers from them, the requirements and
 * the running events what is new. RetrieveSeenBuildingsFromServerStorage has to fill the set
 * first; until then nothing is new and nothing can be marked. Marking, clearing and the removal at
 * a level up write the whole set back as JSON under one key. Each of them ends in
 * BuildingSeenStatusUpdatedEvent, on which the badges count again.
 */
using System.Text.Json;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Events;
using Kestrel.Tidewood.Game.Island.Grounds;
using Kestrel.Tidewood.Game.Network.KeyValues;
using Kestrel.Tidewood.Game.Progression.Levels;

namespace Kestrel.Tidewood.Game.Island.Ui.BuildMenu;

sealed class BuildingSeenStatusService : GameService, IBuildingSeenStatusService
{
    sealed record BuildingSeenSaveData(IReadOnlyList<int>? SeenBuildingIds);

    /// <summary>Null until the stored set is loaded: nothing is new before that.</summary>
    HashSet<int>? seen;

    public int GetAmountOfUnseenBuildingsOnIsland(Id<BuildingGroundType> island) =>
        GetAmountOfUnseenBuildings(ConstructionTabData.Of(Design, island).SelectMany(tab => tab.Buildings));

    public int GetAmountOfUnseenBuildings(IEnumerable<BuildingType> buildings) =>
        buildings.Count(ShouldBuildingBeMarkedAsUnseen);

    public bool ShouldBuildingBeMarkedAsUnseen(BuildingType building)
    {
        if (seen is null || seen.Contains(building.Id.Value)) return false;
        if (building.BuildingSeenStatusType == BuildingSeenStatusType.None)
        {
            // This query can write: the id is added before the update event goes out, so a
            // listener that asks again gets false above and the chain ends.
            TryMarkBuildingIdAsSeen(building.Id);
            return false;
        }
        return Get<BuildingEntries>().IsRequiredEventActive(building)
            && building.ConstructionStates.Requirements.AreMet(Get<IPlayerFacts>());
    }

    public bool TryMarkBuildingIdAsSeen(Id<BuildingType> building)
    {
        var isListed = Design.Buildings.Find(building) is { BuildingLevel: 1, IsGuildBuilding: false, IsPrize: false };
        // Add gives false for an id already in the set, and the whole expression is null before
        // loading; both count as not marked.
        if (!isListed || seen?.Add(building.Value) != true) return false;
        SaveSeenBuildingsOnRemoteStorage(seen);
        return true;
    }

    public bool IsBadgeViewBased(BuildingType building) => building.BuildingSeenStatusType
        is BuildingSeenStatusType.DisappearOnView
        or BuildingSeenStatusType.DisappearOnViewReappearOnBuildingLimitChange;

    public void RetrieveSeenBuildingsFromServerStorage()
    {
        var text = Get<IRemoteKeyValueStorageService>().Get(RemoteKeys.BuildingIdsSeenKey);
        // Text that parses to null or has no list also gives an empty set, which counts as loaded,
        // unlike null.
        seen = text == "" ? [] : [.. JsonSerializer.Deserialize<BuildingSeenSaveData>(text)?.SeenBuildingIds ?? []];
        Announce();
    }

    public void ClearSeenBuildingIds() => SaveSeenBuildingsOnRemoteStorage(seen = []);

    protected override void Initialize()
    {
        Events.AddListener<PlayerLevelUpEvent>(_ => UpdateSeenBuildingIds(Get<IPlayerFacts>().Level));
        Events.AddListener<BuildingGroundLevelUpEvent>(_ => Announce());
        Events.AddListener<EventStartedEvent>(_ => Announce());
        Events.AddListener<EventEndedEvent>(_ => Announce());
    }

    void UpdateSeenBuildingIds(int newLevel)
    {
        // Saving announces by itself, so one event goes out either way. It is needed even if no id
        // is removed, as the new level may meet further requirements.
        if (seen?.RemoveWhere(id => Reappears(Design.Buildings.Find(new(id)), newLevel)) > 0)
            SaveSeenBuildingsOnRemoteStorage(seen);
        else Announce();
    }

    /// <summary>
    /// Only a step at exactly the new level counts: with steps at 5 and 10, reaching 10 brings the
    /// badge back and reaching 9 doesn't. An id that the design no longer knows gives null, fails
    /// the pattern and stays in the set.
    /// </summary>
    bool Reappears(BuildingType? building, int level) =>
        building?.BuildingSeenStatusType
            is BuildingSeenStatusType.DisappearOnViewReappearOnBuildingLimitChange
            or BuildingSeenStatusType.DisappearOnConstructionReappearOnBuildingLimitChange
        && Design.BuildingGroups[building.BuildingGroupId].MaxAmount
            .Any(step => step.PlayerLevel == level && step.Amount >= 0);

    void SaveSeenBuildingsOnRemoteStorage(HashSet<int> ids)
    {
        var text = JsonSerializer.Serialize(new BuildingSeenSaveData([.. ids]));
        Get<IRemoteKeyValueStorageService>().Set(RemoteKeys.BuildingIdsSeenKey, text);
        Announce();
    }

    void Announce() => Events.SendEvent(new BuildingSeenStatusUpdatedEvent());
}
