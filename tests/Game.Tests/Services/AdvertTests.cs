/*
 * Shows rewarded videos to a virtual player and checks what the caller is told: true if the video
 * was watched, false if not. Offer puts up a button whose callback fills answers, while Show asks
 * the service directly and hands back the running task; Watch then plays the viewer who waits and
 * collects. Faults are set on the local networks before the step that should meet them. Tests of
 * the default back end run on a TestIsland, those of the others on a ScriptedGame.
 */
using Kestrel.Tidewood.Design.Services;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core.Application;
using Kestrel.Tidewood.Game.Profile.PlayerActionCounters;
using Kestrel.Tidewood.Game.Services;
using Kestrel.Tidewood.Game.Services.Adverts;
using Kestrel.Tidewood.Game.Services.Adverts.Networks;
using Kestrel.Tidewood.Game.Services.Adverts.Ui;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Services.Consent;
using Kestrel.Tidewood.Game.Ui.Dialogs;
using Kestrel.Tidewood.Game.Ui.Elements;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Tests.Services;

public sealed class AdvertTests
{
    static readonly AdvertisementPlacement Treat =
        TestIsland.Design.AdvertisementPlacements[AdvertisementPlacement.LuckyTreat];

    /// <summary>
    /// Filled by the callback that Offer sets. xUnit makes a new instance for each case, so a case
    /// starts with an empty list.
    /// </summary>
    readonly List<bool> answers = [];

    [Theory]
    [InlineData("watched", true)]
    [InlineData("resumed", true)]
    [InlineData("covered", true)]
    [InlineData("given up", false)]
    [InlineData("closed by force", false)]
    [InlineData("not displayed", false)]
    [InlineData("thrown", false)]
    public void However_a_video_ends_the_button_answers_once_and_the_next_one_works(string end, bool isWatched)
    {
        using var island = new TestIsland(frame: 1 / 60d);
        var (player, mediation) = (island.Player, island.Get<LocalAdMediation>());
        var button = Offer(island);
        mediation.ShowFault = end switch
        {
            "not displayed" => LayerFault.ReportsError,
            "thrown" => LayerFault.Throws,
            _ => LayerFault.None,
        };

        // A frame lasts 1/60 s, about .017, so the second click comes little more than a frame
        // after the first. It must not lead to a second answer.
        player.DoubleClickAt(button.WindowBounds.Center, pause: .02);
        player.RunFor(2);
        if (end is "resumed" or "given up")
        {
            player.Press(Key.Escape);
            var question = player.Wait<GenericConfirmationDialog>();
            player.RunFor(6);
            player.Click(question.FindControl(end == "resumed" ? "adverts.giveUp.no" : "adverts.giveUp.yes")!);
            player.RunFor(1);
            // The six seconds passed with the question open and must not count as watching, so
            // collecting isn't possible yet. After giving up, the control may be gone altogether;
            // null fails the pattern too.
            Assert.False(player.Ui.FindControl("adverts.collect") is Pressable { IsAvailable: true });
        }
        if (end == "covered")
        {
            var views = island.Get<IUiStackingService>();
            var news = island.Start(() => views.AskAsync(new SingleButtonDialog("guildDialog.full")));
            player.RunFor(1);
            // Escape has to reach the dialog on top and not the video below, which would answer
            // with the question about giving up.
            player.Press(Key.Escape);
            island.Finish(news);
            player.RunFor(1);
            Assert.Null(player.Find<GenericConfirmationDialog>());
        }
        // Closes the whole Dialog category. The button sits in Chat, so it survives and can be
        // clicked again below.
        if (end == "closed by force") island.Get<IUiStackingService>().ForceClose(UiStackingCategory.Dialog);
        if (isWatched) Watch(island);
        player.RunFor(1);
        Assert.Equal([isWatched], answers);
        if (end == "thrown") Assert.True(island.Errors.TryDequeue(out _));

        // The same button is used again without the fault: however the first video ended, nothing
        // of it may block the second.
        mediation.ShowFault = LayerFault.None;
        player.Click(button);
        Watch(island);
        player.Until(() => answers.Count == 2);
        Assert.True(answers[1]);
    }

    [Fact]
    public void A_video_is_tracked_and_a_second_one_meanwhile_is_refused()
    {
        using var island = new TestIsland();
        island.Allow(ConsentCategory.Performance, ConsentCategory.Attribution, ConsentCategory.CloudServicesAnalytics);
        var first = Show(island);
        // The first video is still open, so the second call has to end by itself with false and
        // log an error. The first goes on unharmed and is watched afterwards.
        Assert.False(island.Finish(Show(island)));
        Assert.True(island.Errors.TryDequeue(out var error) && error.Contains("last video has not finished"));
        Watch(island);

        Assert.True(island.Finish(first));
        Assert.Equal(["1", "-1", "2", "1", "-1", "3"], island.Recorded("tracking", "actionType"));
        Assert.Equal(["ad_revenue"], island.Recorded("attribution", "name"));
        Assert.Equal(["ad_impression"], island.Recorded("analytics", "name"));
    }

