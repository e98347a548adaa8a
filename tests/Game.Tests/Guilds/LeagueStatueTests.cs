/*
 * Checks that the statue changes from band to band: with band 3, league 3 gives statue 1 and
 * league 4 statue 2, while null and 10 give the empty one.
 */
using Kestrel.Tidewood.Game.Guilds.Buildings;

namespace Kestrel.Tidewood.Game.Tests.Guilds;

public class LeagueStatueTests
{
    [Theory]
    [InlineData(null, 3, "empty")]
    [InlineData(0, 3, "1")]
    [InlineData(3, 3, "1")]
    [InlineData(4, 3, "2")]
    [InlineData(10, 3, "empty")]
    [InlineData(9, 0, "1")]
    public void The_statue_follows_the_band_of_the_league(int? league, int band, string statue) => Assert.Equal(
        $"guild/statue/{statue}", LeagueStatueViewTemplatesContainer.Statues.GetLeagueStatueReference(league, band));
}
