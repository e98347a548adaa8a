/*
 * Runs the whole game against a test server and breaks the connection between them in many ways.
 * The Wire stands in the middle: it can be cut, closed or silenced, and Say replaces text in what
 * passes until Restore. A typical test causes trouble, waits for a dialog by its name, removes the
 * cause and calls Connect, which succeeds only if the game gets in again. With connects set to
 * false the island starts without waiting for a connection, so that trouble can be set up before
 * the first login.
 */
using System.Net.WebSockets;
using System.Text;
using Google.Protobuf;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Core.Application;
using Kestrel.Tidewood.Game.Data.Requests;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Network.Accounts;
using Kestrel.Tidewood.Game.Network.Environments;
using Kestrel.Tidewood.Game.Network.Ui;
using Kestrel.Tidewood.Game.Progression.Levels;
using Kestrel.Tidewood.Game.Services.Errors;
using Kestrel.Tidewood.Game.Tests.Island;
using Kestrel.Tidewood.Game.Ui.Dialogs;
using Kestrel.Tidewood.Game.Ui.Effects;
using Microsoft.Data.Sqlite;

namespace Kestrel.Tidewood.Game.Tests.Network;

public sealed class ConnectionTests
{
    /// <summary>Each of the two connections is tried some times before anybody hears of a failure.</summary>
    const int ConnectionsTried = 8;

    /// <summary>
    /// The clocks are compared right after the login and again after a day asleep, so the game has
    /// to keep the server's time and not just receive it once.
    /// </summary>
    [Fact]
    public void A_new_player_comes_in_and_has_the_servers_time()
    {
        using var island = new TestIsland();
        Assert.Equal(1, island.Get<ILoginService>().PlayerId.Current);
        for (var day = 0; day < 2; day++)
        {
            Assert.Equal(
                island.Server.Time.GetUtcNow().ToUnixTimeSeconds(), island.Get<ITimeService>().CurrentUtcTimestampInt);
            island.Player.Sleep(TimeSpan.FromDays(1));
        }
    }

    /// <summary>
    /// Cuts the wire as soon as loading reaches the given step and lets the next tries fail too.
    /// The line "Not connected" proves that the failure got through the silent retries, and the
    /// request at the end that the game works after it.
    /// </summary>
    [Theory]
    [InlineData("loading.gate")]
    [InlineData("loading.token")]
    [InlineData("loading.connection")]
    [InlineData("loading.login")]
    [InlineData("loading.clock")]
    [InlineData("loading.island")]
    public void A_wire_that_breaks_on_the_way_in_only_takes_time(string step)
    {
        using var island = new TestIsland(connects: false);
        var isCut = false;
        using var watch = island.Get<LoadingProgress>().Step.Watch(now =>
        {
            // A retry passes through the same step again; without the mark it would be cut each
            // time and never get in.
            if (now != step || isCut) return;
            isCut = true;
            island.Wire.Failures = ConnectionsTried;
            island.Wire.Cut();
        });
        island.Connect();
        Assert.Contains(island.Lines, line => line.Contains("Not connected"));
        island.Ask(new KeyValueInfoRequest());
    }

    /// <summary>
    /// The sale is sent into silence, and its answer is late, lost with the connection or lost with
    /// a restarted server. Sending it again must not sell twice: 4 wheat bring 8 coins, once.
    /// </summary>
    [Theory]
    [InlineData("cut")]
    [InlineData("late")]
    [InlineData("silent")]
    [InlineData("restarted")]
    public void Whatever_happens_to_a_sale_it_is_paid_once(string trouble)
    {
        using var island = new TestIsland(keepsWorld: true);
        island.Ask(new AddItemsCheatRequest { Item = { TestIsland.Item("wheat", 10) } });
        var (wheat, coins) = (island.Amount("wheat"), island.Amount("coins"));

        island.Wire.IsSilent = true;
        var sale = island.Get<INetworkService>()
            .SendNetworkMessageAsync(new SellResourcesRequest { SellItem = { TestIsland.Item("wheat", 4) } });
        // Lets the game's time run on without waiting for an answer that cannot come.
        island.Player.WaitsForOutsideWork = false;
        island.Player.RunFor(trouble == "silent" ? 35 : 15);
        island.Player.WaitsForOutsideWork = true;
        if (trouble == "restarted") island.Server.Restart();
        // The cut comes before the silence ends, so the old connection has no chance to deliver
        // the answer after all.
        if (trouble is "cut" or "restarted") island.Wire.Cut();
        island.Wire.IsSilent = false;

        island.Player.Until(() => sale.IsCompletedSuccessfully, what: "the sale");
        island.Connect();
        Assert.Equal((wheat - 4, coins + 8), (island.Amount("wheat"), island.Amount("coins")));
    }

