/*
 * Runs short guidance scripts on a simulated island and checks both what their steps do to the
 * interface and what their conditions report back. Each test enters a TestIsland and passes a
 * script to Show or Finish from TestGuidance. Finish plays the script to its end before returning,
 * while Show leaves it running so that the test can act as the player through island.Player and
 * complete it later with island.Finish. Time passes only as the test lets it, so the delays give
 * views and animations time to settle. Conditions have to be created before the event they should
 * hear, and what a guidance changed is checked again after it has ended.
 */
using System.Numerics;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Typing;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Guilds.Ui;
using Kestrel.Tidewood.Game.Inbox.Ui;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Production;
using Kestrel.Tidewood.Game.Island.Ui.BuildMenu;
using Kestrel.Tidewood.Game.Island.Ui.Recipes;
using Kestrel.Tidewood.Game.Profile;
using Kestrel.Tidewood.Game.Profile.Feedback;
using Kestrel.Tidewood.Game.Quests;
using Kestrel.Tidewood.Game.Quests.Friendships.Dialogs;
using Kestrel.Tidewood.Game.Quests.Npcs;
using Kestrel.Tidewood.Game.Quests.OrderBoards;
using Kestrel.Tidewood.Game.Quests.OrderBoards.Ui.Market;
using Kestrel.Tidewood.Game.Quests.OrderBoards.Ui.Vehicles;
using Kestrel.Tidewood.Game.Shop.Ui;
using Kestrel.Tidewood.Game.Tests.Island;
using Kestrel.Tidewood.Game.Tutorial.Guidances;
using Kestrel.Tidewood.Game.Tutorial.Presentation;
using Kestrel.Tidewood.Game.Tutorial.Steps;
using Kestrel.Tidewood.Game.Ui.Dialogs;
using Kestrel.Tidewood.Game.Ui.Elements;
using Kestrel.Tidewood.Protocol;
using static Kestrel.Tidewood.Game.Tests.Tutorial.TestGuidance;

namespace Kestrel.Tidewood.Game.Tests.Tutorial;

/// <summary>What a guidance does with the interface, and hears from it.</summary>
public sealed class InterfaceStepsTests
{
    [Fact]
    public void A_pointer_waits_for_its_control_and_leaves_only_that_free_until_the_guidance_ends()
    {
        using var island = new TestIsland(sample: 13).Enter();
        var player = island.Player;
        // This guidance ends while its pointer is still waiting for a card that doesn't exist yet.
        // The pointer is discarded rather than awaited, so the half-second delay alone decides the
        // end. An abandoned wait must not put up an arrow once the cards appear.
        Finish(island, guidance =>
        {
            _ = guidance.ShowArrowOnUiElementAction(UiElementType.ConstructionScrollerItem);
            return guidance.DelayAsync(.5);
        });
        var isOver = false;
        var guidance = Show(island, async guidance =>
        {
            await guidance.ShowArrowOnUiElementAction(UiElementType.ConstructionScrollerItem, index: 1);
            await guidance.UntilAsync(() => isOver);
        });
        // No construction card is on screen yet, so neither the abandoned pointer nor the waiting
        // one may have an arrow.
        player.RunFor(.5);
        Assert.Null(player.Find<UiFloatingArrowBehaviour>(IsAtCard));

        player.Press(Key.B);
        var pointer = player.Wait<UiFloatingArrowBehaviour>(IsAtCard);
        var cards = player.Find<ConstructionDialogLayout>()!.All<ConstructionBuildingItemView>().ToList();
        // Index 1 means the second card, counting from zero. The check also tells this arrow from
        // one left by the first guidance, which gave no index.
        Assert.Same(cards[1], pointer.Target);
        player.RunFor(.5);
        // Clicks the place of a card that isn't pointed at. A click that gets through disables the
        // card, as the end of the test shows, so a card still enabled after a second means that
        // the click was held back.
        player.ClickAt(cards[0].WindowBounds.Center);
        player.RunFor(1);
        Assert.True(cards[0].IsEnabled);

        isOver = true;
        Assert.True(island.Finish(guidance));
        player.RunFor(.5);
        Assert.Null(player.Find<UiFloatingArrowBehaviour>(IsAtCard));
        // The same card as before now takes the click, which proves that the block went away with
        // the guidance and that the earlier result wasn't due to the card itself.
        player.Click(cards[0]);
        player.Until(() => !cards[0].IsEnabled);

        bool IsAtCard(UiFloatingArrowBehaviour pointer) => pointer.Target is ConstructionBuildingItemView;
    }

