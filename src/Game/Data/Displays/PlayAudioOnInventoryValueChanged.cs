using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Audio;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Network;

namespace Kestrel.Tidewood.Game.Data.Displays;

/// <summary>Plays the sound of the new amount when the player's amount of an item crosses a threshold.</summary>
public sealed class PlayAudioOnInventoryValueChanged(InventoryItemData item, AValueBasedAudioReferenceSelector selector)
    : Component
{
    long previous;
    int playId;

    /// <summary>Watches another item from now on; the difference between the two isn't heard.</summary>
    public void Follow(InventoryItemData other)
    {
        item = other;
        previous = Get<IPlayerInventoryService>().GetAmount(item);
    }

    protected override void OnEnabled()
    {
        Follow(item);
        Listen<InventoryChangedEvent>(_ => OnAmount(Get<IPlayerInventoryService>().GetAmount(item)));
    }

    protected override void OnDisabled() => Get<IAudioService>().Stop(playId);

    void OnAmount(long current)
    {
        var hasCrossed = selector.IsAssetReferenceDifferentBetween(previous, current);
        previous = current;

        // What arrives with a login is no news.
        if (!Get<INetworkService>().IsConnected.Current) return;
        if (hasCrossed && selector.TryGetAudioReference(current, out var sound))
            playId = Get<IAudioService>().Play(sound, Object.WorldPosition);
    }
}
