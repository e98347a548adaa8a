/*
 * Checks how the audio output copes with a missing or lost sound device, without sound hardware or
 * real waiting. The output opens devices through a delegate that returns null while isPluggedIn is
 * false and otherwise records a new fake in opened. Wait stands in for time by calling Check.
 */
using System.Numerics;
using Kestrel.Tidewood.Engine.Audio.Mixing;

namespace Kestrel.Tidewood.Engine.Tests.Audio;

public sealed class AudioOutputTests : IDisposable
{
    readonly Mixer mixer = new();
    readonly List<Device> opened = [];
    readonly AudioOutput speaker;
    bool isPluggedIn = true;

    public AudioOutputTests() => speaker = new(mixer, _ =>
    {
        if (!isPluggedIn) return null;
        opened.Add(new());
        return opened[^1];
    });

    public void Dispose() => speaker.Dispose();

    [Fact]
    public void Without_a_device_time_passes_unheard_until_there_is_one()
    {
        isPluggedIn = false;
        Wait(seconds: 20);
        // Of twenty seconds about nineteen are taken from the mixer, give or take .2.
        Assert.Equal(19, (double)mixer.FramesTaken / Mixer.Rate, .2);

        isPluggedIn = true;
        Wait(seconds: 5);
        Assert.Single(opened);
    }

    [Fact]
    public void A_lost_device_is_opened_again()
    {
        Wait(seconds: 10);
        Assert.Single(opened);

        opened[0].IsLost = true;
        Wait(seconds: 6);
        Assert.Equal(2, opened.Count);
        Assert.True(opened[0].IsClosed);
        speaker.Dispose();
        Assert.True(opened[1].IsClosed);
    }

    void Wait(int seconds)
    {
        // Ten checks count as one second, so 20 seconds are 200 calls.
        for (var i = 0; i < 10 * seconds; i++) speaker.Check();
    }

    sealed class Device : ISoundDevice
    {
        public bool IsLost { get; set; }

        public bool IsClosed { get; private set; }

        public void Dispose() => IsClosed = true;
    }
}
