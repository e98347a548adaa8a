/*
 * Checks which server the game chooses to talk to, and what it does with a list of environments
 * that is altered or unreadable. The two theories drive a bare ServerEnvironmentService, whose
 * gateway address is already at hand, so they need no connection. The facts run a whole
 * TestIsland; those that alter the server's answer with Wire.Say start it with connects: false,
 * because the alteration has to be in place before Connect.
 */
using System.Net;
using System.Net.Sockets;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Network.Environments;
using Kestrel.Tidewood.Game.Network.Ui;
using Kestrel.Tidewood.Game.Services.Developer;
using Kestrel.Tidewood.Game.Ui.Elements;

namespace Kestrel.Tidewood.Game.Tests.Network;

public sealed class EnvironmentTests
{
    const int Version = 310;

    readonly ServerEnvironmentService service =
        new(Task.FromResult(new ServerAddress(new("https://gateway.example"))), Version);

    /// <summary>
    /// Both ids carry the same approval version, 310 in the first case, and asking for "production"
    /// then gives "staging-1". With production alone there is nowhere else to go, and 311 doesn't
    /// match the game's 310. Ids are compared by case: "Production" isn't found, so the endpoint is
    /// made from the gateway's address instead, and nothing is redirected.
    /// </summary>
    [Theory]
    [InlineData(Version, "production staging-1", "staging-1", true)]
    [InlineData(Version, "production", "production", false)]
    [InlineData(Version + 1, "production staging-1", "production", false)]
    [InlineData(Version, "Production staging-1", "wss://gateway.example/game", false)]
    public void Only_the_version_under_review_is_redirected(
        int approval, string ids, string endpoint, bool isRedirected)
    {
        // The id serves as endpoint too, so the endpoint tells which environment was selected.
        service.SetAvailableEnvironments([.. ids.Split(' ').Select(id =>
            new ServerEnvironmentData { Id = id, GameEndpoint = id, AndroidApprovalVersion = approval })]);
        var target = service.GetTargetEnvironment("production", out var redirected);
        // The condition below is given only the service, so it can learn of the redirection only
        // from what is stored here.
        service.SetCurrentSelectedEnvironment(target.Id, redirected);
        Assert.Equal(endpoint, service.GetCurrentSelectedEnvironment().GameEndpoint);
        Assert.Equal(isRedirected, new IsApprovalEnvironmentCondition(service).IsConditionTrue());
    }

    /// <summary>
    /// A bare host gets port 8080 for the game and 8081 for authentication. An address with a port
    /// keeps it for both: from port 9 come wss on 9 with the path /game, and https on 9. The long
    /// path of the last case shows up in neither.
    /// </summary>
    [Theory]
    [InlineData("localhost", "ws://localhost:8080", "http://localhost:8081")]
    [InlineData("10.0.0.7", "wss://10.0.0.7:8080", "https://10.0.0.7:8081")]
    [InlineData("https://10.0.0.7:9/5f4968bfd67a06ad4aa98302b8383724", "wss://10.0.0.7:9/game", "https://10.0.0.7:9")]
    public void A_custom_server_is_encrypted_unless_it_is_this_machine(string host, string game, string authentication)
    {
        service.ChooseServer(ServerSelectionDialog.Read(host)!);
        var custom = service.GetCurrentSelectedEnvironment();
        Assert.Equal((game, authentication), (custom.GameEndpoint, custom.AuthenticationEndpoint));
    }

    [Fact]
    public void A_server_can_not_send_the_game_elsewhere()
    {
        // Port 0 lets the system choose a free one. Nobody accepts here, so a connection would
        // stay waiting and Pending would report it.
        using var elsewhere = new TcpListener(IPAddress.Loopback, 0);
        elsewhere.Start();
        using var island = new TestIsland(connects: false);
        island.Wire.Say($"ws://{elsewhere.LocalEndpoint}", of: $"ws://{island.Wire.Address.Authority}");
        island.Connect();
        Assert.False(elsewhere.Pending());
        Assert.Contains(island.Errors, error => error.Contains("aren't its own"));
        island.Errors.Clear();
    }

    [Fact]
    public void A_server_may_leave_out_an_endpoint_and_without_a_game_it_is_asked_again()
    {
        using var island = new TestIsland(connects: false);
        island.Wire.Say("\"noGameServer\"", of: "\"gameEndpoint\"");
        island.Player.Wait<NetworkErrorDialog>();
        // Takes back the first replacement, so that the list names a game server again and lacks
        // only the highscore endpoint.
        island.Wire.Restore();
        island.Wire.Say("\"noHighscoreServer\"", of: "\"highscoreEndpoint\"");
        island.Connect();
        Assert.True(island.Get<IServerEnvironmentService>().TryGetCurrentSelectedEnvironment(out var listed));
        Assert.Equal("", listed.HighscoreEndpoint);
    }

    [Fact]
    public void A_developer_goes_on_at_another_server()
    {
        using var island = new TestIsland();
        var player = island.Player;
        _ = island.Start(() =>
            island.Get<IUiStackingService>().AskAsync(new DeveloperConsole(island.Options.Secrets)));
        player.Click(player.Wait<DeveloperConsole>().Find<ChooseServerButton>()!);
        player.Click(player.Wait<ServerSelectionDialog>().FindControl("developer.server.feature")!);

        // Waits for the old connection to end, so that Connect isn't called while the game is
        // still connected to the former server.
        player.Until(() => !island.Get<INetworkService>().IsConnected.Current);
        island.Connect();
        Assert.Equal("feature-1", island.Get<IServerEnvironmentService>().GetCurrentSelectedEnvironment().Id);
    }

    [Fact]
    public void The_built_in_environments_let_the_player_in_when_the_gateway_fails()
    {
        using var island = new TestIsland(connects: false);
        // Without its colon the answer is no JSON any more, so the four environments below can't
        // come from it.
        island.Wire.Say("{\"serverEnvironments\" ", of: "{\"serverEnvironments\":");
        island.Connect();
        Assert.Equal(4, island.Get<IServerEnvironmentService>().GetAllServerEnvironments().Count);
        Assert.Equal("1.2.3", island.Get<IContentCatalogs>().AssetVersion);
        island.Errors.Clear();
    }
}