    [Fact]
    public void A_building_is_brought_into_sight_in_its_tab_and_held_there()
    {
        using var island = new TestIsland(sample: 13).Enter();
        var player = island.Player;
        player.Press(Key.B);
        player.Wait<ConstructionBuildingItemView>();
        // Taking a building from the last tab makes sure that its tab isn't the one shown at
        // first, so the condition below starts out false.
        var first = ConstructionTabData.Of(TestIsland.Design, BuildingGroundType.Home).Last().Buildings[0];
        Finish(island, async guidance =>
        {
            Assert.False(guidance.ConstructionTabOfBuildingSelectedCondition(first.Id));
            guidance.SelectConstructionDialogTabForBuildingAction(first);
            Assert.True(guidance.ConstructionTabOfBuildingSelectedCondition(first.Id));
            // Selected and pressed are different questions: the tab is already selected here, yet
            // the pressed condition still needs a selection made after its creation. Repeating the
            // selection on the open tab is enough to make it true.
            var isPressed = guidance.ConstructionTabPressedCondition(first.Id);
            guidance.SelectConstructionDialogTabForBuildingAction(first);
            Assert.True(isPressed.IsTrue);

            await guidance.DelayAsync(.5);
            var list = player.Find<ConstructionBuildingScroller>()!;
            var last = list.Items[^1].Building;
            // Pointing at the last building fails while its card can't be found. After the focus
            // step has scrolled to it, the same call returns the card. The failure also leaves the
            // one error that is checked and cleared after the guidance.
            Assert.Throws<StepFailedException>(() => guidance.ShowArrowOnConstructionScrollerItem(last.Id));
            await guidance.FocusBuildingInConstructionScrollerAction(last.Id);
            guidance.HighlightConstructionScrollerItem(last.Id, shouldHighlightUiElements: true);
            Assert.Contains(Highlights(), highlight => highlight.IsPlaying);
            Assert.Equal(last, guidance.ShowArrowOnConstructionScrollerItem(last.Id).Data.Building);

            guidance.DisableEnableConstructionScrollRectAction(enable: false);
            Assert.False(list.CanScroll);
            var card = guidance.FindUiElementUiRectAction(UiElementType.ConstructionScrollerItem);
            // Scrolling is switched off at this point, yet the step can still move the list. It
            // brings the card to the middle horizontally, within 2 units, once a further frame has
            // passed.
            await guidance.SetScrollPositionAction(
                UiElementType.ConstructionScrollerItem, affectHorizontal: true, smoothTime: .3f);
            await guidance.WaitOneFrameAction();
            Assert.Equal(list.WindowBounds.Center.X, card.WindowBounds.Center.X, tolerance: 2);

            // Returns the list to its start, away from the highlighted building. A highlight still
            // playing on a card shown there would now mark the wrong building.
            list.Scroll = 0;
            await guidance.DelayAsync(.1);
            Assert.DoesNotContain(Highlights(), highlight => highlight.IsPlaying);

            // The query runs anew at each call, so it sees the cards that the list holds at that
            // moment and not those from before a scroll.
            IEnumerable<TimelinePlayer> Highlights() =>
                list.All<ConstructionBuildingItemView>().SelectMany(shown => shown.Components).OfType<TimelinePlayer>();
        });
        Assert.Contains("Could not find a ConstructionScrollerItem", Assert.Single(island.Errors));
        island.Errors.Clear();
        // The script turned scrolling off and never on again, so it is the end of the guidance
        // that gives it back.
        Assert.True(player.Find<ConstructionBuildingScroller>()!.CanScroll);
    }

