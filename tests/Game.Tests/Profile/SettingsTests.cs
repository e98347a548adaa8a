using Kestrel.Tidewood.Engine.Audio;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Engine.Window;
using Kestrel.Tidewood.Game.Guilds.Projects.Ui;
using Kestrel.Tidewood.Game.Guilds.Ui;
using Kestrel.Tidewood.Game.Profile.Feedback;
using Kestrel.Tidewood.Game.Profile.Settings;
using Kestrel.Tidewood.Game.Profile.Settings.Graphics;
using Kestrel.Tidewood.Game.Profile.Voucher;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Game.Quests;
using Kestrel.Tidewood.Game.Services.Tracking;
using Kestrel.Tidewood.Game.Ui.Elements;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Tests.Profile;

public sealed class SettingsTests
{
    [Fact]
    public void What_is_set_counts_at_once_and_survives_a_kill()
    {
        using var island = new TestIsland();
        var player = island.Player;
        island.OpenSettings("Sound");
        player.ClickAt(player.Find<SettingsDialog>()!.All<Slider>().First().WindowBounds.Center);
        Assert.Equal(.5, island.Get<IAudioService>().GetVolume(AudioBus.Effects), .01);

        player.Press(Key.Escape);
        island.Press("Graphics", "Lush: smooth edges, too", "No limit", "No limit");
        Assert.Equal(2, player.Ui.All<CheckBox>().Count(choice => choice.IsOn));

        player.Press(Key.Escape);
        island.Press("Language", "Deutsch");
        player.Press(Key.Enter);
        island.Read("Lager");
        player.RunFor(1);

        var file = new SaveService(Path.Combine(island.Options.Folders!.Data, "settings.json"));
        using var next = new TestIsland(configure: options => options with { Settings = file });
        Assert.Equal(.5, next.Get<IAudioService>().GetVolume(AudioBus.Effects), .01);
        Assert.Equal(2, next.Get<IGraphicsSettingsService>().GetCurrentQualityLevel());
        Assert.Equal(1000, next.Get<IScreen>().FrameCap);
        next.Read("Lager");
    }

    [Fact]
    public void A_new_text_size_leaves_its_button_under_the_pointer()
    {
        using var island = new TestIsland();
        ((NoScreen)island.Get<IScreen>()).Size = new(1920, 1080); // In a narrow one the dialog can't move along.
        island.Get<WindowSettingsService>().InterfaceSize = 1;
        island.OpenSettings("Graphics");
        var size = island.Player.Wait<InterfaceSizeStepper>();
        var larger = size.All<Pressable>().Last();
        var pointer = larger.WindowBounds.Center;
        for (var expected = 1.1f; expected < 1.35f; expected += .1f)
        {
            island.Player.ClickAt(pointer);
            island.Player.RunFor(1);
            Assert.Equal(expected, island.Get<UiRoot>().PlayersFactor, .01);
            Assert.True(larger.WindowBounds.Contains(pointer));
        }
    }

    [Fact]
    public void The_background_lowers_the_frame_rate_except_once_for_a_video()
    {
        using var island = new TestIsland();
        var screen = (NoScreen)island.Get<IScreen>();
        island.Get<IGraphicsSettingsService>().SetTargetFrameRate(30);
        island.Get<IGraphicsSettingsService>().IgnoreNextBackgroundChange();

        Assert.Equal([30, 30, 15, 30], [CapWhen(true), CapWhen(false), CapWhen(true), CapWhen(false)]);

        int CapWhen(bool isMinimised)
        {
            screen.IsMinimised = isMinimised;
            island.Player.RunFor(.1);
            return screen.FrameCap;
        }
    }

    [Fact]
    public void Gameplay_switches_reach_the_server_and_a_refused_one_turns_back()
    {
        using var island = new TestIsland();
        island.OpenSettings("Gameplay");
        var switches = island.Player.Ui.All<ToggleSlider>().ToList();
        Assert.Equal([true, false, false, false], switches.Select(toggle => toggle.IsOn));

        island.Player.Click(switches[0]);
        island.Player.Click(switches[2]);
        island.Player.RunFor(1);
        var profile = island.Ask(new PlayerProfileRequest { PlayerId = island.Get<IPlayerService>().PlayerId.Current });
        Assert.Equal(PlayerJoinPolicyType.DeclineInvitation, profile.JoinPolicy);
        Assert.Contains(
            new() { Key = "DOUBLE_TAP_SPENDING_COUPONS", Value = "1" }, island.Ask(new KeyValueInfoRequest()).KeyValue);

        island.Wire.RefuseNextCommand(CommandCode.ChangePlayerJoinPolicy, StatusCode.InvalidData);
        island.Player.Click(switches[0]);
        island.Player.RunFor(1);
        Assert.False(switches[0].IsOn);
    }

    [Theory]
    [InlineData(3, "You haven't allowed records")]
    [InlineData(4, "no store page")]
    public void A_rating_leads_on_by_its_stars_and_then_no_longer_stands_out(int stars, string next)
    {
        using var island = new TestIsland();
        island.OpenSettings("Rate");
        island.Player.Click(island.Player.Ui.All<GuildProjectDifficultyItem>().ElementAt(stars - 1));
        island.Press("Rate");
        island.Read(next);
        if (island.Player.Find<FeedbackDialog>() is { } feedback)
            Assert.Equal(WexoTrackingFeedbackSource.RatingFeedback, feedback.FeedbackSource);

        island.Player.Click(island.Player.Find<DialogFrame>()!.CloseButton);
        island.Read("Server time");
        Assert.Equal(Palette.Blue, island.Player.Find<Button>(button => button.Icon == "star")!.Colors);
    }

    [Fact]
    public void A_voucher_is_refused_with_a_reason_or_comes_by_post()
    {
        using var island = new TestIsland();
        island.OpenSettings("Voucher");
        island.Player.RunFor(1);
        island.Player.Press(Key.Escape); // Once is enough while nothing is typed.
        Assert.False(island.IsOpen<VoucherDialog>());

        island.Press("Voucher");
        island.Fill("a hoy");
        island.Press("Redeem");
        island.Read("Nobody here knows this code");
        island.Player.RunFor(4);

        island.Fill("  ahoy ");
        island.Player.Press(Key.Enter);
        island.Read("The gift for AHOY is waiting in your post, which opens at level 3");
        Assert.False(island.IsOpen<VoucherDialog>());
    }

    [Fact]
    public void A_community_link_completes_the_quest_that_asks_for_it()
    {
        using var island = new TestIsland(sample: 11);
        var story = island.Get<IQuestService>().DefaultQuests;
        var id = TestIsland.Design.Quests["wordGetsAround"].Id.Value;

        island.OpenSettings("Community");
        island.Player.Click(island.Player.Wait<CommunityDialog>().FindControl("guildDialog.title")!);

        island.Player.Wait<GuildDialog>();
        island.Player.Until(() => story.TryGetQuestParam(id, out var quest) && quest.State == QuestStateType.Completed);
    }
}
