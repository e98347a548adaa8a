using System.Numerics;
using Google.Protobuf;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Timers;
using Kestrel.Tidewood.Engine.Entities.Views;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Island.Buildings.Views;
using Kestrel.Tidewood.Game.Island.Grounds;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Island.Buildings;

/// <param name="State">None once the building is gone.</param>
public sealed record BuildingStateChangeEvent(Entity Building, BuildingState Previous, BuildingState State)
    : IGameEvent;

/// <summary>Buildings that the server lists together: a complete list ends those of its kind that it omits.</summary>
enum BuildingList { Island, Guild, Visited }

/// <summary>Keeps one entity for each building, in step with what the server tells.</summary>
sealed class BuildingRecords : GameService
{
    readonly Dictionary<(bool IsForeign, int Id), Entity> buildings = [];

    Engine.Entities.World World => Get<Engine.Entities.World>();

    /// <summary>One of the player's own.</summary>
    public Entity? Find(int buildingId) =>
        buildings.TryGetValue((false, buildingId), out var building) ? building : null;

    public void Replace(BuildingList list, IReadOnlyList<BuildingParam> all)
    {
        var ids = all.Select(record => record.BuildingId).ToHashSet();
        foreach (var (key, building) in buildings)
            if (building.Get<BuildingList>() == list && !ids.Contains(key.Id)) Remove(building);
        foreach (var record in all) TakeOver(record, list);
    }

    public void TakeOver(BuildingParam record, BuildingList? known = null)
    {
        if (!Design.Buildings.TryGet(new(record.BalancingId), out var type))
        {
            Log.Error<BuildingRecords>(
                $"Tried to set data for building with balancingId {record.BalancingId} which is not in balancing");
            return;
        }
        var list = known ?? (type.IsGuildBuilding ? BuildingList.Guild : BuildingList.Island);
        var key = (list == BuildingList.Visited, record.BuildingId);
        if (!buildings.TryGetValue(key, out var building)) buildings[key] = building = Create(list);
        var skin = new Id<SkinType>(record.Skin.FirstOrDefault());
        building.Set(new Building(record.BuildingId, type, new(record.BuildingGroundId), skin)).Set(record);
        if (!building.Has<MoveSelectionTag>()) Stand(building);
        Refresh(building);
    }

    /// <summary>Takes the buildings out of any answer: they are in the field "building".</summary>
    public void Take(IMessage answer)
    {
        if (answer is PlayerGameStateResponse or OtherPlayerGameStateResponse) return; // They have their own steps.
        foreach (var record in answer.Field<BuildingParam>("building")) TakeOver(record);
    }

    public void Remove(Entity building)
    {
        SetState(building, BuildingState.None);
        buildings.Remove((building.Has<OtherPlayerOwnedTag>(), building.Get<Building>().Id));
        building.Destroy();
    }

    /// <summary>Works out anew what the building does.</summary>
    public void Refresh(Entity building)
    {
        var (record, type) = (building.Get<BuildingParam>(), building.Get<Building>().Type);
        var recipe = record.Production is { } made ? Design.Levels.Recipe(type.Id, new(made.RecipeId)) : null;
        if (record.Production is not null && recipe is null)
            Log.Error<BuildingRecords>($"Could not find recipe balancing asset for id {record.Production.RecipeId}");
        var activity = BuildingActivity.Of(record, type, recipe, Get<ITimeService>().CurrentUtcTimestampDouble);

        building.Remove<TimerFinishedTag>();
        if (activity.Timer is { } timer) building.Set(timer).Set(new TimerRemainingTime(timer.DurationInSeconds));
        else building.Remove<TimerData>().Remove<TimerRemainingTime>();
        if (activity.Production is { } production) building.Set(production);
        else building.Remove<ProductionData>();
        SetState(building, activity.State);
    }

    void SetState(Entity building, BuildingState state)
    {
        building.TryGet<BuildingState>(out var before);
        if (state == before) return;
        building.Set(state);
        Events.SendEvent(new BuildingStateChangeEvent(building, before, state));
    }

    Entity Create(BuildingList list)
    {
        var building = World.Create().Set(list).Set(new DisabledByType())
            .Set(new ViewAssetReference(BuildingView.Template));
        return list == BuildingList.Visited ? building.Set<OtherPlayerOwnedTag>() : building;
    }

    /// <summary>Those beside the grid have a place made for them; the others are where their record says.</summary>
    void Stand(Entity building)
    {
        var type = building.Get<Building>().Type;
        var ground = Get<IBuildingGroundService>()[building.Get<Building>().Ground].Current;
        if (type.IsOutskirtBuilding) StandBeside(building, ground);
        else if (building.Get<BuildingParam>().Grid is { } grid) Get<BuildingSpace>().Put(building, grid.ToTransform());
        else if (Get<BuildingSpace>().FindRoom(ground, type) is { } room) SettleAt(building, room);
        else Log.Error<BuildingRecords>($"There is no room for building {building.Get<Building>().Id}.");
    }

    static void StandBeside(Entity building, BuildingGround ground)
    {
        var group = building.Get<Building>().Type.BuildingGroupId;
        if (ground.Layout.OutskirtBuildingSlots.FirstOrDefault(slot => slot.BuildingGroupId == group) is not { } slot)
        {
            Log.Error<BuildingRecords>($"{ground.Type.Name} has no place for buildings of group {group}.");
            return;
        }
        var turned = Quaternion.CreateFromAxisAngle(Vector3.UnitY, float.DegreesToRadians((float)slot.Rotation));
        building.Set(new WorldPosition(BuildingGround.ToVector(slot.Position))).Set(new WorldRotation(turned));
    }

    /// <summary>The server doesn't know yet where a building is that the player was given.</summary>
    void SettleAt(Entity building, GridTransform room)
    {
        Get<BuildingSpace>().Put(building, room);
        var request = new MoveBuildingRequest { BuildingId = building.Get<Building>().Id, Grid = room.ToParam() };
        if (!building.Has<OtherPlayerOwnedTag>()) Guard.InBackground(() => Get<INetworkService>().Send(request));
    }
}
