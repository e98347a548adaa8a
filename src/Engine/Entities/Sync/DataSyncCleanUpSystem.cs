namespace Kestrel.Tidewood.Engine.Entities.Sync;

/// <summary>Settles the links of entities that have ended: their receivers end with them or go free.</summary>
[RunsIn(SystemGroup.Sync)]
public sealed class DataSyncCleanUpSystem : GameSystem
{
    Query DeadSources => World.With<DataSyncReceivers>().Without<Alive>();

    protected override void OnCreated() =>
        Require(World.With<DataSyncReceivers>().Or<DataSyncSource>().Without<Alive>());

    /// <summary>Again and again, because a receiver that ends may be a source itself.</summary>
    protected override void Update(float delta)
    {
        while (DeadSources.First is { } source) Settle(source);
        foreach (var receiver in World.With<DataSyncSource>().Without<Alive>()) receiver.RemoveDataSync();
    }

    static void Settle(Entity source)
    {
        foreach (var (receiver, options) in source.Get<DataSyncReceivers>().ToArray())
        {
            receiver.RemoveDataSync();
            if (options.HasFlag(DataSyncOptions.Destruction)) receiver.Destroy();
        }
        source.Remove<DataSyncReceivers>();
    }
}
