/*
 * Tests which threshold a result in a tournament belongs to and how boosters raise points. The
 * small design leads from event 7 to a tournament with one league and thresholds at 100 and 200.
 */
using Kestrel.Tidewood.Design.Events;

namespace Kestrel.Tidewood.Design.Tests;

public class TournamentTests
{
    static readonly DesignData Design = new()
    {
        Events = [new() { Id = new(7), Kind = EventKind.Tournament, EventTypeId = new("tournaments", 1) }],
        Tournaments = [new() { Id = new(1), League = [new() { LeagueOrderId = 1, Threshold = [At(100), At(200)] }] }],
    };

    /// <summary>
    /// The index is that of the first threshold not below the points, so 200 still gives 1 and 201
    /// gives 2, past the last. An unknown league or event gives 0.
    /// </summary>
    [Theory]
    [InlineData(7, 1, 50, 0)]
    [InlineData(7, 1, 150, 1)]
    [InlineData(7, 1, 200, 1)]
    [InlineData(7, 1, 201, 2)]
    [InlineData(7, 2, 200, 0)]
    [InlineData(8, 1, 200, 0)]
    public void A_letter_finds_its_threshold(int host, int league, int points, int index) =>
        Assert.Equal(index, Design.GetThresholdRewardIndex(host, league, points));

    /// <summary>
    /// 10 * 1.05 = 10.5 becomes 11 and 12.5 becomes 13. Rounding halves to even, the default in
    /// .NET, would give 10 and 12.
    /// </summary>
    [Theory]
    [InlineData(0, 10)]
    [InlineData(5, 11)]
    [InlineData(25, 13)]
    public void Boosters_add_a_percent_each_and_halves_round_up(int boosters, int points) =>
        Assert.Equal(points, TournamentBooster.Points(10, boosters));

    static TournamentThreshold At(int points) => new() { TournamentPointsRequired = points };
}
