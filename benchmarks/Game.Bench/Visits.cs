/*
 * Times the way to twenty hosts, and the way home after each, on one island, and holds the medians
 * and the slowest visit against a limit of a second.
 */
using Kestrel.Tidewood.Game.Island.Visits;
using Kestrel.Tidewood.Game.Tests;

namespace Kestrel.Tidewood.Game.Bench;

/// <summary>A visit by the real clock. The fades run on virtual time, and so cost only their frames.</summary>
static class Visits
{
    public static void Run()
    {
        using var island = new TestIsland(keepsWorld: true, sample: 15, neighbours: true);
        island.Player.RunFor(6);
        var visit = island.Get<IVisitOtherPlayerService>();
        var (there, back) = (new List<double>(), new List<double>());
        // Hosts 2 to 21 are visited once each: a second visit would no longer measure an island
        // seen for the first time.
        for (var host = 2; host < 22; host++)
        {
            there.Add(Measure.Once(() => island.Finish(visit.VisitOtherPlayerAsync(host))));
            back.Add(Measure.Once(() => island.Finish(visit.ReturnToOwnArchipelagoAsync())));
        }
        Figures.Title("Visits");
        Figures.Print("to an island that is seen for the first time", Measure.Median(there), "ms", atMost: 1000);
        Figures.Print("the slowest of twenty", there.Max(), "ms", atMost: 1000);
        Figures.Print("home again", Measure.Median(back), "ms", atMost: 1000);
    }
}