    [Fact]
    public void Failing_loads_pause_longer_and_longer_while_the_countdown_stands_in()
    {
        using var island = new TestIsland(connects: false);
        var mediation = island.Get<LocalAdMediation>();
        // Set before connecting, so that the very first load fails as well.
        mediation.LoadFault = LayerFault.ReportsError;
        island.Connect();

        var pauses = new List<double>();
        // Measures the time from one load to the next. Polling every quarter second is a little
        // late, which rounding removes: a pause seen as 4.25 counts as 4. The first value runs
        // from before the first load and is skipped; the other six double from 4 up to 64 and stay
        // there.
        for (var (loads, since) = (mediation.Loads, island.Loop.Now); pauses.Count < 7; loads = mediation.Loads)
        {
            while (mediation.Loads == loads) island.Player.Sleep(TimeSpan.FromSeconds(.25));
            pauses.Add(Math.Round(island.Loop.Now - since));
            since = island.Loop.Now;
        }
        Assert.Equal([4, 8, 16, 32, 64, 64], pauses.Skip(1));

        // Loading still fails here, yet a video can be shown and watched to the end.
        var shown = Show(island);
        Watch(island);
        Assert.True(island.Finish(shown));
    }

    [Theory]
    [InlineData(nameof(AdvertisementBackEnd.DirectVideo), true)]
    [InlineData(nameof(AdvertisementBackEnd.DirectVideo), false)]
    [InlineData(nameof(AdvertisementBackEnd.EngineEditor), true)]
    [InlineData(nameof(AdvertisementBackEnd.EngineEditor), false)]
    public void The_other_back_ends_answer_too(string backEnd, bool works)
    {
        // Disposing the game asserts that no error was logged, so a video that fails as told here
        // has to answer false without logging one.
        using var game = new ScriptedGame(new AdvertisementFeature(Enum.Parse<AdvertisementBackEnd>(backEnd)));
        var adverts = game.Get<AAdvertisementService>();
        adverts.Initialize();
        if (adverts is EngineEditorAdvertisementService editor) editor.SucceedVideoAdWatch = works;
        else game.Get<LocalDirectVideoNetwork>().ShowFault = works ? LayerFault.None : LayerFault.ReportsError;

        var shown = adverts.ShowRewardedVideoAdAsync(Treat);
        game.Player.RunFor(5.5);
        game.Player.Press(Key.Enter);
        game.Player.Until(() => shown.IsCompleted);
        Assert.Equal(works, shown.Result);
    }

    [Fact]
    public void The_button_follows_the_daily_limit_and_says_when_that_ends()
    {
        using var island = new TestIsland();
        var button = Offer(island);
        // The limit is reached at 3, and 2 leaves one video. Going from 3 down to 2 also shows
        // that a disabled button recovers.
        foreach (var (count, look) in new[] { (3, VideoButtonLook.Disabled), (2, VideoButtonLook.Watchable) })
        {
            var cheat = new SetActionCounterCheatRequest { BalancingId = Treat.ActionCounterId!.Value.Value };
            cheat.Counter = count;
            // The server's answer to the cheat is handed to the service by the test, so the
            // button's look can be checked right after it.
            island.Get<IPlayerActionCountersService>().SetPlayerActionCounter(island.Ask(cheat).ActionCounter);
            Assert.Equal(look, button.CurrentLook);
            if (look == VideoButtonLook.Watchable) continue;
            island.Player.Click(button);
            Assert.Matches(@"in \d+ (h|min|s)\b", island.Player.Wait<FloatingText>().Text.Text);
        }
    }

    [Fact]
    public void With_adverts_switched_off_there_is_no_video()
    {
        var plugins = new PluginInitializationStatusService(ShouldAdvertisementServiceInitialize: false);
        using var island = new TestIsland(configure: options => options with { Plugins = plugins });
        Assert.Equal(VideoButtonLook.Disabled, Offer(island).CurrentLook);
        // No Watch is needed: the call has to end with false by itself.
        Assert.False(island.Finish(Show(island)));
    }

    /// <summary>
    /// Returns while the video is still running, so that the caller can act during it. It bypasses
    /// the button and leaves answers alone.
    /// </summary>
    static Task<bool> Show(TestIsland island) =>
        island.Start(() => island.Get<IAdvertisementService>().ShowRewardedVideoAdAsync(Treat));

    static void Watch(TestIsland island)
    {
        // The control is there before it can be used, so finding it isn't enough: the click has to
        // wait for IsAvailable.
        var collect = (Pressable)island.Player.Wait<InGameAdvertisementDialog>().FindControl("adverts.collect")!;
        island.Player.Until(() => collect.IsAvailable);
        island.Player.Click(collect);
    }

    VideoAdvertisementButton Offer(TestIsland island)
    {
        var button = new VideoAdvertisementButton(Treat.Id) { Align = Align.Center };
        island.Player.Ui[UiStackingCategory.Chat].Add(button);
        button.SetAsynchronousAdWatchedCallback(isWatched =>
        {
            answers.Add(isWatched);
            return Task.CompletedTask;
        });
        // Gives the new button a second of frames before callers read its bounds or look.
        island.Player.RunFor(1);
        return button;
    }
}
