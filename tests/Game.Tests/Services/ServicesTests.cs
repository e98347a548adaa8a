using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Ui.Typing;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Core.Application;
using Kestrel.Tidewood.Game.Events;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Network.KeyValues;
using Kestrel.Tidewood.Game.Services;
using Kestrel.Tidewood.Game.Services.Developer;
using Kestrel.Tidewood.Game.Services.Errors;
using Kestrel.Tidewood.Game.Start;

namespace Kestrel.Tidewood.Game.Tests.Services;

public sealed class ServicesTests
{
    [Fact]
    public void The_console_sends_what_is_typed_and_shows_what_is_wrong_with_it()
    {
        using var island = new TestIsland(configure: options => options with { IsForDevelopers = true });
        var before = island.Amount("wheat");
        island.Player.RunFor(1);
        island.Player.Click(island.Player.Wait<DebugConsoleButton>());
        var console = island.Player.Wait<DeveloperConsole>(view => view.Interactable);
        var request = console.All<TextField>().Single(field => field.Name == "request");

        Submit("""{ "colour": 1 }""", expected: "Unknown field");
        Submit($"{new AddItemsCheatRequest { Item = { TestIsland.Item("wheat", 3) } }}", expected: "Ok {");
        Assert.Equal(before + 3, island.Amount("wheat"));

        void Submit(string json, string expected)
        {
            island.Player.RunFor(.5);
            island.Player.Click(request);
            request.Text = json;
            island.Player.Press(Key.Enter);
            island.Player.Wait<Label>(label => label.Text.Text.StartsWith(expected));
        }
    }

    [Fact]
    public void The_template_of_every_developer_command_can_be_sent()
    {
        using var game = new ScriptedGame();
        game.Server.Answer = request => throw new NetworkException(Commands.Of(request.GetType()).Code, default);
        foreach (var command in CheatCommands.All)
        {
            var sending = CheatCommands.SendAsync(game.Server, command, CheatCommands.Template(command));
            Assert.Equal(command.Code, Assert.IsType<NetworkException>(sending.Exception?.InnerException).CommandCode);
        }
        Assert.Equal(56, game.Server.Requests.Count);
    }

    [Fact]
    public void Switching_the_identity_makes_the_next_login_another_player()
    {
        using var island = new TestIsland(configure: options => options with { IsForDevelopers = true });
        var toggle = island.Player.Ui.Add(new UseRealDeviceIdToggle(island.Options.Secrets));
        toggle.Find<TextField>()!.Text = "a second device";
        toggle.Find<ToggleSlider>()!.IsOn = true;
        Assert.Null(toggle.Find<TextField>());
        toggle.Find<ToggleSlider>()!.IsOn = false;
        island.Wire.Cut();
        island.Player.Until(() => island.Get<ILoginService>().PlayerId.Current == 2, what: "the second player");
    }

    [Fact]
    public void Without_localization_a_fatal_error_shows_the_fixed_texts_and_quits()
    {
        using var game = new ScriptedGame();
        var bare = new Stage(game.Player.Ui.Stage.Loop);
        bare.Tools.AddTool(game.Player.Ui);
        bare.Tools.AddTool(game.Get<ISafeQuitService>());
        var errors = new GameErrorService(new("en", "GB", new(1, 2, 3)));
        errors.Initialize(bare);

        errors.OnFatalException<ServicesTests>(new IOException("The disk is gone."));
        game.Player.Wait<Label>(label => label.Text.Text == "Sorry, an error occured, please restart.");
        game.Player.Click(game.Player.Wait<Button>(button => button.Label.Text.Text == "Quit"));
        game.Player.Until(() => game.Get<ISafeQuitService>().IsGameQuitting);
        Assert.StartsWith("[ServicesTests]", Assert.Single(game.Errors));
        game.Errors.Clear();
    }

    [Fact]
    public void Only_a_link_with_the_marker_completes_the_running_survey()
    {
        using var game = new ScriptedGame(new DesignData
        {
            Events = [new() { Id = new(8), Kind = EventKind.TakeSurvey }],
        });
        game.Server.Answer = _ => new MarkSurveyAsCompletedResponse();
        game.Get<IEventService>().SetUpdatedEventInformation(
            new() { EventId = 5, BalancingId = 8, EndTime = int.MaxValue });
        var events = game.Player.Ui.Stage.Events;
        events.SendEvent(new DeepLinkActivatedEvent($"tidewood://done/{DeepLinkHandler.SurveyCompletionMarker}"));
        events.SendEvent(new DeepLinkActivatedEvent("tidewood://shop"));
        Assert.Equal([new MarkSurveyAsCompletedRequest { EventId = 5, BalancingId = 8 }], game.Server.Requests);
        Assert.Equal(5, game.Get<IRemoteKeyValueStorageService>().Get(RemoteKeys.LastAnsweredSurveyKey));
    }

    [Fact]
    public void The_loading_bar_and_its_number_agree_and_reach_the_end_before_the_screen_goes()
    {
        using var island = new TestIsland(
            connects: false, configure: options => options with { LoadingScreenHideDelay = .5f });
        var bar = island.Player.Wait<LoadingScreen>().Find<ProgressBar>()!;
        island.Connect();
        island.Player.RunFor(.2);
        Assert.InRange(bar.Share, .1, .99);
        Assert.Equal(bar.Share * 100, int.Parse(bar.Find<Label>()!.Text.Text.TrimEnd('%')), .51);
        island.Player.RunFor(.35);
        Assert.Equal((1, true), (bar.Share, bar.IsEnabled));
    }

    [Theory]
    [InlineData(default(WexoTrackingStoreType), StoreType.StoreUnknown)]
    [InlineData(WexoTrackingStoreType.FacebookArcade, StoreType.StoreFacebook)]
    [InlineData(WexoTrackingStoreType.Web, StoreType.StoreWeb)]
    [InlineData(WexoTrackingStoreType.NintendoEShop, (StoreType)16)]
    public void Stores_get_the_protocols_numbers(WexoTrackingStoreType store, StoreType expected) =>
        Assert.Equal(expected, store.ToProtobufType());
}
