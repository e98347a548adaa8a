using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Celebrations;
using Kestrel.Tidewood.Game.Events.LuckyTreats;
using Kestrel.Tidewood.Game.Events.LuckyTreats.Ui;
using Kestrel.Tidewood.Game.Inbox;
using Kestrel.Tidewood.Game.Island.Taps;
using Kestrel.Tidewood.Game.Progression.Names;
using Kestrel.Tidewood.Game.Services.Adverts.Ui;
using Kestrel.Tidewood.Game.Tests.Island;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Inputs;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Tests.Events;

public sealed class DoghouseTests
{
    [Fact]
    public void Before_its_level_the_doghouse_only_says_when_it_opens()
    {
        using var island = new TestIsland(sample: 12).Enter();

        TapDoghouse(island);

        island.Player.Wait<FloatingText>();
        Assert.Null(island.Player.Find<LuckyTreatDialog>());
        Assert.False(island.Get<ILuckyTreatService>().ShouldShowLuckyTreatBadge());
    }

    [Fact]
    public void While_the_tutorial_blocks_the_doghouse_its_sign_opens_nothing()
    {
        using var island = new TestIsland(sample: 13).Enter();
        var player = island.Player;
        player.RunFor(.5);
        var doghouse = Assert.Single(island.Get<Engine.Entities.World>().With<DoghouseTag>());
        island.FlyToAndTap(doghouse.Set<IgnoreInteractionBecauseOfTutorialTag>());

        player.ClickAt(player.Wait<LuckyTreatIndicatorIconHandler>().WindowBounds.Center);
        player.RunFor(1);
        Assert.Null(player.Find<LuckyTreatDialog>());

        doghouse.Remove<IgnoreInteractionBecauseOfTutorialTag>();
        player.ClickAt(player.Wait<LuckyTreatIndicatorIconHandler>().WindowBounds.Center);
        player.Wait<LuckyTreatDialog>();
    }

    [Fact]
    public void Each_video_feeds_the_dog_and_calls_for_the_next_until_midnight_brings_new_ones()
    {
        using var island = new TestIsland(sample: 13).Enter();
        var (player, treats) = (island.Player, island.Get<ILuckyTreatService>());
        var counter = TestIsland.Design.PlayerActionCounters["treatVideos"];
        island.Ask(new SetActionCounterCheatRequest { BalancingId = counter.Id.Value, Counter = counter.Counter - 2 });
        Assert.True(treats.ShouldShowLuckyTreatBadge());

        TapDoghouse(island);
        player.Wait<LuckyTreatDialog>();
        Assert.False(treats.ShouldShowLuckyTreatBadge());
        WatchVideo();
        Assert.True(treats.ShouldShowLuckyTreatBadge());
        WatchVideo();

        Assert.Null(player.Find<VideoAdvertisementButton>());
        Assert.Equal(0, island.Amount("luckyTreat"));
        Assert.False(treats.CanClaimLuckyTreat(treats.RegularLuckyTreatResourceBalancingAsset.Id, out var seconds));
        player.Sleep(TimeSpan.FromSeconds(seconds));
        player.Wait<VideoAdvertisementButton>();
        Assert.True(treats.ShouldShowLuckyTreatBadge());

        void WatchVideo()
        {
            island.ClickSettled<VideoAdvertisementButton>();
            player.Wait<InGameAdvertisementDialog>();
            player.RunFor(5.2);
            player.Press(Key.Enter);
            Celebrate(island);
        }
    }

    [Fact]
    public void A_waiting_letter_goes_into_the_inventory_and_of_later_ones_a_single_treat_is_used()
    {
        using var island = new TestIsland(sample: 13).Enter();
        island.Player.RunFor(1);
        Assert.Equal(1, island.Amount("communityTreat"));
        Assert.Null(island.Player.Find<RewardCelebrationStepDialog>());

        island.Ask(new SendInboxMessageCheatRequest
        {
            MessageType = InboxMessageType.FreeLuckyTreatMessage,
            AttachmentItem = { TestIsland.Item("communityTreat", 2) },
        });
        Celebrate(island);

        Assert.Equal(2, island.Amount("communityTreat"));
        Assert.Empty(island.Get<IInboxService>()
            .GetInboxMessageTitles(title => title.MessageType == InboxMessageType.FreeLuckyTreatMessage));
    }

    [Fact]
    public void A_refused_name_can_be_corrected_and_a_new_one_whose_answer_was_lost_is_used_in_all_texts()
    {
        using var island = new TestIsland(sample: 13).Enter();
        var player = island.Player;
        TapDoghouse(island);
        island.ClickSettled<Button>(button => button.Icon == "pencil");
        player.Wait<ChangeDogNameDialog>();
        player.RunFor(.6);

        player.Type("Admin");
        player.Press(Key.Enter);
        player.Wait<FieldRefusal>();
        player.Wait<ValidatedInputField>().SetTextWithoutNotify(" Pickle ");
        island.LoseAnswer(() => player.Click(player.Wait<ChangeNameLayout>().Confirm));
        player.Until(() => player.Find<ChangeDogNameDialog>() is null);

        Assert.StartsWith("Pickle rode", island.Get<ILocalizationService>().Text("doghouse.info.text"));
        Assert.Equal("Pickle", Assert.Single(island.Ask(new PlayerGameStateRequest()).Renamable).Name);
    }

    static void TapDoghouse(TestIsland island)
    {
        island.Player.RunFor(.5);
        island.FlyToAndTap(Assert.Single(island.Get<Engine.Entities.World>().With<DoghouseTag>()));
    }

    static void Celebrate(TestIsland island)
    {
        island.Player.Wait<RewardCelebrationStepDialog>();
        island.Player.RunFor(3.5);
        island.Player.Press(Key.Enter);
        island.Player.Until(() => island.Player.Find<RewardCelebrationStepDialog>() is null);
    }
}