    [Fact]
    public void A_recipe_that_was_scrolled_away_comes_back_and_can_be_pressed()
    {
        using var island = new TestIsland(sample: 15).Enter();
        var player = island.Player;
        var bakery = island.Building("bakery-3");
        var guidance = Show(island, async guidance =>
        {
            var type = bakery.Get<Building>().Type;
            var first = TestIsland.Design.Levels.Recipes(type.Id)[0];
            // Asked before the building is selected, so the group of the first recipe has to count
            // as selected without any dialog being open.
            Assert.True(guidance.IsRecipeGroupSelectedCondition(type, first.Group));
            guidance.SelectBuildingAction(bakery);
            await guidance.DelayAsync(1);
            var last = player.Find<ProductionItemScrollerController>()!.All<ProductionItemView>().Last();
            // A precondition of the test: the middle of the last recipe must lie outside the
            // scroll area, or pointing at it would prove nothing about scrolling.
            Assert.False(last.FindAbove<ScrollArea>()!.WindowBounds.Contains(last.WindowBounds.Center));
            guidance.ShowArrowOnRecipeScrollerItem(last.Data.Recipe.Id);
            await guidance.UntilAsync(guidance.ButtonClickedCondition(last));
        });
        // Three seconds cover the script's own one-second delay and leave time for the list to
        // bring the recipe into view.
        player.RunFor(3);
        var cards = player.Find<ProductionItemScrollerController>()!.All<ProductionItemView>().ToList();
        // The player now scrolls the list as well. After another second the card must again be
        // where a click at its centre reaches it, because only that click completes the guidance.
        player.Scroll(cards[^1].WindowBounds.Center, 20);
        player.RunFor(1);
        player.ClickAt(cards[^1].WindowBounds.Center);
        Assert.True(island.Finish(guidance));
    }

    [Fact]
    public void One_order_is_shown_alone_and_the_others_come_back_with_the_end()
    {
        using var island = new TestIsland(sample: 13).Enter();
        var boards = island.Get<IOrderBoardService>();
        var all = Shown();
        // With more than two orders at the start, leaving just one is a visible change, and so is
        // their return.
        Assert.True(all.Length > 2);
        Finish(island, async guidance =>
        {
            // The entries are removed before the dialog opens. The order board service itself then
            // reports order 2 alone, so this is more than a matter of what the dialog draws.
            guidance.RemoveOrderBoardEntriesAction(OrderboardSlotType.Market, exemptedOrderId: 2);
            guidance.OpenNonVehicleOrderBoardDialog(OrderboardSlotType.Market);
            var isSelected = guidance.OrderBoardEntrySelectedCondition(2);
            await guidance.DelayAsync(1);
            Assert.Equal([2], Shown());
            guidance.ShowHideOrderBoardEntriesAction(exemptedOrderId: 2);
            guidance.ShowArrowOnOrderEntryAction(2);
            // Presses the second entry, which must be order 2 for the condition to come true.
            // ElementAt throws if the dialog has fewer than two entries, so this relies on the
            // ShowHide step before it.
            _ = island.Player.Find<MarketOrderBoardDialog>()!.All<OrderSelectionEntry>().ElementAt(1).PressAsync();
            await guidance.UntilAsync(isSelected);
        });
        // The script doesn't restore the orders itself. They have to come back when it ends, with
        // the same ids in the same order.
        Assert.Equal(all, Shown());

        // A board that isn't found counts as having no orders, so a missing board fails the length
        // check above instead of throwing here.
        int[] Shown() => boards.TryGetOrdersByOrderBoardId(OrderboardSlotType.Market.Value, out var orders)
            ? [.. orders.Select(order => order.OrderId)]
            : [];
    }

