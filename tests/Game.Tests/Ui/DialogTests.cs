/*
 * Tests dialogs as a player meets them: how questions are answered, how Escape travels through
 * what is open, how rewards are celebrated, and when the island's input is blocked. Most tests
 * open a dialog with Ask, which returns once the dialog is shown but not yet answered. They then
 * act through the virtual player, often with Press, and finish the pending answer to read the
 * result.
 */
using System.Numerics;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Hosting;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Ui.Typing;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Celebrations;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Profile.Accounts;
using Kestrel.Tidewood.Game.Ui.Dialogs;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Game.World.Input;

namespace Kestrel.Tidewood.Game.Tests.Ui;

public sealed class DialogTests : IDisposable
{
    /// <summary>
    /// Frames of a sixtieth of a second, fine enough for tests that hold a button or look at a
    /// display after .3 seconds.
    /// </summary>
    readonly TestIsland island = new(frame: 1 / 60d);

    VirtualPlayer Player => island.Player;

    public void Dispose() => island.Dispose();

    [Fact]
    public void A_question_is_answered_however_it_ends()
    {
        // Only the button for yes gives true. The other ways out, such as Escape, a click beside
        // the dialog or a login event, count as no.
        Assert.True(Ends(() => Press("Quit")));
        Assert.False(Ends(() => Press("Not now")));
        Assert.False(Ends(() => Player.Press(Key.Escape)));
        Assert.False(Ends(() => Player.ClickAt(new(30, 500))));
        Assert.False(Ends(() => Player.Click(Player.Find<SignButton>()!)));
        Assert.False(Ends(() => island.Events.SendEvent(new LoginDetectedEvent())));

        // Opens a new dialog for each way of ending it, so that no answer carries over to the
        // next.
        bool Ends(Action end)
        {
            var answer = Ask(new ConfirmDialog("navigation.exit"));
            end();
            return island.Finish(answer);
        }
    }

    [Fact]
    public void What_cannot_be_undone_takes_a_long_press()
    {
        var answer = Ask(new HoldToConfirmDialog("navigation.exit"));
        var yes = Player.Find<HoldButton>()!.WindowBounds.Center;
        // Half a second is too short. The second of play afterwards shows that the answer doesn't
        // come late either.
        Player.Hold(yes, .5);
        Player.RunFor(1);
        Assert.False(answer.IsCompleted);
        Player.Hold(yes, 1.2);
        Assert.True(island.Finish(answer));
    }

    [Fact]
    public void One_of_many_is_chosen_and_none_by_leaving()
    {
        // The marked number is chosen from the start, so "Choose" alone hands over 40.
        Assert.Equal("40", Answer(marked: 40, () => Press("Choose")));
        Assert.Equal("41", Answer(marked: 40, () => Array.ForEach(["41", "Choose"], Press)));
        Assert.Equal("", Answer(marked: 40, () => Player.Press(Key.Escape)));
        // The numbers run from 1 to 50, so a mark of 0 selects none of them and "Choose" gives the
        // empty answer.
        Assert.Equal("", Answer(marked: 0, () => Press("Choose")));

        string Answer(int marked, Action end)
        {
            // The number serves as the id that comes back as the answer, and as the sort value or
            // amount beside it.
            SelectionData[] numbers = [.. Enumerable.Range(1, 50).Select(number =>
                new SelectionData($"{number}", "", number, IsSelected: number == marked))];
            var answer = island.Start(() => SelectionDialog.ShowSelectionAsync(
                island.Get<IUiStackingService>(), numbers, LocalizerParams.CreateText("skip.title")));
            Player.RunFor(1);
            end();
            return island.Finish(answer);
        }
    }

    [Fact]
    public void Escape_leads_out_of_the_game_but_not_without_a_question()
    {
        Player.RunFor(1);
        Player.Press(Key.Escape);
        Player.Wait<ConfirmDialog>();
        Player.RunFor(1);
        // The second Escape answers the question with no, so the game goes on. Only the third
        // round, ended with "Quit", leaves it.
        Player.Press(Key.Escape);
        Player.RunFor(1);
        Assert.Null(Player.Find<ConfirmDialog>());

        Player.Press(Key.Escape);
        Player.Wait<ConfirmDialog>();
        Press("Quit");
        Player.Until(() => island.Loop.IsQuitting);
    }

