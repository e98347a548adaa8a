using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Profile.Accounts;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Tests.Profile;

public sealed class AccountDeletionTests : IDisposable
{
    readonly TestIsland island = new();

    public void Dispose() => island.Dispose();

    [Fact]
    public void It_starts_only_with_the_word_and_stops_also_if_the_server_knows_of_none()
    {
        var time = island.Get<IPlayerService>().GdprDeletionTime;
        island.OpenSettings("Account", "Delete account", "Continue");
        island.Fill("delete ");
        island.Press("Delete account");
        Assert.Equal(0, time.Current);

        island.Fill("delete");
        island.Press("Delete account");
        island.Read("Time to think");

        island.Wire.RefuseNextCommand(CommandCode.StopGdprDeletion, StatusCode.InternalServerError);
        island.Press("Keep my island");
        Assert.True(time.Current > 0 && island.IsOpen<PlayerDeletionStatusDialog>());

        island.Wire.RefuseNextCommand(CommandCode.StopGdprDeletion, StatusCode.InvalidPlayerId);
        island.Press("Keep my island");
        Assert.False(time.Current > 0 || island.IsOpen<PlayerDeletionStatusDialog>());
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_next_start_waits_until_it_has_been_seen(bool isStopped)
    {
        island.Ask(new StartGdprDeletionRequest());

        using var next = StartAgain();
        next.Player.Wait<PlayerDeletionStatusDialog>();
        next.Player.RunFor(3);
        Assert.False(next.Get<INetworkService>().IsConnected.Current);

        if (isStopped) next.Press("Keep my island");
        else next.Player.Press(Key.Escape);
        next.Connect();
        Assert.Equal(isStopped, next.Ask(new PlayerGameStateRequest()).GdprDeletionTime == 0);
    }

    [Fact]
    public void When_it_has_run_out_meanwhile_the_next_start_is_a_new_players()
    {
        island.Ask(new StartGdprDeletionRequest());
        island.Server.Advance(TimeSpan.FromDays(15).TotalSeconds);

        using var next = StartAgain();
        next.Press("Begin anew");
        next.Connect();

        var player = next.Get<IPlayerService>();
        Assert.NotEqual(island.Get<IPlayerService>().PlayerId.Current, player.PlayerId.Current);
        Assert.Equal(0, player.GdprDeletionTime.Current);
    }

    TestIsland StartAgain() =>
        new(connects: false, guestOf: island, configure: options => options with { Secrets = island.Options.Secrets });
}
