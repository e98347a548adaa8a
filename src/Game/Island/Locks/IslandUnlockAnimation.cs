/*
 * Plays the opening of an island with the parts that Padlock builds. ShowAsync runs the steps in
 * order: SpringOpenAsync, then GreetAsync with banner and fireworks, and at last the camera's
 * flight. IslandUnlockHandler creates this object, awaits ShowAsync and then destroys it, so
 * whatever isn't awaited here has to end within that time.
 */
using System.Numerics;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Audio;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Island.Sparks;
using Kestrel.Tidewood.Game.Ui.Hud;
using Kestrel.Tidewood.Game.World.Camera;

namespace Kestrel.Tidewood.Game.Island.Locks;

/// <summary>
/// The padlock rattles and springs open, its clouds part, the island greets the player, and the camera
/// comes down to the first house.
/// </summary>
sealed class IslandUnlockAnimation : Padlock
{
    public const string Template = "island/unlock";

    const int Fireworks = 12;
    const float CloudFlight = 20, BannerSeconds = 1.5f;

    public async Task ShowAsync(BuildingGroundType ground)
    {
        // The island's first buildings stand already, and their signs would cover the padlock.
        using (Get<IHud>().Hide(HudPlace.Signs))
        {
            await SpringOpenAsync();
            await GreetAsync(ground);
        }
        // An island that opens without buildings leaves the camera where it is.
        if (ground.Opening.Buildings is not [var first, ..]) return;
        var house = ground.Layout.OriginPosition.ToVector3() + new Vector3(first.X, 0, first.Y);
        await Get<IGameCamera>().FocusAsync(house);
    }

    async Task SpringOpenAsync()
    {
        var audio = Get<IAudioService>();
        audio.Play("knock");
        await Tween.PunchPosition(Lock, new(.35f, 0, -.25f), seconds: .55f, swings: 7);
        audio.Play("unlock");
        await Tween.Move(Shackle, to: new(0, .55f, 0), seconds: .3f, Ease.OutBack);
        // Neither this nor the flight of the clouds is awaited, so the greeting starts over them
        // after .35 seconds. The clouds need 1.5; the fireworks alone take 12 × .12 = 1.44 more,
        // so the clouds are gone before the banner is.
        _ = Tween.Scale(Lock, to: 0, seconds: .4f, Ease.InBack);
        foreach (var cloud in Clouds)
        {
            // Y is replaced before normalizing, so that each cloud flies outwards and a little up,
            // equally far. The first one, at (0, 1.9, 2.1), becomes (0, .6, 2.1) and ends near (0,
            // 5.5, 19.2).
            var away = Vector3.Normalize(cloud.Position with { Y = .6f }) * CloudFlight;
            _ = Tween.Move(cloud, to: away, seconds: 1.5f, Ease.OutCubic);
            _ = Tween.Scale(cloud, to: 0, seconds: 1.5f, Ease.InBack);
        }
        await Stage.Loop.Delay(.35, UntilDisabled);
    }

    async Task GreetAsync(BuildingGroundType ground)
    {
        Get<IAudioService>().Play("achievement");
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
            // Also reached when a wait ends in an exception, so the banner, which hangs in the UI
            // and not under this object, can't stay behind.
            banner.Destroy();
        }
    }

    async Task LaunchFireworksAsync(BuildingGroundType ground)
    {
        for (var i = 0; i < Fireworks; i++)
        {
            // A turn of 2.4 radians, about 137 degrees, puts successive bursts on different sides,
            // while the radius grows from 5 to 5 + 11 × 1.2 = 18.2: a spiral around the lock.
            var (x, z) = MathF.SinCos(i * 2.4f);
            var place = WorldPosition + new Vector3(x, 0, z) * (5 + i * 1.2f);
            var burst = i % 2 == 0
                ? ParticleBursts.Confetti(place)
                : ParticleBursts.Of(ground.ExpansionDefinition.UnlockedVfx, place);
            burst.Scale = new(2.2f);
            Stage.Root.Add(burst);
            await Stage.Loop.Delay(.12, UntilDisabled);
        }
    }
}