    [Fact]
    public void A_loss_closes_neither_what_was_open_nor_the_celebration_that_the_new_login_has_brought()
    {
        using var island = new TestIsland().Enter();
        // Draws out the last step of the login, so that there is a stretch in which a dialog
        // brought by the new state could get lost.
        island.Get<GameSetup>().GameState(GameStateStep.End, _ => island.Loop.Delay(4));
        var open = island.Start(
            () => island.Get<IUiStackingService>().AskAsync(new SingleButtonDialog("doghouse.info")));
        island.Player.Wait<SingleButtonDialog>();
        island.Wire.Cut();
        island.Player.Until(() => !island.Get<INetworkService>().IsConnected.Current, what: "the loss");
        island.Connect();
        Assert.False(open.IsCompleted);
        island.Player.Press(Key.Escape);
        island.Finish(open);

        // The server raises the level but its answer never arrives. Only the state that comes with
        // the next login can tell the game of it, and the celebration has to follow from that.
        island.Wire.LoseNextAnswer(CommandCode.PlayerLevelUp);
        island.Give(("experience", 100));
        island.Player.Until(() => !island.Get<INetworkService>().IsConnected.Current, what: "the loss");
        island.Connect();
        island.Player.Wait<LevelUpDialog>();
    }

    /// <summary>
    /// The limit is 11 seconds: at 10.9 the question is still open, at 11.4 it has failed. The bare
    /// call only faults its task, while the one made through IPlayerRequests also tells the player.
    /// </summary>
    [Fact]
    public void Questions_that_nobody_needs_any_more_give_up_and_the_player_hears_that_no_answer_came()
    {
        using var island = new TestIsland();
        island.Wire.IsSilent = true;
        island.Player.WaitsForOutsideWork = false;
        var question = island.Get<INetworkService>().SendNetworkMessageAsync(new InventoryInfoRequest());
        _ = island.Get<IPlayerRequests>().TryAsync(new InventoryInfoRequest());
        island.Player.RunFor(10.9);
        Assert.False(question.IsCompleted);
        island.Player.RunFor(.5);
        Assert.Equal("No response received for request [InventoryInfo] in 11 seconds",
            Assert.IsType<TimeoutException>(question.Exception?.InnerException).Message);
        Assert.StartsWith("No answer came", island.Player.Wait<FloatingText>().Text.Text);
    }

    /// <summary>
    /// After ten seconds one question is unanswered, but nobody waits for it, and the sale still
    /// waits for the player's consent, so no text appears. From the consent on the wait counts: 5.5
    /// seconds later the text is there, well before the 11 seconds after which the sale would give
    /// up.
    /// </summary>
    [Fact]
    public void Whoever_waits_long_hears_that_the_answer_will_come_but_not_while_the_game_waits_for_the_player()
    {
        using var island = new TestIsland();
        var confirmed = new TaskCompletionSource();
        island.Wire.IsSilent = true;
        island.Player.WaitsForOutsideWork = false;
        _ = island.Get<INetworkService>().SendNetworkMessageAsync(new InventoryInfoRequest()); // Nobody waits for it.
        island.Player.RunFor(1);
        _ = island.Get<IPlayerRequests>().TryAsync(SellAsync());
        island.Player.RunFor(9);
        Assert.Null(island.Player.Find<FloatingText>());

        confirmed.SetResult();
        island.Player.RunFor(5.5);
        Assert.StartsWith("The answer takes a while", island.Player.Wait<FloatingText>().Text.Text);

        async Task SellAsync()
        {
            await confirmed.Task;
            await island.Get<INetworkService>().SendNetworkMessageAsync(new SellResourcesRequest());
        }
    }

