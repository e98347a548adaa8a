using Kestrel.Tidewood.Engine.Audio;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Game.World.Sounds;

namespace Kestrel.Tidewood.Game.Island.Taps;

/// <summary>Whatever the player taps on the island answers with a click.</summary>
sealed class HandleAudioOnInteractableObjectSelectedSystem : GameSystem
{
    protected override void OnCreated() => Require(World.With<InteractableInput>().Without<OpenGround>());

    protected override void OnStarted() =>
        World.Create().Set(new AudioClipData(Get<IAudioAssetsReferenceService>().GenericClickRef));
}
