/*
 * Tests small displays and buttons on their own: item needs, skip timers, buttons that cost gems,
 * input fields, animated numbers and scrolling rewards. Show puts a control in the middle of the
 * HUD and lets it settle, and Own sets the gems the player has. Actions and ended timers count up
 * the field done, which the tests read to see whether something happened, and how often.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Fishing;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Ui.Buttons;
using Kestrel.Tidewood.Game.Ui.Dialogs;
using Kestrel.Tidewood.Game.Ui.Displays;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Inputs;

namespace Kestrel.Tidewood.Game.Tests.Ui;

public sealed class DisplayTests : IDisposable
{
    static readonly InventoryItemData Gems = TestIsland.Design.Constants.HardCurrency;

    readonly TestIsland island = new();
    /// <summary>
    /// Starts at 0 in each test, as xUnit makes a new instance of the class for every test case.
    /// </summary>
    int done;

    public void Dispose() => island.Dispose();

    [Fact]
    public void What_is_needed_is_ticked_as_soon_as_it_is_there()
    {
        // With the empty list the gems, too, are shown with the owned amount, as in "1,000/1,000".
        var need = Show(new ItemRequirementDisplay(new(Gems, 1000)) { DoNotShowInventoryValueResources = [] });
        Assert.Null(need.Find<SignView>());
        Own(1000);
        Assert.NotNull(need.Find<SignView>());
        Assert.Equal("1,000/1,000", need.Find<Label>()!.Text.Text);
    }

    [Fact]
    public void Waiting_gets_cheaper_and_nobody_pays_for_nothing()
    {
        Own(100);
        // With 2410 seconds left the skip costs 3 gems. Thirty seconds later 2380 are left and it
        // costs 2, without anything being set anew.
        var now = island.Get<ITimeService>().CurrentUtcTimestampInt;
        var button = Show(new SkipButton(SkipTimerType.Construction, now + 2410) { Action = () => done++ });
        Assert.Equal(3, button.Cost?.Amount);
        island.Player.RunFor(30);
        Assert.Equal(2, button.Cost?.Amount);

        island.Player.Click(button);
        // The first click opens the confirmation, whose own skip button carries out the action.
        island.Player.Click(island.Player.Wait<SkipTimerConfirmationDialog>().Find<SkipButton>()!);
        island.Player.RunFor(1);
        Assert.Equal(1, done);

        // Now the confirmation is left unanswered. When the minute is over it closes by itself,
        // the button can't be used any more, and done stays at 1, so nothing was paid.
        button.EndTimestamp = island.Get<ITimeService>().CurrentUtcTimestampInt + 60;
        island.Player.Click(button);
        island.Player.Wait<SkipTimerConfirmationDialog>();
        island.Player.Until(() => island.Player.Find<SkipTimerConfirmationDialog>() is null, limit: 120);
        Assert.False(button.IsAvailable);
        Assert.Equal(1, done);
    }

    /// <summary>
    /// An empty view to hold the button, so that it lies in the stack of views and a dialog can
    /// come over it.
    /// </summary>
    sealed class Page : View<bool>;

    [Fact]
    public void Gems_take_a_second_press_if_the_player_wants_that_but_no_double_click()
    {
        Own(100);
        var button = new CostButton { Cost = new(Gems, 5), Action = () => done++, Align = Align.Center };
        var views = island.Get<IUiStackingService>();
        views.Open(new Page { Children = [button] });
        // The setting is still off, so one press pays at once.
        Assert.Equal(1, Press());
        island.Start(async () =>
        {
            await island.Get<IGameSettingsService>()
                .UpdateDoubleTapSettingAsync(DoubleTapButtonType.SpendingGems, true);
            return true;
        });
        // Followed at once by the click in Press, which makes a double click. It must count as a
        // first press and not as the confirmation, so done stays at 1.
        island.Player.Click(button);
        Assert.Equal(1, Press());
        // Comes a second later and confirms. The press after it begins a new pair and pays nothing
        // yet.
        Assert.Equal(2, Press());
        Assert.Equal(2, Press());
        var other = views.Open(new ExitDialog());
        island.Player.RunFor(5);
        other.CloseInBackground();
        island.Player.RunFor(1);
        // After the dialog has come and gone, the earlier press no longer counts. This one is a
        // first press again.
        Assert.Equal(2, Press());

        int Press()
        {
            island.Player.Click(button);
            island.Player.RunFor(1);
            return done;
        }
    }

    [Fact]
    public void Quick_clicks_pay_for_nothing_that_has_come_up_since_the_first()
    {
        Own(100);
        var buy = new CostButton { Cost = new(Gems, 5), Action = () => done++, Align = Align.Center };
        var layer = island.Player.Ui[UiStackingCategory.Hud];
        // The pointer stays where it is. The first click adds the cost button at the same place,
        // so the later ones land on that.
        island.Player.PointAt(Show(new Button { Icon = "yes", Action = () => layer.Add(buy) }).WindowBounds.Center);
        island.Player.RunFor(1);
        for (var click = 0; click < 4; click++)
        {
            island.Player.Press(Key.MouseLeft);
            island.Player.RunFor(.35);
        }
        // The button is enabled, so the three clicks .35 seconds apart were held back for being
        // quick, not because it was out of use.
        Assert.Equal((true, 0), (buy.IsEnabled, done));
        // Makes .95 seconds since the last click, enough of a pause for the next one to pay.
        island.Player.RunFor(.6);
        island.Player.Press(Key.MouseLeft);
        island.Player.Until(() => done == 1);
    }

    /// <summary>
    /// Gems show the need alone, wheat what is there as well. With all options set, wheat shows
    /// just "5" and gets no tick, although 9 are enough.
    /// </summary>
    [Theory]
    [InlineData("gems", 406, ItemRequirementDisplay.Options.Nothing, "5", true)]
    [InlineData("wheat", 5, ItemRequirementDisplay.Options.Nothing, "5/5", true)]
    [InlineData("wheat", 4, ItemRequirementDisplay.Options.Nothing, "4/5", false)]
    [InlineData("wheat", 24, ItemRequirementDisplay.Options.Nothing, "24/5", true)]
    [InlineData("wheat", 9, ItemRequirementDisplay.Options.All, "5", false)]
    public void A_need_shows_what_is_there_unless_it_is_money(
        string item, long owned, ItemRequirementDisplay.Options options, string text, bool isTicked)
    {
        var need = Show(new ItemRequirementDisplay());
        need.Setup(new(TestIsland.Design.Resources[item].Item, 5), owned, options);
        Assert.Equal((text, isTicked), (need.Amount.Text.Text, need.Find<SignView>() is not null));
    }

    /// <summary>
    /// The middle row runs out during the three seconds. The last was over five seconds before it
    /// was shown, and still has to report its end once.
    /// </summary>
    [Theory]
    [InlineData(90_000, true, 0)]
    [InlineData(1, false, 1)]
    [InlineData(-5, false, 1)]
    public void A_timer_ends_once_and_is_gone_even_if_it_was_over_from_the_start(int left, bool isShown, int ends)
    {
        var end = island.Get<ITimeService>().CurrentUtcTimestampInt + left;
        var timer = Show(new TimerDisplayHolder { EndTimestamp = end, Ended = () => done++ });
        island.Player.RunFor(3);
        Assert.Equal((isShown, ends), (timer.IsShowingTimer, done));
    }

    [Fact]
    public void A_stopped_timer_keeps_its_text_until_it_gets_an_end_again()
    {
        var end = island.Get<ITimeService>().CurrentUtcTimestampInt + 50;
        var timer = Show(new TimerDisplayHolder { EndTimestamp = end });
        var text = timer.Find<Label>()!;
        var before = text.Text.Text;
        timer.StopTimerUpdates();
        // Three seconds pass without a change to the text. Setting the same end again then shows
        // at once the shorter time that is left.
        island.Player.RunFor(3);
        Assert.Equal(before, text.Text.Text);
        timer.UpdateTimerDisplay(end);
        Assert.NotEqual(before, text.Text.Text);
    }

    /// <summary>
    /// The first text is valid in spite of the spaces around it, though the pattern wants a letter
    /// first. "-7" is also shorter than 3, but is told about the missing letter.
    /// </summary>
    [Theory]
    [InlineData("  Bo Bay ", null)]
    [InlineData("-7", "Use at least one letter")]
    [InlineData("", "That's too short")]
    [InlineData("99999999999999999999", "Begin with a letter")]
    [InlineData("Bay!", "Some of these characters aren't allowed")]
    public void A_field_gives_the_first_reason_against_its_text(string typed, string? reason)
    {
        var field = Show(new ValidatedInputField { Width = 500 });
        field.Setup("^[A-Za-z][A-Za-z ]{2,}$", minLength: 3);
        field.SetTextWithoutNotify(typed);
        Assert.Equal(reason is null, field.IsTextValid());
        Assert.Equal(reason, Shown());
        // Typing takes the refusal away even if the text is still wrong, as with the row of nines,
        // which still begins with a digit.
        field.Text += "a";
        Assert.Null(Shown());

        // The refusal may remain in the field while inactive, so a hidden one counts as none.
        string? Shown() =>
            field.Find<FieldRefusal>() is { Active: true } refusal ? refusal.Find<Label>()!.Text.Text : null;
    }

    [Fact]
    public void A_number_that_changes_while_it_runs_only_goes_to_the_new_value()
    {
        var label = Show(new LocalizerNumberAnimator { Seconds = 1 });
        label.SetProportionalValue(1000, 2000);
        island.Player.RunFor(.5);
        label.SetProportionalValue(0, 5);
        // Seventy frames are about 1.17 seconds, more than the one second the animation takes. The
        // number must never rise on the way, which it would if the old run to 1000 went on.
        for (var frame = 0; frame < 70; frame++)
        {
            var before = label.Value;
            island.Player.RunFor(1 / 60d);
            Assert.True(label.Value <= before);
        }
        Assert.Equal("0 / 5", label.Text.Text);
    }

    [Fact]
    public void A_fish_is_explained_with_its_own_name_and_picture()
    {
        var fish = new FishableType { Name = "herring", Icon = "fish" };
        var tooltip = Show(new TooltipFishable(fish, description: 12));
        Assert.Equal(["Herring", "12"], tooltip.All<Label>().Select(label => label.Text.Text));
        Assert.Equal("fish", tooltip.Find<IconView>()!.Icon);
    }

    [Fact]
    public void A_card_that_shows_another_offer_begins_with_its_first_reward()
    {
        var rewards = Show(new RewardViewScroller { Width = 300, Items = Gifts(9) });
        var list = rewards.Find<ScrollView>()!;
        list.Scroll = 200;
        rewards.Items = Gifts(7);
        island.Player.RunFor(.1);
        // The overflow is still above 200, so the old scroll position would have fitted. It is 0
        // because it was reset, not because the shorter list forced it.
        Assert.Equal((0, true), (list.Scroll, list.Overflow > 200));

        static ItemTransaction[] Gifts(int count) =>
            [.. Enumerable.Range(1, count).Select(amount => new ItemTransaction(Gems, amount))];
    }

    /// <summary>
    /// The amount is the new total and is not added to what was there.
    /// </summary>
    void Own(long gems) =>
        island.Get<IPlayerInventoryService>().Update([new ItemTransaction(Gems, gems).ToItemParam()]);

    T Show<T>(T display) where T : UiNode
    {
        (display.AlignX, display.AlignY) = (Align.Center, Align.Center);
        island.Player.Ui[UiStackingCategory.Hud].Add(display);
        // Lets the display be laid out before a test reads its bounds or clicks it.
        island.Player.RunFor(.1);
        return display;
    }
}