    [Fact]
    public void Equal_questions_travel_once_if_their_askers_share()
    {
        using var island = new TestIsland();
        var network = island.Get<INetworkService>();
        // Asker 0 does not share and gets an answer of its own; askers 1 and 2 share and receive
        // the same object.
        var questions = Enumerable.Range(0, 3)
            .Select(asker => network.SendNetworkMessageAsync(new KeyValueInfoRequest(), isShared: asker > 0)).ToArray();
        island.Finish(Task.WhenAll(questions));
        Assert.NotSame(questions[0].Result, questions[1].Result);
        Assert.Same(questions[1].Result, questions[2].Result);
    }

    [Fact]
    public void A_refusal_reaches_whoever_asked()
    {
        using var island = new TestIsland();
        var refusal = Assert.Throws<NetworkException>(() =>
            island.Ask(new SellResourcesRequest { SellItem = { TestIsland.Item("wheat", 1_000_000) } }));
        Assert.Equal(
            (CommandCode.SellResources, StatusCode.NotEnoughResources), (refusal.CommandCode, refusal.StatusCode));
    }

    /// <summary>
    /// The first two presses retry in vain and lead back to the same dialog. The game behind it
    /// stays ready meanwhile. For the third the wire opens while the dialog is showing, so that
    /// this retry succeeds.
    /// </summary>
    [Fact]
    public void A_missing_server_is_waited_for_until_the_player_is_asked()
    {
        using var island = new TestIsland();
        island.Wire.IsOpen = false;
        island.Wire.Cut();
        Press(island, "trouble.lost");
        Assert.True(island.Get<IInitializationStateService>().IsGameReady);
        Press(island, "trouble.lost");
        Press(island, "trouble.lost", before: () => island.Wire.IsOpen = true);
        island.Connect();
        island.Ask(new KeyValueInfoRequest());
    }

    [Fact]
    public void A_server_that_comes_back_is_found_with_nobody_at_the_button()
    {
        using var island = new TestIsland();
        island.Wire.IsOpen = false;
        island.Wire.Cut();
        var dialog = island.Player.Wait<View>(view => view.Name == "trouble.lost");
        // Twenty seconds of retries do not close the dialog; only the server's return does,
        // without a click.
        island.Player.RunFor(20);
        Assert.False(dialog.Ended.IsCompleted);

        island.Wire.IsOpen = true;
        island.Connect();
        Assert.True(dialog.Ended.IsCompleted);
    }

    /// <summary>
    /// The restarted server no longer knows the player. Quitting must not count as consent: the
    /// next game asks again, and only the last button begins anew, after which a third game comes
    /// in unasked.
    /// </summary>
    [Theory]
    [InlineData(false, "trouble.moved")]
    [InlineData(true, "trouble.gone")]
    public void Whoever_misses_an_island_that_is_gone_is_asked_until_they_begin_anew(bool isAbroad, string dialog)
    {
        using var island = new TestIsland(isAbroad: isAbroad);
        island.Server.Restart(); // It keeps nothing.
        island.Wire.Cut();
        Quit(island, island.Player.Wait<View>(view => view.Name == dialog));

        using var next = ComeBack(connects: false);
        Press(next, dialog);
        next.Connect();
        using var last = ComeBack(connects: true);

        // The gateway and secrets of the first game make the newcomer the same player on the same
        // device.
        TestIsland ComeBack(bool connects) => new(
            connects: connects, guestOf: island,
            configure: options => options with
            {
                Gateway = island.Options.Gateway, Secrets = island.Options.Secrets,
            });
    }

    [Fact]
    public void A_full_disk_keeps_nobody_from_beginning_anew()
    {
        using var island = new TestIsland();
        var file = Path.Combine(island.Options.Folders!.Data, "secrets.json.lock");
        // A directory in place of the lock file cannot be opened as a file, so saving fails much
        // as it would on a full disk.
        File.Delete(file);
        Directory.CreateDirectory(file); // No secret can be saved any more.
        island.Server.Restart();
        island.Wire.Cut();
        Press(island, "trouble.moved");
        island.Player.Until(() => island.Loop.IsQuitting, what: "the restart on the new island");
        island.Errors.Clear();
    }

