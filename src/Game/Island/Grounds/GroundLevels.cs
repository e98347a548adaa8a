using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Island.Grounds;

public sealed record BuildingGroundLevelUpEvent(BuildingGround Ground) : IGameEvent;

/// <summary>Lets a ground reach its next level as soon as the player has what that asks for.</summary>
sealed class GroundLevels : GameService
{
    bool isBusy;

    protected override void Initialize()
    {
        Events.AddListener<InventoryChangedEvent>(_ => Check());
        Get<INetworkService>().IsConnected.Watch(_ => Check());
    }

    void Check()
    {
        if (isBusy || !Get<INetworkService>().IsConnected.Current || Ready() is null) return;
        Guard.InBackground(LevelUpAsync);
    }

    async Task LevelUpAsync()
    {
        isBusy = true;
        try
        {
            while (Ready() is { } ground)
            {
                await Get<INetworkService>().Send(new BuildingGroundLevelUpRequest { BuildingGroundId = ground.Value });
                Events.SendEvent(new BuildingGroundLevelUpEvent(Get<IBuildingGroundService>()[ground].Current));
            }
        }
        finally
        {
            isBusy = false;
        }
    }

    Id<BuildingGroundType>? Ready() => (
        from ground in Get<IBuildingGroundService>().Owned
        from levels in Design.IslandLevels
        where levels.BuildingGroundId == ground.Type.Id
        from next in levels.Levels
        where next.Level == ground.Level + 1 && next.Requirements.AreMet(Get<IPlayerFacts>())
        select (Id<BuildingGroundType>?)ground.Type.Id).FirstOrDefault();
}