    [Fact]
    public void A_crate_is_read_opened_and_pressed_and_a_button_is_covered()
    {
        using var island = new TestIsland(sample: 13).Enter();
        Finish(island, async guidance =>
        {
            guidance.OpenOrderBoardDialogAction(OrderboardSlotType.Ship);
            await guidance.DelayAsync(1);
            var crate = guidance.FindUiElementUiRectAction(UiElementType.ShipOrderBoardRowOne).Find<OrderBoardItem>()!;
            Assert.Equal(1, guidance.GetOrderBoardItemDataFromUiRectObjectAction(crate).OrderId);

            guidance.ShowOrderBoardContextPanelAction(crate);
            await guidance.DelayAsync(.5);
            // Completes the panel opened by the step above, so that the panel found after the
            // triggered click can only have come from that click.
            island.Player.Find<OrderBoardContextPanel>()!.CompleteWithDefault();
            await guidance.DelayAsync(.5);
            guidance.TriggerClickOnOrderBoardCrate(crate);
            await guidance.DelayAsync(.5);
            Assert.NotNull(island.Player.Find<OrderBoardContextPanel>());
            guidance.CloseAllDialogsAction();
        });

        var hasClicked = Show(island, async guidance =>
        {
            // The cover lies over the build button and takes its clicks. The test clicks the
            // centre of the real button, yet it is the cover's condition that comes true and the
            // construction dialog stays shut.
            var cover = guidance.SpawnFakeButtonAtUiRectAction(
                guidance.FindUiElementUiRectAction(UiElementType.HudConstructionDialogButton));
            await guidance.UntilAsync(guidance.ButtonClickedCondition(cover));
        });
        island.Player.RunFor(1);
        island.Player.ClickAt(island.Player.Find<BuildButton>()!.WindowBounds.Center);
        Assert.True(island.Finish(hasClicked));
        island.Player.RunFor(.5);
        Assert.Null(island.Player.Find<ConstructionDialogLayout>());
    }

    [Fact]
    public void A_cutscene_is_waited_for_each_time_and_a_cut_off_one_leaves_nothing()
    {
        using var island = new TestIsland().Enter();
        var stage = island.Player.Ui.Add(new UiNode());
        // The timeline lasts 2 seconds and scales the stage from 1 to 3, so the scale tells how a
        // run ended: 3 after a full run, 1 after one that was cut off.
        var director = stage.Add(new TimelinePlayer
        {
            Timeline = new(2)
            {
                Tracks = [Track.Keys(stage, ObjectProperties.Scale, new(0, Vector3.One), new(2, new(3)))],
            },
        });
        // The second run starts with the director already at its end. It must play from the
        // beginning again, so after 1.5 of its 2 seconds it can't be complete yet.
        for (var run = 0; run < 2; run++)
        {
            var cutscene = Show(island, guidance => guidance.PlayGameCutsceneAction(director));
            island.Player.RunFor(1.5);
            Assert.False(cutscene.IsCompleted);
            Assert.True(island.Finish(cutscene));
            Assert.Equal(new(3), stage.Scale);
        }

        // The guidance ends halfway through the 2 seconds. The scale must go back to 1, the value
        // of the first key, and neither stay in between nor return to the 3 left by the previous
        // run.
        Finish(island, guidance =>
        {
            _ = guidance.PlayGameCutsceneAction(director);
            return guidance.DelayAsync(1);
        });
        Assert.Equal(Vector3.One, stage.Scale);

        // A conversation that can't be found makes the guidance fail: Finish returns false and one
        // error is recorded, which is cleared because it was expected.
        Assert.False(island.Finish(Show(island, guidance => guidance.ShowConversationAction("nobody's"))));
        Assert.Single(island.Errors);
        island.Errors.Clear();
    }