    [Fact]
    public void Whoever_was_never_let_in_misses_no_island()
    {
        using var island = new TestIsland(connects: false);
        // Only the switch to a web socket (101) is refused, so the player has signed in but never
        // entered. When the server then forgets them, Connect has to succeed without a question
        // about a lost island.
        island.Wire.Say("HTTP/1.1 503", of: "HTTP/1.1 101");
        island.Player.Wait<View>(view => view.Name == "trouble.busy");
        island.Server.Restart();
        island.Wire.Restore();
        island.Connect();
    }

    [Fact]
    public void Whoever_waits_while_the_host_gives_them_another_island_starts_again_there()
    {
        using var island = new TestIsland(keepsWorld: true);
        using var other = new TestIsland(guestOf: island);
        // The world is edited while the server is down, and without pooling the file is released
        // when the block ends, before the server starts again.
        island.Server.Stop();
        using (var world = new SqliteConnection($"Data Source={island.Server.File("world.db")};Pooling=False"))
        {
            world.Open();
            using var command = world.CreateCommand();
            // Player 2's login goes first, then player 1's is pointed at player 2. The first
            // game's credentials now lead to the other island.
            command.CommandText = "DELETE FROM login WHERE player = 2; UPDATE login SET player = 2 WHERE player = 1";
            command.ExecuteNonQuery();
        }
        island.Server.Start();
        island.Wire.Cut();
        island.Player.Until(() => island.Loop.IsQuitting);
        // The running game still shows the old island, so it must quit rather than carry on under
        // the new number.
        Assert.Equal(1, island.Get<ILoginService>().PlayerId.Current);
    }

    [Fact]
    public void Maintenance_lasts_until_the_server_says_otherwise()
    {
        using var island = new TestIsland(connects: false);
        // The space after "true" makes it as long as "false", so the length of the answer stays
        // right.
        island.Wire.Say("\"androidMaintenance\":true ", of: "\"androidMaintenance\":false");
        Press(island, "trouble.maintenance");
        Press(island, "trouble.maintenance", before: island.Wire.Restore);
        island.Connect();
    }

    [Fact]
    public void A_full_server_asks_for_patience()
    {
        // The sign-in works, but the switch to a web socket gets a 503. The first press meets it
        // again, the second comes after the wire is restored.
        using var island = new TestIsland(connects: false);
        island.Wire.Say("HTTP/1.1 503", of: "HTTP/1.1 101");
        Press(island, "trouble.busy");
        Press(island, "trouble.busy", before: island.Wire.Restore);
        island.Connect();
    }

    [Fact]
    public void One_newcomer_too_many_from_a_household_waits_and_comes_in_by_themselves()
    {
        using var island = new TestIsland(connects: false);
        island.Wire.Say("HTTP/1.1 429", of: "HTTP/1.1 200");
        Press(island, "trouble.newcomers");
        // The press has led back to the same dialog. From here on nobody clicks, so the game has
        // to try again on its own.
        island.Player.RunFor(1);
        Assert.False(island.Player.Wait<View>(view => view.Name == "trouble.newcomers").Ended.IsCompleted);
        island.Wire.Restore();
        island.Connect();
    }

    /// <summary>
    /// No retry could help here, so the dialog's last button ends the game instead of connecting
    /// again.
    /// </summary>
    [Theory]
    [InlineData("androidMinVersion", 9, "trouble.update")]
    [InlineData("serverVersion", 2, "trouble.older")]
    public void Game_and_server_of_different_versions_part(string field, int version, string dialog)
    {
        using var island = new TestIsland(connects: false);
        island.Wire.Say($"\"{field}\":{version}", of: $"\"{field}\":0");
        Press(island, dialog);
        island.Player.Until(() => island.Loop.IsQuitting);
    }

    [Fact]
    public void Game_and_server_with_different_prices_part()
    {
        using var island = new TestIsland(connects: false);
        // The edition derived from the game's own prices also appears in what the server sends,
        // and replacing it there makes the two disagree.
        var edition = Edition.Of(island.Get<IBalancingDataService>().Current.Fingerprint);
        island.Wire.Say("of another day..", of: edition);
        Press(island, "trouble.differs");
        island.Player.Until(() => island.Loop.IsQuitting);
    }

