using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Game.Island.Slots;
using Kestrel.Tidewood.Game.World.OffScreen;

namespace Kestrel.Tidewood.Game.Island.Overview;

/// <summary>Over an island, no badge points to a resident of another one.</summary>
sealed class ResidentBadgeSystem : GameSystem
{
    Query Residents => World.With<OffScreenIndicator>().With<UsedWorldSlotId>().With<WorldPosition>();

    protected override void OnCreated() => Require(Residents);

    protected override void Update(float delta)
    {
        var map = Get<MapLand>();
        foreach (var resident in Residents)
            resident.Get<OffScreenIndicator>().EnableHolder(
                map.IsInView(resident.Get<WorldPosition>().Value), DisableReason.OtherIsland);
    }
}
