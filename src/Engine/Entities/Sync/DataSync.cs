namespace Kestrel.Tidewood.Engine.Entities.Sync;

public readonly record struct DataSyncReceiver(Entity ReceiverEntity, DataSyncOptions SyncOptions);

/// <summary>On a source: its receivers, in order of linking.</summary>
public sealed class DataSyncReceivers : List<DataSyncReceiver>, ICleanUp;

/// <summary>On a receiver: the one entity that it follows.</summary>
public readonly record struct DataSyncSource(Entity SourceEntity, DataSyncOptions ReceivedSyncs) : ICleanUp;

public static class DataSync
{
    extension(Entity entity)
    {
        /// <summary>
        /// Links the receiver to this source, replacing an earlier link. It must already have the components to be
        /// synced. Its world values become those of the source combined with its own local ones.
        /// </summary>
        public void AddDataSync(Entity receiver, DataSyncOptions options)
        {
            if (!entity.Exists || !receiver.Exists) return;
            receiver.RemoveDataSync();
            if (!entity.Has<DataSyncReceivers>()) entity.Set(new DataSyncReceivers());
            entity.Write<DataSyncReceivers>().Add(new(receiver, options));
            receiver.Set(new DataSyncSource(entity, options));
        }

        /// <summary>Unlinks the receiver and leaves it where it is. It is no longer hidden with its source.</summary>
        public void RemoveDataSync()
        {
            if (!entity.TryGet<DataSyncSource>(out var link)) return;
            if (link.SourceEntity.Has<DataSyncReceivers>())
                link.SourceEntity.Write<DataSyncReceivers>().RemoveAll(receiver => receiver.ReceiverEntity == entity);
            entity.Remove<DataSyncSource>();
            if (entity.Has<DisabledByType>()) entity.Show(DisabledType.DataSyncSourceDisabled);
        }
    }
}
