/*
 * Checks which sound belongs to an amount and whether two amounts differ in theirs.
 */
using Kestrel.Tidewood.Engine.Audio;

namespace Kestrel.Tidewood.Engine.Tests.Audio;

public sealed class SelectorTests
{
    /// <summary>
    /// A threshold is the last amount of its sound: 100 is still "some", 101 is "many". Above the
    /// highest threshold the last sound stays, so 2000 and 5000 don't differ.
    /// </summary>
    [Theory]
    [InlineData(50, 100, false, "some")]
    [InlineData(50, 101, true, "many")]
    [InlineData(101, 5, true, "few")]
    [InlineData(2000, 5000, false, "many")]
    public void The_sound_changes_where_an_amount_passes_a_threshold(long from, long to, bool differs, string sound)
    {
        var selector = new ValueBasedAudioReferenceSelector((10, "few"), (100, "some"), (1000, "many"));

        Assert.True(selector.TryGetAudioReference(to, out var chosen));
        Assert.Equal((differs, sound), (selector.IsAssetReferenceDifferentBetween(from, to), chosen));
    }
}
