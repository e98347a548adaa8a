/*
 * Plays particle emitters on a test stage, where time passes through test.Run, and reads their
 * living particles and playing state. The emitters hang on or below one chimney at (5, 1, 0), so
 * the tests also show how playing, stopping and hiding spread from one emitter to others, and what
 * a moving parent does to particles in the air.
 */
using System.Numerics;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Scene;
using SkiaSharp;

namespace Kestrel.Tidewood.Engine.Tests.Motion;

public sealed class ParticleTests : IDisposable
{
    /// <summary>
    /// Smoke has no burst, so its number of particles comes from Rate and Life alone.
    /// </summary>
    static readonly ParticleEffect
        Puff = new() { Burst = 3, Rate = 10, Speed = 2, Life = .5f, Growth = 3, Colors = [SKColors.Gray] },
        Smoke = Puff with { Burst = 0, Loops = true, Life = 2 };

    readonly TestStage test = new();
    readonly SceneObject chimney;

    public ParticleTests() => chimney = test.Add(new SceneObject { Position = new(5, 1, 0) });

    public void Dispose() => test.Dispose();

    [Fact]
    public void A_puff_rises_grows_fades_and_is_over()
    {
        var puff = chimney.Add(new ParticleEmitter(Puff));
        var playing = puff.PlayAsync();
        Assert.Equal(3, puff.Living.Length);

        // After .25 s half of the life of .5 s is over, so Age is .5. Height is 1 + 2 * .25 = 1.5,
        // and size 2 lies halfway between 1 and Growth.
        test.Run(.25);
        var first = puff.Living[0];
        Assert.Equal(1.5f, first.Position.Y, .001f);
        Assert.Equal((.5f, 2f), (MathF.Round(first.Age, 2), MathF.Round(first.Size, 2)));
        test.Run(.2);
        Assert.InRange(puff.Living[0].Color.Alpha, 1, 100);

        // Emitting has ended but the last particles still live, which counts as playing. The
        // awaited task completes when they are gone too.
        test.Run(.7);
        Assert.Equal((false, true), (puff.IsEmitting, puff.IsPlaying));
        test.Run(.5);
        Assert.Equal((false, true), (puff.IsPlaying, playing.IsCompletedSuccessfully));
    }

    [Fact]
    public void Smoke_goes_on_until_it_is_stopped_also_by_what_is_above_it()
    {
        var above = chimney.Add(new ParticleEmitter(Smoke));
        var below = chimney.Add(new SceneObject()).Add(new ParticleEmitter(Smoke));
        above.Play();
        test.Run(10);
        // Ten particles a second that live 2 s make about 20 at a time. This emitter was not
        // played itself: above.Play reached it one object deeper.
        Assert.InRange(below.Living.Length, 19, 21);

        // Stopping lets living particles finish, so after 1 s of their 2 s it still plays. Hiding
        // ends it at once.
        above.StopEmitting();
        test.Run(1);
        Assert.Equal((false, true), (below.IsEmitting, below.IsPlaying));
        above.Hide();
        Assert.False(below.IsPlaying);
    }

    [Fact]
    public void Particles_stay_behind_unless_they_move_along()
    {
        var wake = chimney.Add(new ParticleEmitter(Puff with { Speed = 0 }));
        var glow = chimney.Add(new ParticleEmitter(Puff with { Speed = 0, MovesAlong = true }));
        wake.Play();

        // The particles are born before the chimney moves. With Speed 0 nothing else can shift
        // them, so a difference in position comes from MovesAlong.
        chimney.Position = Vector3.Zero;
        test.Run(.01);

        Assert.Equal(new(5, 1, 0), wake.Living[0].Position);
        Assert.Equal(Vector3.Zero, glow.Living[0].Position);
    }
}
