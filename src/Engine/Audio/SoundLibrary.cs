namespace Kestrel.Tidewood.Engine.Audio;

/// <summary>
/// How each sound of the game plays. One that isn't registered plays the file of its name, from the beginning each
/// time.
/// </summary>
public sealed class SoundLibrary
{
    readonly Dictionary<string, AudioAsset> assets = [];

    public void Add(string key, AudioAsset asset) => assets.Add(key, asset);

    public AudioAsset Find(string key) => assets.GetValueOrDefault(key)
        ?? new() { Clips = [key], WhenMultipleInstances = MultipleInstancesPolicy.OverrideExisting };
}
