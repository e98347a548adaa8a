using System.Diagnostics;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Game.Tests.Island;
namespace Kestrel.Tidewood.Game.Tests.Play;
public sealed class MonthsTests
{
    [Fact]
    public void A_few_days()
    {
        using var island = new TestIsland(design: TestIsland.DesignWithStory, calendar: true, neighbours: true, frame: 1 / 20d).Enter();
        var player = new Islander(island);
        for (var day = 1; day <= 2; day++)
        {
            foreach (var pause in new[] { 8, 16 })
            {
                player.Visit(TimeSpan.FromMinutes(20));
                File.AppendAllText("/tmp/months/log", $"day {day}: level {player.Level}, {player.Has(player.Design.Constants.SoftCurrency)} coins {string.Join(", ", player.Deeds)}\n");
                island.Player.Sleep(TimeSpan.FromHours(pause));
            }
        }
    }
}
