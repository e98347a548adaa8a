using System.Numerics;
using Google.Protobuf;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Checks;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Island.Grounds;

sealed class BuildingGroundService : GameService, IBuildingGroundService, IGroundFacts
{
    readonly Dictionary<Id<BuildingGroundType>, Value<BuildingGround>> grounds = [];

    public IValue<BuildingGround> this[Id<BuildingGroundType> ground] => Find(ground);

    public IEnumerable<BuildingGround> Owned =>
        grounds.Values.Select(ground => ground.Current).Where(ground => ground.IsOwned);

    public int? GroundLevel(Id<BuildingGroundType> ground) =>
        this[ground].Current is { IsOwned: true } owned ? owned.Level : null;

    public int? RecommendedExpansion(Id<BuildingGroundType> ground) => ExpansionRecommendationFinder.Next(this[ground].Current);

    public async Task<bool> UnlockExpansionAsync(Id<BuildingGroundType> ground, int expansion)
    {
        List<ItemAmount> missing = [];
        var costs = Get<IRequirementService>().PlayerInventory
            .InventoryItemsAvailableRequirementCheck(this[ground].Current.NextExpansion?.Cost ?? []);
        if (!await costs.WithMissingItems(missing).IsMetAsync()) return false;
        var request = new UnlockExpansionRequest
        {
            BuildingGroundId = ground.Value, ClientId = expansion, MissingItem = { missing.ToItemParams() },
        };
        return await Get<IslandRequests>().AskAsync(request, MiddleOf(ground, expansion)) is not null;
    }

    public async Task<bool> PlaceExpansionAsync(Id<BuildingGroundType> ground, int expansion)
    {
        var request = new PlaceExpansionRequest { BuildingGroundId = ground.Value, ClientId = expansion };
        return await Get<IslandRequests>().AskAsync(request, MiddleOf(ground, expansion)) is not null;
    }

    /// <summary>Takes over all that the player has: grounds that aren't listed are locked.</summary>
    public async Task ReplaceAsync(IReadOnlyList<BuildingGroundParam> all)
    {
        foreach (var (ground, value) in grounds)
            if (all.All(record => record.BalancingId != ground.Value)) value.Current = Locked(ground);
        foreach (var record in all) TakeOver(record);
        foreach (var record in all) await PlaceExpansionsAsync(record);
    }

    /// <summary>Takes the grounds out of any answer: they are in the field "buildingGround".</summary>
    public void Take(IMessage answer)
    {
        if (answer is PlayerGameStateResponse or OtherPlayerGameStateResponse) return; // They have their own steps.
        foreach (var record in answer.Field<BuildingGroundParam>("buildingGround")) TakeOver(record);
    }

    public void TakeOver(BuildingGroundParam record)
    {
        if (!Design.BuildingGrounds.TryGet(new(record.BalancingId), out var type))
        {
            Log.Error<BuildingGroundService>($"Tried to set unknown ground with id = {record.BalancingId}");
            return;
        }
        var unlocked = record.Expansion.Where(IsPlaced).Select(expansion => expansion.ClientId).ToHashSet();
        Find(type.Id).Current = new(type, record.Level, unlocked);
        Events.SendEvent(new BuildingGroundDataUpdatedEvent(this[type.Id].Current));
    }

    /// <summary>Expansions that the player was given have no place yet.</summary>
    async Task PlaceExpansionsAsync(BuildingGroundParam record)
    {
        foreach (var given in record.Expansion.Where(expansion => !IsPlaced(expansion)))
        {
            var ground = this[new(record.BalancingId)].Current;
            if (ground.PlaceForGift is { } place)
                await Get<INetworkService>().Send(new MoveExpansionRequest
                {
                    BuildingGroundId = record.BalancingId, ExpansionId = given.ExpansionId, ClientId = place,
                });
            else
                Log.Error<BuildingGroundService>($"{ground.Type.Name} has no place for expansion {given.ExpansionId}.");
        }
    }

    static bool IsPlaced(ExpansionParam expansion) => expansion.ClientId is not (0 or int.MaxValue);

    Vector3 MiddleOf(Id<BuildingGroundType> id, int expansion)
    {
        var ground = this[id].Current;
        return ground.MiddleOf(ground[expansion]);
    }

    Value<BuildingGround> Find(Id<BuildingGroundType> ground)
    {
        if (!grounds.TryGetValue(ground, out var value)) grounds[ground] = value = new(Locked(ground));
        return value;
    }

    BuildingGround Locked(Id<BuildingGroundType> ground) => new(Design.BuildingGrounds[ground], 0, new HashSet<int>());
}
