/*
 * Ties the life of one object to the weight of each clip. Show spawns when a clip begins to weigh
 * something and despawns once it weighs nothing; Stop despawns whatever is left. Both work on the
 * spawns array, which is addressed by the same index as Clips.
 */
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Pooling;
using Kestrel.Tidewood.Engine.Scene;

namespace Kestrel.Tidewood.Engine.Motion.Tracks;

/// <param name="Template">Empty spawns nothing.</param>
public sealed record TimelineObjectSpawningClip(float Start, float End, string Template, bool ShouldUsePooling = true)
    : Clip(Start, End);

/// <summary>Each clip puts an instance of its template below the parent for as long as it plays.</summary>
public sealed class TimelineObjectSpawningTrack(SceneObject parent, params TimelineObjectSpawningClip[] clips)
    : ClipTrack<TimelineObjectSpawningClip>(clips)
{
    /// <summary>
    /// IsPlaying is kept apart from Instance, so that a clip whose spawn gave null isn't tried
    /// again on each Show.
    /// </summary>
    readonly (bool IsPlaying, SceneObject? Instance)[] spawns = new (bool, SceneObject?)[clips.Length];

    IPoolingService Pools => parent.Stage.Tools.Get<IPoolingService>();

    internal override void Show(float time)
    {
        for (var i = 0; i < Clips.Length; i++)
        {
            if (WeightOf(Clips[i], time) == 0) DeSpawn(i);
            else if (!spawns[i].IsPlaying) spawns[i] = (true, Spawn(Clips[i]));
        }
    }

    internal override void Stop()
    {
        for (var i = 0; i < Clips.Length; i++) DeSpawn(i);
    }

    SceneObject? Spawn(TimelineObjectSpawningClip clip)
    {
        if (clip.Template == "") return null;
        try
        {
            return clip.ShouldUsePooling
                ? Pools.GetOrCreateObject(clip.Template, parent)
                : parent.Stage.Tools.Get<Templates>().Instantiate<SceneObject>(clip.Template, parent);
        }
        catch (Exception exception)
        {
            // A failed spawn ends like an empty template, so the other clips go on.
            Log.Exception(GetType(), exception);
            return null;
        }
    }

    void DeSpawn(int index)
    {
        var instance = spawns[index].Instance;
        // Cleared before the instance is given back, so that a second call finds nothing to return
        // or destroy.
        spawns[index] = default;
        if (instance is not { Exists: true }) return;
        if (Clips[index].ShouldUsePooling) Pools.ReturnToPool(Clips[index].Template, instance);
        else instance.Destroy();
    }
}
