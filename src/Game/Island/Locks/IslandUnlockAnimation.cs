using System.Numerics;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Audio;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Island.Sparks;

namespace Kestrel.Tidewood.Game.Island.Locks;

/// <summary>The padlock rattles and springs open, its clouds part, and the island greets the player.</summary>
sealed class IslandUnlockAnimation : Padlock
{
    public const string Template = "island/unlock";

    const int Fireworks = 8;
    const float CloudFlight = 20, BannerSeconds = 1.5f;

    public async Task ShowAsync(BuildingGroundType ground)
    {
        var audio = Get<IAudioService>();
        audio.Play("knock");
        await Tween.PunchPosition(Lock, new(.35f, 0, -.25f), seconds: .55f, swings: 7);
        audio.Play("unlock");
        await Tween.Move(Shackle, to: new(0, .55f, 0), seconds: .3f, Ease.OutBack);
        _ = Tween.Scale(Lock, to: 0, seconds: .4f, Ease.InBack);
        foreach (var cloud in Clouds)
        {
            var away = Vector3.Normalize(cloud.Position with { Y = .6f }) * CloudFlight;
            _ = Tween.Move(cloud, to: away, seconds: 1.5f, Ease.OutCubic);
            _ = Tween.Scale(cloud, to: 0, seconds: 1.5f, Ease.InBack);
        }
        await Stage.Loop.Delay(.35, UntilDisabled);

        audio.Play("achievement");
        var banner = Get<UiRoot>()[UiStackingCategory.InGameNotification].Add(new IslandBanner(ground));
        try
        {
            _ = Tween.Scale(banner, to: 1, seconds: .45f, Ease.OutBack, from: .2f);
            await LaunchFireworksAsync(ground);
            await Stage.Loop.Delay(BannerSeconds, UntilDisabled);
            await Tween.Fade(banner, to: 0, seconds: .3f);
        }
        finally
        {
            banner.Destroy();
        }
    }

    async Task LaunchFireworksAsync(BuildingGroundType ground)
    {
        for (var i = 0; i < Fireworks; i++)
        {
            var (x, z) = MathF.SinCos(i * 2.4f);
            var place = WorldPosition + new Vector3(x, 0, z) * (3 + i * 1.4f);
            var burst = i % 2 == 0
                ? ParticleBursts.Confetti(place)
                : ParticleBursts.Of(ground.ExpansionDefinition.UnlockedVfx, place);
            burst.Scale = new(1.8f);
            Stage.Root.Add(burst);
            await Stage.Loop.Delay(.12, UntilDisabled);
        }
    }
}
