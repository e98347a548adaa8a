/*
 * Finds entities that still carry a DataSyncSource but are no longer Alive, and has RemoveDataSync
 * take them off their source's list and drop the link.
 */
namespace Kestrel.Tidewood.Engine.Entities.Sync;

/// <summary>Unlinks receivers that have ended from their sources.</summary>
[RunsIn(SystemGroup.Sync)]
[RunsAfter<DestructionDataSyncSystem>]
public sealed class DataSyncCleanUpSystem : GameSystem
{
    Query DeadReceivers => World.With<DataSyncSource>().Without<Alive>();

    protected override void OnCreated() => Require(DeadReceivers);

    protected override void Update(float delta)
    {
        foreach (var receiver in DeadReceivers) receiver.RemoveDataSync();
    }
}