    [Fact]
    public void Every_dialog_opens_and_closes_without_the_player()
    {
        using var island = new TestIsland(sample: 15).Enter();
        Opens<InboxDialog>(guidance => guidance.OpenInboxDialogAction());
        Opens<PlayerProfileDialog>(guidance => guidance.OpenOwnPlayerProfileDialogAction());
        Opens<View>(guidance => guidance.OpenGuildDialogAction());
        // First throws if no resident has an occupation with a ticket other than 0, so the test
        // depends on sample 15 containing one.
        var resident = island.Get<Engine.Entities.World>().With<NpcActiveOccupation>()
            .First(npc => npc.Get<NpcActiveOccupation>().ActiveOccupation.OccupationTicket != 0);
        Opens<FriendshipDialog>(guidance => guidance.OpenFriendshipDialogAction(resident.Get<Npc>().Id));
        Opens<ShopDialog>(guidance => guidance.OpenShopDialogAction());
        Opens<View>(guidance => guidance.OpenOrderBoardDialogAction(OrderboardSlotType.Ship));
        Opens<SingleButtonDialog>(guidance => guidance.OpenDialogAction(new SingleButtonDialog("rating.noStore")));

        // The opened condition is created before the dialog is opened, so that it hears the
        // opening. The closed condition is created while the dialog is in front and must start out
        // false, or the final wait would pass without anything being closed. With View as the
        // type, the check only asks that some view is in front.
        void Opens<TView>(Action<GuidanceController> open) where TView : View => Finish(island, async guidance =>
        {
            var isOpen = guidance.UiViewOpenedCondition(UiStackingCategory.Dialog);
            open(guidance);
            await guidance.UntilAsync(isOpen);
            await guidance.DelayAsync(1);
            Assert.IsAssignableFrom<TView>(island.Get<IUiStackingService>().Front);
            var isClosed = guidance.UiViewClosedCondition(UiStackingCategory.Dialog);
            Assert.False(isClosed.IsTrue);
            guidance.CloseAllDialogsAction();
            await guidance.UntilAsync(isClosed);
        });
    }

    [Fact]
    public void The_newest_letter_of_a_kind_is_found_and_selected()
    {
        using var island = new TestIsland().Enter();
        Send();
        // Lets time pass between two letters of the same type, so that one of them is clearly the
        // newest.
        island.Player.RunFor(2);
        var newest = Send();
        Finish(island, async guidance =>
        {
            guidance.OpenInboxDialogAction();
            await guidance.DelayAsync(1);
            var letter = guidance.FindNewestInboxMessageOfTypeWithAttachmentStateAction(
                InboxMessageType.ShipCompletedMessage);
            guidance.SelectInboxTitleAction(
                letter, guidance.FindUiElementUiRectAction(UiElementType.InboxDialogTitleScroller));
        });
        // The id comes from the reply to the second request, so selecting the earlier letter would
        // fail here.
        Assert.Equal(newest, island.Player.Find<InboxTitleScrollerController>()!.SelectedMessageId);

        long Send() => island.Ask(new SendInboxMessageCheatRequest
        {
            MessageType = InboxMessageType.ShipCompletedMessage, AttachmentItem = { TestIsland.Item("wheat", 1) },
        }).MessageId;
    }

    [Fact]
    public void Words_that_may_be_skipped_wait_for_a_tap_but_not_when_others_take_their_place()
    {
        using var island = new TestIsland().Enter();
        var words = new TutorialWidgetProperties(new(Character.Odile), "conversations.theLastFerry.2")
        {
            AllowSkip = true, SkipDelay = 1,
        };
        var isSkipped = false;
        var said = Show(island, async guidance =>
        {
            await guidance.ShowTutorialWidgetAction(words);
            isSkipped = true;
            // Keeps the guidance running after the words are gone, until a dialog opens. The click
            // on the build button further down provides that dialog, and it can only do so if the
            // widget no longer covers the button.
            await guidance.UntilAsync(guidance.UiViewOpenedCondition(UiStackingCategory.Dialog));
        });
        island.Player.RunFor(.5);
        island.Player.ClickAt(new(500, 500)); // Shows the whole text.
        // This second tap comes before SkipDelay has passed, so it must not skip the words.
        island.Player.ClickAt(new(500, 500));
        island.Player.RunFor(1);
        // By now the delay is over, but the key press belongs to the active text field. Typing a
        // space must not skip the words, whereas a tap after the field is gone does.
        var field = island.Player.Ui.Add(new TextField());
        field.ActivateInputField();
        island.Player.Press(Key.Space);
        island.Player.RunFor(.5);
        Assert.False(isSkipped);
        field.Destroy();
        island.Player.ClickAt(new(500, 500));
        island.Player.Until(() => isSkipped);
        island.Player.ClickAt(island.Player.Find<BuildButton>()!.WindowBounds.Center); // Nothing covers it any more.
        Assert.True(island.Finish(said));
        island.Player.Press(Key.Escape);

        Finish(island, guidance =>
        {
            // Only the first task is returned, and nobody taps. The guidance can therefore end
            // only if the second widget, which can't be skipped, completes the first one by taking
            // its place.
            var first = guidance.ShowTutorialWidgetAction(words);
            _ = guidance.ShowTutorialWidgetAction(words with { AllowSkip = false });
            return first;
        });
    }

