using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Production;
using Kestrel.Tidewood.Game.World;

namespace Kestrel.Tidewood.Game.Quests.Scenery;

/// <summary>Hides the buildings of groups that come after some quests, or go with others.</summary>
public sealed class DisableBuildingAccordingToQuestStatusSystem : GameSystem
{
    bool needsUpdate = true;

    Query Buildings => World.With<Building>().With<DisabledByType>();

    /// <summary>All buildings are looked at in the next frame, not only new ones.</summary>
    public void TriggerUpdate() => needsUpdate = true;

    protected override void OnCreated()
    {
        Require(Buildings);
        Stage.Events.AddListener<FinishedQuestUpdatedEvent>(_ => TriggerUpdate());
    }

    protected override void Update(float delta)
    {
        foreach (var building in needsUpdate ? Buildings.GetEnumerator() : Buildings.Changed<Building>())
        {
            var isBlocked = IsBlocked(building.Get<Building>().Type.BuildingGroupId);
            if (isBlocked != building.Get<DisabledByType>().Value.HasFlag(HideReasons.QuestStatus))
                building.Hide(HideReasons.QuestStatus, isBlocked);
        }
        needsUpdate = false;
    }

    bool IsBlocked(Id<BuildingGroupType> id) =>
        Get<IBalancingDataService>().Current.BuildingGroups.Find(id) is not { } group
        || group.IsBuildingGroupBlockedByQuest(Get<IQuestService>());
}
