using Kestrel.Tidewood.Game.Tests;
using Kestrel.Tidewood.Game.Tests.Island;
using Kestrel.Tidewood.Game.Tests.Play;

namespace Kestrel.Tidewood.Game.Bench;

/// <summary>How fast somebody gets on who plays twice a day for twenty minutes, and pays nothing.</summary>
static class Months
{
    public static void Run(int days)
    {
        Figures.Title($"{days} days of play");
        using var island = new TestIsland(
            design: TestIsland.DesignWithStory, calendar: true, neighbours: true, frame: .1).Enter();
        var player = new Islander(island) { TimesByHand = 10 };
        var diary = new Diary(player);
        var known = 0;
        diary.Play(days, day =>
        {
            Console.WriteLine(day);
            foreach (var error in island.Errors.Skip(known)) Console.WriteLine(error);
            known = island.Errors.Count;
        });
        foreach (var (level, (day, minutes)) in diary.Levels)
            Console.WriteLine($"level {level}: day {day}, {minutes:0} min");
        Console.WriteLine(string.Join(", ", player.Deeds));
    }
}