    [Fact]
    public void The_survey_page_opens_only_with_consent_and_the_log_doesnt_name_the_player()
    {
        const string Page = "https://example.org/survey";
        using var content = new ContentCopy();
        // Replace changes nothing if the settings don't contain exactly this empty entry. The
        // address would then stay unset and the comparison at the end would fail.
        content["texts/en/settings.json"] = content["texts/en/settings.json"]
            .Replace("\"survey.url\": \"\"", $"\"survey.url\": \"{Page}\"");
        string? opened = null;
        // Stands in for opening a browser: it records the last argument as the address and reports
        // success as long as that isn't empty.
        var links = new Links((_, arguments) => Task.FromResult((opened = arguments[^1]) != ""));
        using (var island = new TestIsland(
            configure: options => options with { Links = links, Content = content.FullName }).Enter())
        {
            // The script finishes at once without waiting for an answer, so the question must
            // outlive the guidance that asked it.
            Finish(island, guidance =>
            {
                guidance.OpenUrlAction();
                return Task.CompletedTask;
            });
            var question = island.Player.Wait<ConfirmDialog>();
            Assert.Null(opened);
            question.Complete(true);
            island.Player.Until(() => opened is not null);
            Assert.Equal(Page + "?usp=pp_url&entry.2071880524=1&entry.29524838=1", opened);
            // The opened address carries added parameters, but the logged line has to end with the
            // bare page.
            Assert.Contains(island.Lines, line => line.EndsWith($"Opening URL: {Page}"));
        }
    }

    [Fact]
    public void Questions_remember_what_they_have_heard_since_they_were_asked()
    {
        using var island = new TestIsland().Enter();
        var field = island.Building("field-1");
        var recipe = TestIsland.Design.Levels.Recipes(field.Get<Building>().Type.Id)[0];
        Finish(island, async guidance =>
        {
            var isCompleted = guidance.QuestStateChangedCondition(questId: 12);
            // The answer follows the events one by one: quest 13 completed leaves it false, quest
            // 12 completed makes it true, and a later event for quest 13 turns it false again. It
            // isn't kept once true, so a script has to look at it in time.
            guidance.Stage.Events.SendEvent(Completed(13));
            Assert.False(isCompleted.IsTrue);
            guidance.Stage.Events.SendEvent(Completed(12));
            Assert.True(isCompleted.IsTrue);
            guidance.Stage.Events.SendEvent(Completed(13) with { CurrentState = QuestStateType.InProgress });
            Assert.False(isCompleted.IsTrue);

            guidance.PreselectBestRecipeOnBuildingAction(recipe.Reward[0].Item, field);
            var production = guidance.Get<IProductionService>();
            // The preselection is given only an item and a building. It is checked through the
            // recipe remembered for the recipe's building group.
            Assert.True(production.TryGetLastSelectedRecipeId(recipe.BuildingGroupId, out var selected));
            Assert.Equal(recipe.Id, selected);

            // Collects what may already be on the field, so that the new production can start and
            // the readiness checked at the end belongs to it.
            await production.TryCollectProductAsync(field);
            // Both conditions are created before the start so that they can hear it. Straight
            // afterwards only the started one is true, and the finished one has to wait for the
            // production to run its time.
            var (isStarted, isFinished) =
                (guidance.ProductionStartedCondition(), guidance.ProductionFinishedCondition(recipe.Id));
            await production.StartProductionAsync(field, recipe, 1);
            Assert.True(isStarted.IsTrue);
            Assert.False(isFinished.IsTrue);
            await guidance.UntilAsync(isFinished);
            Assert.True(field.IsBuildingReadyToCollect);
        });

        QuestStateChangedEvent Completed(int quest) =>
            new(quest, QuestStateType.InProgress, QuestStateType.Completed, IsNewlyAddedQuest: false);
    }
}
