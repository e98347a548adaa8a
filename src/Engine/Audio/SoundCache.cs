/*
 * Keeps one entry per key with its loading task, its last use and the ids that preserve it.
 * LoadAsync and Preserve both go through Find, so requests during loading share one task. Forget
 * drops old entries that nobody preserves. Nothing here locks, so calls must not overlap on
 * different threads.
 */
using Kestrel.Tidewood.Engine.Assets;
using Kestrel.Tidewood.Engine.Core;

namespace Kestrel.Tidewood.Engine.Audio;

/// <summary>Loads sounds on first use and unloads unused ones.</summary>
sealed class SoundCache(SoundLibrary library, IAssets assets, GameLoop loop)
{
    sealed class Entry(Task<LoadedSound?> loading)
    {
        public Task<LoadedSound?> Loading { get; set; } = loading;
        public double LastUse;
        public readonly HashSet<long> PreservationIds = [];
    }

    readonly Dictionary<string, Entry> entries = [];
    long lastPreservationId;

    public int Count => entries.Count;

    /// <summary>Done at once if the sound is there. Null if it can't be loaded; the next call tries again.</summary>
    public Task<LoadedSound?> LoadAsync(string key)
    {
        // Replaces only the task, so that the entry's preservation ids survive a failed load.
        if (entries.TryGetValue(key, out var known) && known.Loading is { IsCompletedSuccessfully: true, Result: null })
            known.Loading = ReadAsync(key);
        var entry = Find(key);
        entry.LastUse = loop.Now;
        return entry.Loading;
    }

    public long Preserve(string key)
    {
        // Find also starts loading if the key is new.
        Find(key).PreservationIds.Add(++lastPreservationId);
        return lastPreservationId;
    }

    /// <summary>
    /// An unknown key or id is ignored. The entry itself stays until Forget removes it.
    /// </summary>
    public void Release(string key, long preservationId) =>
        entries.GetValueOrDefault(key)?.PreservationIds.Remove(preservationId);

    public void Forget(double unusedSeconds, Func<LoadedSound, bool> isNeeded)
    {
        // An entry that is still loading stays. A failed one goes without asking isNeeded.
        foreach (var (key, entry) in entries.ToArray())
            if (entry.PreservationIds.Count == 0 && entry.LastUse < loop.Now - unusedSeconds
                && entry.Loading is { IsCompletedSuccessfully: true, Result: var sound }
                && (sound is null || !isNeeded(sound)))
                entries.Remove(key);
    }

    /// <summary>
    /// Without this time, a sound that was only preserved would look unused since time 0 once
    /// released.
    /// </summary>
    Entry Find(string key) =>
        entries.TryGetValue(key, out var known) ? known : entries[key] = new(ReadAsync(key)) { LastUse = loop.Now };

    async Task<LoadedSound?> ReadAsync(string key)
    {
        try
        {
            var asset = library.Find(key);
            var clips = Task.Run(() => asset.Clips.Select(clip => clip.Load(assets)).ToArray());
            return new(asset, await loop.Outside(clips));
        }
        catch (Exception exception)
        {
            Log.Exception<SoundCache>(new IOException($"The sound {key} can't be played.", exception));
            return null;
        }
    }
}
