namespace Kestrel.Tidewood.Engine.Audio;

/// <summary>Chooses by an amount: the first entry whose threshold isn't below it, otherwise the last.</summary>
/// <param name="entries">At least one, by ascending threshold.</param>
public abstract class AValueBasedAudioReferenceSelector((long Threshold, string Sound)[] entries)
{
    /// <summary>Whether a threshold lies between the two amounts.</summary>
    public bool IsAssetReferenceDifferentBetween(long oldValue, long newValue) => entries.Any(entry =>
        Math.Min(oldValue, newValue) <= entry.Threshold && entry.Threshold < Math.Max(oldValue, newValue));

    public bool TryGetAudioReference(long value, out string sound)
    {
        sound = entries[IndexOf(value)].Sound;
        return sound != "";
    }

    protected int IndexOf(long value) =>
        Array.FindIndex(entries, entry => entry.Threshold >= value) is var index and >= 0 ? index : entries.Length - 1;
}

public sealed class ValueBasedAudioReferenceSelector(params (long Threshold, string Sound)[] entries)
    : AValueBasedAudioReferenceSelector(entries);

/// <summary>Chooses an icon or a template together with the sound.</summary>
public sealed class ValueBasedAssetReferencesSelector(params (long Threshold, string Asset, string Sound)[] entries)
    : AValueBasedAudioReferenceSelector([.. entries.Select(entry => (entry.Threshold, entry.Sound))])
{
    public string GetSceneObjectReference(long value) => entries[IndexOf(value)].Asset;
}