    [Fact]
    public void Rewards_are_celebrated_one_by_one_and_then_counted()
    {
        var (gems, coins) = (TestIsland.Design.Constants.HardCurrency, TestIsland.Design.Constants.SoftCurrency);
        var inventory = island.Get<IPlayerInventoryService>();
        var before = inventory.GetAmount(gems);
        var celebration = island.Start(async () =>
        {
            // The inventory gets the new total before the celebration begins. What is shown to the
            // player must lag behind until the rewards are collected.
            inventory.Update([new ItemTransaction(gems, before + 7).ToItemParam()]);
            await island.Get<IRewardCelebrationService>().ShowRewardCelebrationWithPelletDropsAsync(
                [new(new(gems, 7), IsDoubledReward: true), new ItemTransaction(coins, 5)]);
            return true;
        });
        var steps = Player.Wait<RewardCelebrationStepDialog>();
        Player.Press(Key.Escape);
        var stage = Player.Wait<RewardStage>();
        Player.RunFor(.3);
        // After .3 seconds the display stands at 3 and not yet at the full 7.
        Assert.Equal("3|Gems|Click for the next (1 left)", Texts());
        Player.Press(Key.Escape);
        // This early click completes the amount but doesn't move on: the text still says that one
        // reward is left.
        Player.ClickAt(new Vector2(900, 500));
        Assert.Equal("7|Gems|Click for the next (1 left)", Texts());
        // Two rewards need two clicks, the first leading from gems to coins and the second to the
        // summary. The two seconds before each let the display come to rest, so the click isn't
        // spent on hurrying it.
        for (var press = 0; press < 2; press++)
        {
            Player.RunFor(2);
            Player.ClickAt(new Vector2(900, 500));
        }
        var summary = Player.Wait<RewardCelebrationSummaryDialog>();
        Player.Press(Key.Escape);
        Player.RunFor(2);
        // Escape doesn't close the summary; it takes "Collect". Until then the shown gems keep the
        // old amount.
        Assert.False(summary.Ended.IsCompleted);
        Assert.Equal(before, inventory.Shown(gems).Current);
        Press("Collect");
        // Stops at whichever comes first, so that the dialog with the steps is caught if it
        // reappears for a moment while the summary leaves.
        Player.Until(() => !summary.IsInSight || steps.IsInSight);
        Assert.False(steps.IsInSight);
        island.Finish(celebration);
        // The shown amount catches up once the celebration is over.
        Player.Until(() => inventory.Shown(gems).Current == before + 7);

        string Texts() => string.Join('|', stage.All<Label>().Select(label => label.Text.Text));
    }

    [Fact]
    public void A_celebration_waits_for_a_dialog_that_has_come_over_it()
    {
        island.Connect();
        // Made here and passed in, so that the test can watch when it ends.
        var steps = new RewardCelebrationStepDialog();
        // The task is dropped on purpose, as the test follows the dialog and not the celebration's
        // result.
        _ = island.Start(async () =>
        {
            await island.Get<IRewardCelebrationService>().ShowRewardCelebrationWithoutPelletDropsAsync(
                [new ItemTransaction(TestIsland.Design.Constants.SoftCurrency, 5)], steps);
            return true;
        });
        Player.Wait<RewardStage>();
        Player.RunFor(2);
        var question = Ask(new ConfirmDialog("navigation.exit"));
        // Goes to the question on top. The celebration beneath must still be open half a second
        // later, and the next Escape ends it.
        Player.Press(Key.Escape);
        island.Finish(question);
        Player.RunFor(.5);
        Assert.False(steps.Ended.IsCompleted);
        Player.Press(Key.Escape);
        Assert.True(steps.Ended.IsCompleted);
    }

