/*
 * Lets a seeded Fumbler act at random on an island for two rounds of a minute, then checks that
 * Escape leads home and that no unexpected error was noted.
 */
using Kestrel.Tidewood.Game.Tests.Island;

namespace Kestrel.Tidewood.Game.Tests.Play;

public sealed class FumblerTests
{
    /// <summary>One of the test store's buttons does nothing else.</summary>
    const string AskedFor = "The test store was told to fail";

    [Theory]
    [InlineData(1, 12)]
    [InlineData(2, 30)]
    [InlineData(300, 20)]
    public void Whoever_clicks_and_types_anything_meets_no_error_and_can_get_back_to_the_island(int seed, int level)
    {
        using var island = new TestIsland(sample: level, calendar: true, neighbours: true, frame: .05).Enter();
        var child = new Fumbler(island, seed);
        for (var round = 0; round < 2; round++)
        {
            child.Play(TimeSpan.FromMinutes(1));
            Assert.True(child.CanGetHome(), string.Join('\n', child.Deeds));
            // Copied before the list is cleared, so the second round answers only for its own
            // errors. Those met on the way home count too.
            var errors = island.Errors.Where(error => !error.Contains(AskedFor)).ToList();
            island.Errors.Clear();
            Assert.True(errors.Count == 0, string.Join('\n', [.. errors, .. child.Deeds]));
        }
    }
}
