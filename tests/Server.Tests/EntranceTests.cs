/*
 * Checks who gets a place when connections run short, and who loses one. The first two tests drive
 * an Entrance directly: Greet turns a line into a visit, a Player set on the visit marks it as a
 * player's, and TryAdmit gives it a place, cutting another line where it must. Line has just an
 * address and notes when it is cut. The other two tests use a running server and real sockets, and
 * wait until the server ends the connection.
 */
using System.Net;
using System.Net.Security;
using System.Net.Sockets;
using System.Text;
using Kestrel.Tidewood.Server.Network;
using Microsoft.AspNetCore.Connections;

namespace Kestrel.Tidewood.Server.Tests;

public class EntranceTests
{
    /// <summary>
    /// Has to agree with the limit that Entrance keeps: the player's line and this many strangers
    /// are one too many, so exactly one is cut.
    /// </summary>
    const int PlacesOfHome = 200;

    [Fact]
    public void A_household_that_takes_all_its_places_keeps_out_no_player()
    {
        var entrance = new Entrance(new() { Design = TestDesign.Game }, null!);
        var (playersLine, player) = Arrive("203.0.113.7");
        player.Player = new(null!, 1);
        var strangers = Enumerable.Range(1, PlacesOfHome).Select(_ => Arrive("203.0.113.7")).ToList();
        // The earliest stranger has to go, although the player's line is older still.
        Assert.Equal([strangers[0].Line], strangers.Select(stranger => stranger.Line).Where(line => line.IsCut));
        Assert.False(playersLine.IsCut);

        foreach (var (_, stranger) in strangers)
            stranger.Player = player.Player;
        // Every line of the household now belongs to a player, so none can be cut for a newcomer.
        Assert.False(entrance.TryAdmit(entrance.Greet(new Line("203.0.113.7"))));
        Arrive("203.0.113.8");
        Arrive("127.0.0.1");

        player.Player.Close(default, "session replaced");
        Arrive("203.0.113.7");
        // All these lines share the closed session, so they may be cut again, and the player's is
        // the oldest.
        Assert.True(playersLine.IsCut);

        (Line Line, Visit Visit) Arrive(string address)
        {
            var line = new Line(address);
            var visit = entrance.Greet(line);
            Assert.True(entrance.TryAdmit(visit));
            return (line, visit);
        }
    }

    /// <summary>
    /// Both rows fill 4000 places. Homes with 40 lines can spare one for a new home, homes with 2
    /// cannot, and home 0 gets no further line in either case.
    /// </summary>
    [Theory]
    [InlineData(100, 40, true)]
    [InlineData(2000, 2, false)]
    public void A_full_house_has_room_at_the_cost_of_those_who_have_more_than_they_need(int homes, int each, bool hasRoom)
    {
        var entrance = new Entrance(new() { Design = TestDesign.Game }, null!);
        for (var home = 0; home < homes; home++)
            for (var place = 0; place < each; place++)
                Assert.True(TryArrive(home));

        Assert.Equal(hasRoom, TryArrive(homes));
        Assert.False(TryArrive(0));

        bool TryArrive(int home)
        {
            var visit = entrance.Greet(new Line($"203.0.{home / 100}.{home % 100}"));
            visit.Player = new(null!, 1);
            return entrance.TryAdmit(visit);
        }
    }

    [Fact]
    public async Task Whoever_asks_for_nothing_is_cut_off()
    {
        await using var server = await TestServer.Start();
        await using var player = await server.Join();
        using var silent = new TcpClient();
        await silent.ConnectAsync(IPAddress.Loopback, server.Address.Port, TestContext.Current.CancellationToken);

        // Nothing is sent to this client, so the read ends only with the connection. It is not
        // awaited, so an end by exception will do too.
        var end = silent.GetStream().ReadAsync(new byte[1], TestContext.Current.CancellationToken).AsTask();
        while (!end.IsCompleted)
        {
            server.Time.Advance(TimeSpan.FromSeconds(15));
            await Task.Yield();
        }
        await player.Ask(new ServerTimeRequest());
    }

    [Fact]
    public async Task Whoever_loses_the_place_in_the_middle_of_a_request_leaves_no_error()
    {
        var cancel = TestContext.Current.CancellationToken;
        await using var server = await TestServer.Start(prepare: server =>
            server.Certificate = ServerCertificate.OfWorld(server.Folder.FullName));
        using var slow = new TcpClient();
        await slow.ConnectAsync(IPAddress.Loopback, server.Address.Port, cancel);
        await using var encrypted = new SslStream(slow.GetStream(), false, (_, _, _, _) => true);
        await encrypted.AuthenticateAsClientAsync("localhost");
        await encrypted.WriteAsync(Encoding.ASCII.GetBytes(
            "POST /lookup/device HTTP/1.1\r\nHost: x\r\nContent-Length: 9\r\nExpect: 100-continue\r\n\r\n"), cancel);
        // "HTTP/1.1 100 Continue" and two line ends make 25 bytes.
        await encrypted.ReadExactlyAsync(new byte[25], cancel); // Now the server waits for the rest.

        var end = encrypted.ReadAsync(new byte[1], cancel).AsTask();
        var entrance = (Entrance)server.Game.Get<IConnectionListenerFactory>();
        // These lines come from the slow client's own address and have no player, so they use up
        // its household's places until its line is cut.
        while (!end.IsCompleted)
            entrance.TryAdmit(entrance.Greet(new Line("127.0.0.1")));
    }

    sealed class Line : DefaultConnectionContext
    {
        public Line(string address) => RemoteEndPoint = new IPEndPoint(IPAddress.Parse(address), 1);

        public bool IsCut { get; private set; }

        public override void Abort(ConnectionAbortedException abortReason) => IsCut = true;
    }
}
