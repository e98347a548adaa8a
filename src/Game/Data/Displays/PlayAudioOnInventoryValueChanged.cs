using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Audio;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Game.Data.Inventories;

namespace Kestrel.Tidewood.Game.Data.Displays;

/// <summary>Plays the sound of the new amount when the player's amount of an item crosses a threshold.</summary>
public sealed class PlayAudioOnInventoryValueChanged(ItemId item, AValueBasedAudioReferenceSelector selector)
    : Component
{
    long previous;
    int playId;

    protected override void OnEnabled()
    {
        previous = Get<IPlayerInventoryService>().Amount(item);
        Listen<InventoryChangedEvent>(_ => OnAmount(Get<IPlayerInventoryService>().Amount(item)));
    }

    protected override void OnDisabled() => Get<IAudioService>().Stop(playId);

    void OnAmount(long current)
    {
        var hasCrossed = selector.IsAssetReferenceDifferentBetween(previous, current);
        previous = current;
        if (hasCrossed && selector.TryGetAudioReference(current, out var sound))
            playId = Get<IAudioService>().Play(sound, Object.WorldPosition);
    }
}
