namespace Kestrel.Tidewood.Engine.Entities.Sync;

/// <summary>The receivers of an entity that has ended end with it or go free.</summary>
[RunsIn(SystemGroup.Sync)]
public sealed class DestructionDataSyncSystem : GameSystem
{
    Query DeadSources => World.With<DataSyncReceivers>().Without<Alive>();

    protected override void OnCreated() => Require(DeadSources);

    /// <summary>Again and again, because a receiver that ends may be a source itself.</summary>
    protected override void Update(float delta)
    {
        while (DeadSources.First is { } source) Settle(source);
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
