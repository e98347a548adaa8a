using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Grounds;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Island.Placing;

/// <summary>
/// Asks for a building from the unlimited storage to be put on a free place, without a preview. The entity that carries
/// it is destroyed when its turn comes.
/// </summary>
public readonly record struct PlaceRequest(Id<BuildingType> BalancingId);

/// <summary>Takes one request at a time, so that each finds the place of the one before it taken.</summary>
sealed class PlaceBuildingSystem : GameSystem
{
    bool isPlacing;

    protected override void OnCreated() => Require<PlaceRequest>();

    protected override void Update(float delta)
    {
        if (isPlacing || World.With<PlaceRequest>().First is not { } request) return;
        var id = request.Get<PlaceRequest>().BalancingId;
        request.Destroy();
        if (Get<IBalancingDataService>().Current.Buildings.Find(id) is { } type) PlaceInBackground(type);
        else Log.Warning<PlaceBuildingSystem>($"Tried to place a building with an unknown balancing id: {id.Value}");
    }

    void PlaceInBackground(BuildingType type) => Guard.InBackground(() => PlaceBuildingNetworkCallAsync(type));

    async Task PlaceBuildingNetworkCallAsync(BuildingType type)
    {
        isPlacing = true;
        try
        {
            var grounds = Get<IBuildingGroundService>();
            var ground = type.IslandTypeId is { } island ? grounds[island].Current : grounds.Owned.First();
            var place = Get<BuildingSpace>().GetFreePosition(ground, type) ?? default;
            await Get<INetworkService>().SendNetworkMessageAsync(new PlaceBuildingRequest
            {
                BalancingId = type.Id.Value, BuildingGroundId = ground.Type.Id.Value, Grid = place.ToParam(),
            });
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            Log.Warning<PlaceBuildingSystem>($"Could not place building from storage: {failure.Message}");
        }
        finally
        {
            isPlacing = false;
        }
    }
}