    [Fact]
    public void A_banned_player_can_ask_for_support_and_leaves()
    {
        var opened = "";
        using var island = new TestIsland(configure: options => options with
        {
            Links = new((_, arguments) => Task.FromResult((opened = arguments[^1]) != "")),
        });
        var token = island.Get<IAuthService>().CurrentAuthToken.Token;
        // The player's own token tells the server whom to ban.
        island.Finish(island.Get<RestClient>().PostAsync($"{island.Wire.Address}developer/ban", "", token));

        var dialog = island.Player.Wait<AccountBannedIndependentDialog>(view => view.Interactable);
        var buttons = dialog.All<Button>().ToList();
        island.Player.Click(buttons[0]);
        island.Player.Until(() => opened != "", what: "the support page");
        Assert.StartsWith($"{island.Wire.Address}help/?lang=en&n=72&g=1&pid=1&data=1.2.3&i=", opened);
        Assert.True(island.Finish(island.Get<RestClient>().GetAsync(opened)).IsSuccess);
        island.Player.Click(buttons[1]);
        island.Player.Until(() => island.Loop.IsQuitting);
    }

    /// <summary>
    /// A second connection with the same token pushes the game out. When the player returns, the
    /// second one is pushed out in turn and sees the close code for it.
    /// </summary>
    [Fact]
    public void A_player_who_came_in_elsewhere_may_come_back()
    {
        using var island = new TestIsland();
        var environment = island.Get<IServerEnvironmentService>().GetCurrentSelectedEnvironment();
        using var other = new NetworkSender(
            island.Loop, island.Get<RestClient>(), new($"{environment.GameEndpoint}/client"), _ => { });
        _ = other.ConnectAsync(island.Get<IAuthService>().CurrentAuthToken);
        Press(island, "trouble.elsewhere");
        island.Connect();
        island.Player.Until(() => other.IsLost);
        // The codes from 4000 to 4999 are free for applications and have no names in the enum,
        // hence the cast.
        Assert.Equal((WebSocketCloseStatus)4500, other.Lost.Result.CloseStatus);
    }

    [Fact]
    public void A_frame_that_does_not_decode_is_reported_and_the_connection_stays()
    {
        using var island = new TestIsland();
        // Latin-1 turns each byte into one character and back, so the encoded command can be
        // searched for as text. As many 0xFF bytes replace it, which keeps the frame's length but
        // is no valid message.
        var command = new Response { CommandId = (int)CommandCode.KeyValueInfo }.ToByteArray();
        island.Wire.Say(new('\xFF', command.Length), of: Encoding.Latin1.GetString(command));
        island.Player.WaitsForOutsideWork = false;
        island.Get<INetworkService>().SendNetworkMessageAsync(new KeyValueInfoRequest());
        // The error comes from outside the game's loop, so the test waits in real time for it.
        Assert.True(SpinWait.SpinUntil(() => !island.Errors.IsEmpty, TimeSpan.FromSeconds(60)));
        Assert.True(island.Errors.TryDequeue(out var error) && error.Contains("was dropped"));

        // Runs past the 11 seconds after which the damaged question gives up. The connection must
        // outlive that.
        island.Player.RunFor(12);
        island.Player.WaitsForOutsideWork = true;
        island.Wire.Restore();
        island.Ask(new KeyValueInfoRequest());
        Assert.DoesNotContain(island.Lines, line => line.Contains("Not connected"));
    }

    [Fact]
    public void A_state_that_can_not_be_applied_keeps_the_player_out_until_a_retry_succeeds()
    {
        using var island = new TestIsland(connects: false);
        var isBroken = true;
        // Makes a step of the login throw for as long as isBroken holds. The network may be fine,
        // yet the game must not count as connected until the step has passed.
        island.Get<GameSetup>().GameState(GameStateStep.Grounds, _ => Assert.False(isBroken));
        var dialog = island.Player.Wait<IndependentMessageDialog>();
        Assert.False(island.Get<INetworkService>().IsConnected.Current);
        island.Errors.Clear();

        isBroken = false;
        island.Player.Click(dialog.All<Button>().Last());
        island.Connect();
    }

