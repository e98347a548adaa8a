using System.Numerics;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Views;
using Kestrel.Tidewood.Game.Island.Locks;
using Kestrel.Tidewood.Game.Island.Slots;
using Kestrel.Tidewood.Game.Island.Taps;

namespace Kestrel.Tidewood.Game.Events.MysteryIsland;

/// <summary>On the fog that stands in for the island between its events.</summary>
public readonly record struct MysteryIslandUnavailableTag;

public readonly record struct EventIslandTag;

/// <summary>On the fog, if the island's next event is known.</summary>
public readonly record struct MysteryIslandTimer(int StartTimeStamp);

/// <summary>On the event island, from its view.</summary>
public readonly record struct MysteryIslandUnlockHandler(IslandUnlockHandler IslandUnlockHandler);

/// <summary>Keeps exactly one of the two on the island's slot: the fog or the event island.</summary>
sealed class MysteryIslandEntities(Engine.Entities.World world, DesignData design)
{
    public const string FogView = "island/fog";

    public static string ViewOf(BuildingGroundType ground) => $"island/{ground.Name}";

    public void CreateUnavailableIslandEntity(int? startTime)
    {
        var fog = Find<MysteryIslandUnavailableTag>();
        if (!fog.Exists) fog = Create(FogView).Set<MysteryIslandUnavailableTag>();
        if (startTime is { } start) fog.Set(new MysteryIslandTimer(start));
    }

    public void CreateEventIsland(MysteryIslandDefinition island)
    {
        Destroy<MysteryIslandUnavailableTag>();
        if (!Find<EventIslandTag>().Exists) Create(ViewOf(island.BuildingGround)).Set<EventIslandTag>();
    }

    public void DestroyEventIsland() => Destroy<EventIslandTag>();

    Entity Find<TTag>() where TTag : struct => world.Everything.With<TTag>().FirstOrDefault();

    void Destroy<TTag>() where TTag : struct
    {
        if (Find<TTag>() is { Exists: true } entity) entity.Destroy();
    }

    /// <summary>Taps go to the island's lock, never to these.</summary>
    Entity Create(string view) => world.Create()
        .Set(new ViewAssetReference(view))
        .Set(new UsedWorldSlotId(WorldSlotType.MysteryIsland.Value))
        .Set(new WorldPosition(design.WorldSlots[WorldSlotType.MysteryIsland].Position.ToVector3()))
        .Set(new WorldRotation(Quaternion.Identity)).Set(new WorldScale(Vector3.One))
        .Set<DisabledByType>().Set<IgnoreInteractionTag>();
}
