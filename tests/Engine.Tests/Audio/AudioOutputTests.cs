using System.Numerics;
using Kestrel.Tidewood.Engine.Audio.Mixing;
using Kestrel.Tidewood.Engine.Core;

namespace Kestrel.Tidewood.Engine.Tests.Audio;

public class AudioOutputTests
{
    readonly Mixer mixer = new();
    int opened, closed;

    [Fact]
    public void Without_a_device_time_passes_unheard()
    {
        using var speaker = new AudioOutput(mixer, _ =>
        {
            opened++;
            return null;
        });
        for (var i = 0; i < 200; i++) speaker.Check();
        Assert.Equal(19, (double)mixer.FramesTaken / Mixer.Rate, .2);
        Assert.Equal(1, opened);
    }

    [Fact]
    public void A_device_that_has_gone_silent_is_opened_again()
    {
        using (var speaker = new AudioOutput(mixer, _ =>
        {
            opened++;
            return new DisposeAction(() => closed++);
        }))
        {
            for (var i = 0; i < 100; i++)
            {
                mixer.Mix(new Vector2[10]);
                speaker.Check();
            }
            Assert.Equal((1, 0), (opened, closed));
            for (var i = 0; i < 50; i++) speaker.Check();
            Assert.True(SpinWait.SpinUntil(() => closed == 1, 10_000));
            for (var i = 0; i < 50; i++) speaker.Check();
            Assert.Equal(2, opened);
        }
        Assert.Equal(2, closed);
    }
}
