/*
 * Plays a visit on a line that loses answers, then checks that no command failed and that the
 * amounts shown agree with the server's.
 */
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Tests.Island;

namespace Kestrel.Tidewood.Game.Tests.Play;

public sealed class BadLineTests
{
    /// <summary>So many that the game gives up what was open.</summary>
    const int FailingConnections = 6;

    /// <summary>Without these nobody comes back.</summary>
    static readonly CommandCode[] Login = [CommandCode.Login, CommandCode.ServerTime, CommandCode.PlayerGameState];

    [Fact]
    public void Whoever_presses_everything_hears_of_no_failure_although_the_first_answer_to_each_command_is_lost()
    {
        using var island = new TestIsland(sample: 20, calendar: true, neighbours: true, frame: .1).Enter();
        var player = new Islander(island) { TimesByHand = 2 };
        var lost = new HashSet<CommandCode>();
        island.Wire.Loses = answer =>
        {
            // Add is false for a command seen before, so each one loses its first answer only and
            // a repeated one gets through.
            if (Login.Contains(answer) || !lost.Add(answer)) return false;
            island.Wire.Failures = FailingConnections;
            return true;
        };
        player.Visit(TimeSpan.FromMinutes(12));
        island.Wire.Loses = null;
        // Gives what is still under way time to arrive before the comparison.
        island.Player.RunFor(15);

        Assert.True(lost.Count > 40, $"Only {lost.Count} commands were sent");
        Assert.DoesNotContain(island.Lines, line => line.Contains("failed with status"));
        var inventory = island.Get<IPlayerInventoryService>();
        var shown = island.Options.Design.Resources.ToDictionary(
            each => each.Item, each => inventory.Shown(each.Item).Current);
        var state = island.Ask(new PlayerGameStateRequest());
        // An item that isn't among the design's resources falls back to the server's own amount,
        // so it passes unchecked.
        foreach (var (item, amount) in state.Item.Select(item => item.ToItemTransaction()))
            Assert.Equal(amount, shown.GetValueOrDefault(item, amount));
    }
}