    /// <summary>
    /// Whether the server is missing, under maintenance or sends a state that cannot be applied,
    /// the dialog needs a way to quit.
    /// </summary>
    [Theory]
    [InlineData("lost")]
    [InlineData("maintenance")]
    [InlineData("fault")]
    [InlineData("fault abroad")]
    public void Whoever_is_kept_out_can_leave(string trouble)
    {
        using var island = new TestIsland(connects: false, isAbroad: trouble == "fault abroad");
        if (trouble == "lost") island.Wire.IsOpen = false;
        else if (trouble == "maintenance")
            island.Wire.Say("\"androidMaintenance\":true ", of: "\"androidMaintenance\":false");
        else island.Get<GameSetup>().GameState(GameStateStep.Grounds, _ => Assert.Fail("There is no ground."));

        Quit(island, island.Player.Wait<View>(view => view is NetworkErrorDialog or IndependentMessageDialog));
        island.Errors.Clear();
    }

    /// <summary>
    /// Escape may come before the loss, with the question already open, or after it, when the
    /// spinner is showing. In both cases the question has to appear and its Quit button has to
    /// work.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Escape_leads_out_of_a_game_without_connection(bool isPressedBefore)
    {
        using var island = new TestIsland();
        island.Player.RunFor(1);
        if (isPressedBefore) island.Player.Press(Key.Escape);
        island.Wire.IsOpen = false;
        island.Wire.Cut();
        island.Player.Wait<NetworkSpinner>();
        if (!isPressedBefore) island.Player.Press(Key.Escape);
        Quit(island, island.Player.Wait<ConfirmDialog>());
    }

    /// <summary>
    /// Either key has to close the error, and no question about quitting may appear from the same
    /// press. The last Escape, with no error open, does bring that question, which shows that the
    /// check could have failed.
    /// </summary>
    [Fact]
    public void Escape_and_Enter_answer_an_error_and_reach_nothing_behind_it()
    {
        using var island = new TestIsland();
        foreach (var key in (Key[])[Key.Escape, Key.Enter])
        {
            island.Player.RunFor(1);
            var shown = island.Get<IGameErrorService>().OnNormalErrorAsync(new("No tide", true, ErrorType.Retry));
            island.Player.RunFor(1);
            island.Player.Press(key);
            island.Finish(shown);
            Assert.Null(island.Player.Find<ConfirmDialog>());
        }

        island.Player.RunFor(1);
        island.Player.Press(Key.Escape);
        island.Player.Wait<ConfirmDialog>();
    }

    /// <summary>
    /// The step returns a task that never ends, yet both logins complete. The second run comes from
    /// the reconnection after the cut.
    /// </summary>
    [Fact]
    public void Steps_after_the_login_hold_nobody_up_and_run_for_each_connection()
    {
        using var island = new TestIsland(connects: false);
        var runs = 0;
        island.Get<GameSetup>().AfterLogin("Endless", () =>
        {
            runs++;
            return new TaskCompletionSource().Task;
        });
        island.Connect();
        island.Wire.Cut();
        island.Player.Until(() => runs == 2, what: "the second run");
        Assert.True(island.Get<INetworkService>().IsConnected.Current);
    }

    /// <summary>
    /// Finds the button by its label, since its place differs between dialogs. The second before
    /// the click gives the dialog time to settle.
    /// </summary>
    static void Quit(TestIsland island, View dialog)
    {
        island.Player.RunFor(1);
        island.Player.Click(dialog.All<Label>().First(label => $"{label.Text}" == "Quit").FindAbove<Button>()!);
        island.Player.Until(() => island.Loop.IsQuitting, what: "the end");
    }

    /// <summary>
    /// Clicks the last button of the named dialog once it takes input. The action given as before
    /// runs while the dialog is open, so the click is the first to meet the changed conditions.
    /// </summary>
    static void Press(TestIsland island, string dialog, Action? before = null)
    {
        var open = island.Player.Wait<View>(view => view.Name == dialog && view.Interactable);
        before?.Invoke();
        island.Player.Click(open.All<Button>().Last());
    }
}
