namespace Kestrel.Tidewood.Engine.Entities.Sync;

/// <summary>Destroys or unlinks the receivers of a destroyed entity.</summary>
[RunsIn(SystemGroup.Sync)]
public sealed class DestructionDataSyncSystem : GameSystem
{
    Query DeadSources => World.With<DataSyncReceivers>().Without<Alive>();

    protected override void OnCreated() => Require(DeadSources);

    /// <summary>Repeated, because a destroyed receiver may be a source itself.</summary>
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
