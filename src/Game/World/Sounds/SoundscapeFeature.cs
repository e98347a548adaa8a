using Kestrel.Tidewood.Engine.Audio;
using Kestrel.Tidewood.Game.Core;

namespace Kestrel.Tidewood.Game.World.Sounds;

/// <summary>What is always heard: the sea, a breeze, and now and then a piano.</summary>
sealed class SoundscapeFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        var made = new SynthesizedSounds(new());
        game.Sound("sea", new() { Clips = [made.Sea], Bus = AudioBus.Ambience, FadeTime = 4, Volume = .7f });
        game.Sound("wind", new() { Clips = [made.Wind], Bus = AudioBus.Ambience, FadeTime = 4, Volume = .4f });
        game.Sound("piano", new() { Clips = [made.Piano], Bus = AudioBus.Music, DelayTime = 8 });
        // Ten fields may ripen in the same second, and some far away.
        game.Sound("finished", new()
        {
            Clips = ["badge"], Volume = .5f, SpatialBlend = 1, MinDistance = 12, MaxDistance = 60,
        });
        game.Service(new AudioAssetsReferenceService());
        game.Scene("developer/audio", () => new AudioServiceInfoDisplay());
        game.Service(new Soundscape());
        game.System<PlayAudioSystem>();
    }

    sealed class Soundscape : GameService
    {
        protected override void Initialize()
        {
            foreach (var sound in (string[])["sea", "wind", "piano"]) Get<IAudioService>().Play(sound);
        }
    }
}
