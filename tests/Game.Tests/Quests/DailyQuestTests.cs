/*
 * Plays the daily quests of a sample island from the player's side: clicks and key presses go
 * through the simulated player, while quest states and the countdown are read from the daily quest
 * service. xUnit builds a new instance for each test, so a test has an island to itself, which
 * Dispose ends. Progress comes from a cheat request in Complete instead of play, and its effect is
 * then awaited or read back. TapCarrier relies on LookAtCarrier to bring the carrier's sign into
 * view before its middle is clicked.
 */
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Island.Signs;
using Kestrel.Tidewood.Game.Island.Ui;
using Kestrel.Tidewood.Game.Island.Visits;
using Kestrel.Tidewood.Game.Quests.Conversations;
using Kestrel.Tidewood.Game.Quests.Daily;
using Kestrel.Tidewood.Game.Services.Tracking;
using Kestrel.Tidewood.Game.Tests.Island;
using Kestrel.Tidewood.Game.Tutorial.Guidances;
using Kestrel.Tidewood.Game.World.Camera;
using Kestrel.Tidewood.Protocol;
using static Kestrel.Tidewood.Protocol.QuestStateType;

namespace Kestrel.Tidewood.Game.Tests.Quests;

public sealed class DailyQuestTests : IDisposable
{
    readonly TestIsland island = new TestIsland(sample: 5).Enter();

    IDailyQuestImpl Quests => island.Get<IDailyQuestImpl>();

    public void Dispose() => island.Dispose();

    [Fact]
    public void The_carrier_explains_them_once_and_collected_errands_complete_the_main_quest()
    {
        TapCarrier();
        island.ClickSettled<Button>(button => button.Parent is ConversationDialog);
        island.Player.Wait<DailyQuestDialog>();
        // The quests leave InProgressNew only after the dialog has come up, so this wait has to
        // come before Escape closes it.
        island.Player.Until(() => !Quests.IsAnyDailyQuestInState(InProgressNew));
        island.Player.Press(Key.Escape);

        // Six quests are active. The first is passed over and four of the other five are
        // completed, so the main quest must not need the last one. The check runs before each
        // completion, that is after 0, 1, 2 and 3 errands. ToList fixes the choice before Complete
        // changes any states.
        foreach (var errand in Quests.GetActiveDailyQuests().Skip(1).Take(4).ToList())
        {
            Assert.False(Quests.CanMainQuestBeCompletedAfterFinishingCompletedQuests());
            Complete(errand);
            island.Player.RunFor(.1);
        }
        island.Player.Until(Quests.CanMainQuestBeCompletedAfterFinishingCompletedQuests);

        var gems = island.Amount("gems");
        TapCarrier();
        // Four errands were completed, so the fifth reward collected is the main quest's own.
        for (var reward = 0; reward < 5; reward++)
        {
            island.ClickSettled<DailyQuestCellView>(entry => entry.Item.QuestState == Completed);
            island.Player.RunFor(.3);
        }
        Assert.True(Quests.IsMainQuestInState(Finished));
        Assert.Equal(gems + 2, island.Amount("gems"));
    }

    [Fact]
    public void The_change_of_day_closes_the_dialog_and_brings_a_new_set_each_time()
    {
        for (var day = 0; day < 2; day++)
        {
            // The task is kept because it ends with the dialog: Finish below gets through only if
            // the change of day closes it.
            var open = Quests.OpenDailyQuestDialogAsync();
            island.Player.Until(() => !Quests.IsAnyDailyQuestInState(InProgressNew));

            island.Player.Sleep(TimeSpan.FromSeconds(Quests.GetRemainingTimeUntilDailyQuestReset()));
            island.Finish(open);

            island.Player.Until(() => Quests.GetActiveDailyQuests().All(quest => quest.State == InProgressNew));
            Assert.Equal(6, Quests.GetActiveDailyQuests().Count);
            // A day has 86,400 seconds, so up to 100 may have passed since the reset.
            Assert.InRange(Quests.GetRemainingTimeUntilDailyQuestReset(), 86_300, 86_400);
        }
    }

    [Fact]
    public void A_reward_is_collected_even_if_another_errand_advances_at_that_moment()
    {
        _ = Quests.OpenDailyQuestDialogAsync();
        island.Player.Until(() => !Quests.IsAnyDailyQuestInState(InProgressNew));
        var errands = Quests.GetActiveDailyQuests().Skip(1).Take(2).ToList();
        Complete(errands[0]);
        island.ClickSettled<DailyQuestCellView>(entry => entry.Item.QuestState == Completed);
        // No time runs between the click on the first reward and this progress, so the two changes
        // overlap.
        Complete(errands[1]);
        island.Player.RunFor(.3);
        var states = Quests.GetActiveDailyQuests().ToDictionary(quest => quest.QuestId, quest => quest.State);
        Assert.Equal([Finished, Completed], errands.Select(errand => states[errand.QuestId]));
    }

    [Fact]
    public void On_a_visit_show_me_leads_home_first()
    {
        island.VisitNewcomer();
        var open = Quests.OpenDailyQuestDialogAsync();
        island.ClickSettled<SignButton>(button => button.FindAbove<DailyQuestCellView>() is not null
            && button.Components.OfType<DialogButtonTrackingHandler>().Any());
        island.Finish(open);

        island.Player.Until(() => !island.Get<IVisitOtherPlayerService>().IsVisitingAnotherPlayer);
        island.Player.Until(() => island.Get<IGuidanceService>().IsShowingGuidance);
    }

    [Fact]
    public void The_sign_gives_way_on_the_map_and_comes_back_afterwards()
    {
        // The same sign is checked before, during and after the map, so it has to be switched off
        // and on again, not replaced.
        var bubble = LookAtCarrier().Find<ReadySign>()!;
        Assert.True(bubble.IsEnabled);

        island.Player.Click(island.Player.Wait<MapHudButton>());
        island.Player.RunFor(4);
        Assert.False(bubble.IsEnabled);

        island.Player.Press(Key.Escape);
        island.Player.RunFor(4);
        Assert.True(bubble.IsEnabled);
    }

    void Complete(QuestParam errand) =>
        island.Ask(new ProgressQuestTasksCheatRequest { QuestId = errand.QuestId, QuestType = errand.Type });

    void TapCarrier() => island.Player.ClickAt(LookAtCarrier().WindowBounds.Center);

    UiNode LookAtCarrier()
    {
        // Single also demands that exactly one carrier stands on the island.
        var carrier = island.Get<Engine.Entities.World>().With<DailyQuestEntityTag>().Single();
        island.Get<IGameCamera>().Place(carrier.Get<WorldPosition>().Value);
        // The sign's place in the window depends on the camera, so callers read its bounds only
        // after this pause.
        island.Player.RunFor(.6);
        return carrier.Get<WorldSign>().Node;
    }
}
