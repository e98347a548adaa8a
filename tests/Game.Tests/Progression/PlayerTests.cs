using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Game.Ui.Dialogs;

namespace Kestrel.Tidewood.Game.Tests.Progression;

public sealed class PlayerTests
{
    [Fact]
    public void Whoever_wants_to_be_forgotten_may_change_their_mind_until_the_time_comes()
    {
        using var island = new TestIsland();
        var time = island.Get<IPlayerService>().GdprDeletionTime;
        var player = island.Get<IPlayerService>().PlayerId.Current;
        island.Ask(new StartGdprDeletionRequest());
        island.Ask(new StopGdprDeletionRequest());
        Assert.Equal(0, time.Current);

        var end = island.Ask(new StartGdprDeletionRequest()).GdprDeletionTime;
        island.Player.Sleep(TimeSpan.FromSeconds(end - island.Server.Time.GetUtcNow().ToUnixTimeSeconds()));
        // The server has let go of the player. Meanwhile, nothing can be pressed.
        island.Player.Until(() => island.Get<IPlayerService>().PlayerId.Current != player, what: "the next player");
        island.Connect();
        island.Player.RunFor(1);
        island.Player.Click(island.Player.Wait<MessageFrame>().All<Button>().Last());
        island.Player.Until(() => island.Loop.IsQuitting);
    }

    [Fact]
    public void A_developer_who_deletes_their_player_gets_a_new_one()
    {
        using var island = new TestIsland();
        var id = island.Get<IPlayerService>().PlayerId;
        var deleted = id.Current;

        island.Ask(new DeletePlayerCheatRequest());

        island.Player.Until(() => id.Current != deleted, what: "the next player");
    }
}
