/*
 * Plays the story on a simulated island for the given number of days, then prints what the diary,
 * the player and the list of unseen things have gathered. The island is created unconnected, so
 * that Unseen gets hold of it before Connect and Enter. The callback given to the diary runs for
 * each day and takes the memory reading that the last figure starts from.
 */
using Kestrel.Tidewood.Game.Tests;
using Kestrel.Tidewood.Game.Tests.Island;
using Kestrel.Tidewood.Game.Tests.Play;

namespace Kestrel.Tidewood.Game.Bench;

/// <summary>How fast somebody gets on who plays twice a day for twenty minutes and pays nothing.</summary>
static class Months
{
    /// <summary>Days in which the island grows fast, and most models are seen for the first time.</summary>
    const int WarmUp = 20;

    public static void Run(int days)
    {
        Figures.Title($"{days} days of play");
        using var island = new TestIsland(
            design: TestIsland.DesignWithStory, connects: false, calendar: true, neighbours: true, frame: .1,
            configure: options => options with { HasTutorial = true });
        var unseen = new Unseen(island);
        island.Connect();
        island.Enter();
        var player = new Islander(island) { TimesByHand = 10 };
        var diary = new Diary(player);
        var before = 0d;
        diary.Play(days, day =>
        {
            Console.WriteLine($"  {day}");
            // Lines kept from day to day would count as growth of memory.
            island.Lines.Clear();
            if (day.Number == WarmUp) before = Measure.Megabytes();
        });

        foreach (var (level, (day, minutes)) in diary.Levels)
            Console.WriteLine($"  level {level,2}: day {day,2}, after {minutes} minutes of play");
        Console.WriteLine(diary.Ledger);
        foreach (var (thing, (tries, hits, miss)) in player.ByHand)
            Console.WriteLine($"  {thing,-18}{hits,3} of {tries,3} times by hand  {miss}");
        Console.WriteLine(unseen);
        Console.WriteLine($"  open quests: {string.Join(", ", diary.OpenQuests)}");
        Console.WriteLine($"  longest open: {string.Join(", ", diary.DaysOpen.OrderByDescending(quest => quest.Value)
            .Take(8).Select(quest => $"{quest.Key} {quest.Value} days"))}");
        // Of 60 days, the growth since day 20 is divided by 40. With 20 days or fewer there would
        // be nothing to divide by.
        if (days > WarmUp)
            Figures.Print($"growth of memory a day, after day {WarmUp}",
                (Measure.Megabytes() - before) / (days - WarmUp), "MB", atMost: 1);
    }
}