    [Fact]
    public void The_island_takes_no_input_until_the_last_dialog_has_left()
    {
        var input = island.Get<IInputService>();
        var first = Ask(new ConfirmDialog("navigation.exit"));
        var second = Ask(new ConfirmDialog("navigation.exit"));
        // Answered from the top down, as Escape reaches the dialog opened last. The block is
        // checked with two dialogs open and again with one.
        foreach (var answer in new[] { second, first })
        {
            Player.RunFor(1);
            Assert.True(input.IsInputActionBlocked(IslandInput.MoveCamera));
            Player.Press(Key.Escape);
            island.Finish(answer);
        }
        Player.RunFor(1);
        Assert.False(input.IsInputActionBlocked(IslandInput.MoveCamera));

        // With nothing open, Escape brings up the exit question, and that blocks the camera again.
        Player.Press(Key.Escape);
        Player.Wait<ExitDialog>();
        Assert.True(input.IsInputActionBlocked(IslandInput.MoveCamera));
    }

    [Fact]
    public void Escape_leaves_a_text_field_before_it_asks_to_leave_the_game()
    {
        Ask(new SignedOutDialog());
        Player.Click(Player.Find<TextField>()!);
        // Taken by the focused text field, so no exit question appears. The second Escape finds no
        // field in the way.
        Player.Press(Key.Escape);
        Player.RunFor(1);
        Assert.Null(Player.Find<ExitDialog>());
        Player.Press(Key.Escape);
        Player.Wait<ExitDialog>();
    }

    /// <summary>
    /// The slider starts at the minimum, here 1, and half a coin is shown as 1. With a minimum of
    /// 40 above the maximum of 30, it takes 30 and brings 3. The last row goes beyond the range of
    /// int: 3,000,000,001 times 3 is 9,000,000,003.
    /// </summary>
    [Theory]
    [InlineData(1, 40, .5, 1, "1|+1")]
    [InlineData(40, 30, .1, 30, "30|+3")]
    [InlineData(3_000_000_001, 4_000_000_000, 3, 3_000_000_001, "3,000,000,001|+9,000,000,003")]
    public void A_slider_shows_what_the_chosen_amount_brings_and_hands_it_over(
        long min, long max, double rate, long expected, string shown)
    {
        var coins = TestIsland.Design.Constants.SoftCurrency;
        var sold = 0L;
        var panel = new ContextPanelSlider(
            new(1, 2, coins, coins, rate, (min, max), new(600, 900, 50, 50), amount => sold = amount));
        var answer = Ask(panel);
        Assert.Equal(shown, string.Join('|', panel.All<ItemDisplay>().Select(side => side.Amount.Text.Text)));
        Press("Sell");
        island.Finish(answer);
        // Selling without touching the slider must hand over the amount that was displayed.
        Assert.Equal(expected, sold);
    }

    [Fact]
    public void A_condition_hears_only_of_its_own_dialog()
    {
        var heard = new List<bool>();
        var isClosed = new IsDialogOpenScriptableCondition(
            Player.Ui.Stage, UiIdentifier.Of<ConfirmDialog>(), trueWhenOpen: false);
        using var watching = isClosed.Watch(heard.Add);
        Ask(new HoldToConfirmDialog("navigation.exit"));
        Ask(new ConfirmDialog("navigation.exit"));
        Player.Press(Key.Escape);
        Player.RunFor(1);
        // True at first, as the dialog is closed when the watching starts, then false and true as
        // it opens and closes. The other dialog opening adds no entry.
        Assert.Equal([true, false, true], heard);
    }

    /// <summary>
    /// Returns the unfinished answer as soon as the dialog is shown, so the caller can act on it
    /// and then finish the answer.
    /// </summary>
    Task<T?> Ask<T>(View<T> dialog)
    {
        island.Connect();
        var answer = island.Start(() => island.Get<IUiStackingService>().AskAsync(dialog));
        Player.Until(() => dialog.Shown.IsCompleted);
        return answer;
    }

    void Press(string text)
    {
        var label = Player.Wait<Label>(label => label.Text.Text == text);
        // The label may just have appeared. Its bounds are brought up to date first, or the click
        // could go to an old place.
        Player.Ui.LayOut();
        Player.ClickAt(label.WindowBounds.Center);
    }
}
