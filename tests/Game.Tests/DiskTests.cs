/*
 * Checks the dialog that tells players of a full disk or of a restored copy. The nested World is
 * handed to the game through its options, and the test changes its Problem while the island runs,
 * so the dialog has to follow without a restart. Message waits for the dialog before it reads the
 * labels, and so also checks that it is there.
 */
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Start;
using Kestrel.Tidewood.Game.Ui.Dialogs;

namespace Kestrel.Tidewood.Game.Tests;

public sealed class DiskTests
{
    [Fact]
    public void A_full_disk_is_told_until_there_is_room_again()
    {
        var world = new World();
        using var island = new TestIsland(configure: options => options with { World = world });
        world.Problem = WorldProblem.NoRoom;
        Assert.Contains(world.Folder, Message(island));

        // Either key closes the dialog, but while the problem lasts it has to come back, which the
        // call of Message waits for.
        foreach (var key in (Key[])[Key.Enter, Key.Escape])
        {
            island.Player.Press(key);
            island.Player.Until(() => island.Player.Find<DiskDialog>() is null);
            Message(island);
        }
        world.Problem = null;
        island.Player.Until(() => island.Player.Find<DiskDialog>() is null);
        // Two more seconds show that it has not just closed for a moment.
        island.Player.RunFor(2);
        Assert.Null(island.Player.Find<DiskDialog>());
    }

    [Fact]
    public void Players_hear_that_a_copy_was_taken_and_from_when_it_is()
    {
        var world = new World { RestoredFrom = new(2029, 5, 17, 12, 0, 0, TimeSpan.Zero) };
        using var island = new TestIsland(configure: options => options with { World = world });
        Assert.Contains("2029", Message(island));
    }

    static string Message(TestIsland island)
    {
        var dialog = island.Player.Wait<DiskDialog>();
        island.Player.RunFor(1);
        return string.Join('\n', dialog.All<Label>().Select(label => label.Text));
    }

    sealed class World : IOwnWorld
    {
        public string Folder => "/home/robin/world";

        public WorldProblem? Problem { get; set; }

        public DateTimeOffset? RestoredFrom { get; init; }
    }
}
