using Kestrel.Tidewood.Engine.Assets;
using Kestrel.Tidewood.Engine.Core;

namespace Kestrel.Tidewood.Engine.Audio;

/// <summary>Loads sounds when they are first wanted and forgets those that nobody needs.</summary>
sealed class SoundCache(SoundLibrary library, IAssets assets, GameLoop loop)
{
    sealed class Entry(Task<LoadedSound?> loading)
    {
        public Task<LoadedSound?> Loading => loading;
        public double LastUse;
        public int Pins;
    }

    readonly Dictionary<string, Entry> entries = [];

    public int Count => entries.Count;

    /// <summary>Done at once if the sound is there. No sound if it can't be loaded.</summary>
    public Task<LoadedSound?> LoadAsync(string key)
    {
        var entry = Find(key);
        entry.LastUse = loop.Now;
        return entry.Loading;
    }

    public IDisposable Pin(string key)
    {
        var entry = Find(key);
        entry.Pins++;
        return new Finally(() => entry.Pins--);
    }

    public void Forget(double unusedSeconds, Func<LoadedSound, bool> isNeeded)
    {
        foreach (var (key, entry) in entries.ToArray())
            if (entry.Pins == 0 && entry.LastUse < loop.Now - unusedSeconds
                && entry.Loading is { IsCompletedSuccessfully: true, Result: var sound }
                && (sound is null || !isNeeded(sound)))
                entries.Remove(key);
    }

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
            Log.Warning<SoundCache>($"The sound {key} can't be played: {exception.Message}");
            return null;
        }
    }
}
