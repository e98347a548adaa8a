/*
 * Drives the game with mouse and keys and checks which of the open views, buttons or texts reacts.
 * The constructor waits until no view is open, so that each test starts on the bare island. Ask
 * and Press let a second pass after they act, which gives views time to appear or close before the
 * next step. Dialogs are started without waiting for their answer, and the tests read from Ended
 * whether they are still open.
 */
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Ui.Typing;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Engine.Window;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Ui.BuildMenu;
using Kestrel.Tidewood.Game.Network.Ui;
using Kestrel.Tidewood.Game.Profile.Accounts;
using Kestrel.Tidewood.Game.Quests.Conversations;
using Kestrel.Tidewood.Game.Tests.Profile;
using Kestrel.Tidewood.Game.Ui.Dialogs;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Tests.Ui;

public sealed class MouseAndKeysTests : IDisposable
{
    readonly TestIsland island = new();

    public MouseAndKeysTests() => island.Player.Until(() => Views.Views.Count == 0, what: "the island");

    IUiStackingService Views => island.Get<IUiStackingService>();

    IScreen Screen => island.Get<IScreen>();

    public void Dispose() => island.Dispose();

    /// <summary>
    /// The last value is the answer of the dialog: true for confirmed, false for declined and null
    /// for still open. Enter therefore leaves a dialog that is not harmless waiting.
    /// </summary>
    [Theory]
    [InlineData(true, Key.Enter, true)]
    [InlineData(false, Key.Enter, null)]
    [InlineData(true, Key.MouseRight, false)]
    public void Enter_confirms_only_what_is_harmless_and_a_right_click_goes_back(bool isHarmless, Key key, bool? answer)
    {
        var asked = Ask(isHarmless);
        island.Player.PointAt(Screen.Size / 2);
        Press(key);
        Assert.Equal(answer, asked.Ended.IsCompleted ? island.Finish(asked.Result) : null);
    }

    [Fact]
    public void A_right_click_on_the_island_does_not_ask_to_leave()
    {
        Press(Key.MouseRight);
        Assert.Empty(Views.Views);
    }

    [Fact]
    public void F11_and_alt_enter_switch_full_screen_and_press_no_button()
    {
        // A harmless dialog is the one that Enter would confirm, so it shows whether Alt and Enter
        // together reach a button by mistake.
        var asked = Ask(isHarmless: true);
        Press(Key.F11);
        Assert.True(Screen.IsFullscreen);
        Press(Key.Enter, Key.LeftAlt);
        Assert.False(Screen.IsFullscreen);
        Assert.False(asked.Ended.IsCompleted);
    }

    [Fact]
    public void Over_a_button_the_pointer_is_a_hand_and_the_tooltip_names_the_key()
    {
        island.Player.RunFor(1);
        island.Player.PointAt(island.Player.Wait<BuildButton>().WindowBounds.Center);
        island.Player.Wait<Label>(label => label.Text.Text == "Key: B");
        Assert.True(Screen.ShowsHand);
        // The corner of the window, away from the button, where the hand has to disappear again.
        island.Player.PointAt(new(1, 1));
        Assert.False(Screen.ShowsHand);
    }

    [Fact]
    public void What_appears_under_a_resting_pointer_is_explained_only_once_the_pointer_moves()
    {
        island.Player.RunFor(1);
        var button = island.Player.Wait<BuildButton>();
        var middle = button.WindowBounds.Center;
        // Hidden while the pointer moves to its place, so that the button then appears under a
        // pointer that is already at rest.
        button.Active = false;
        island.Player.PointAt(middle);
        button.Active = true;
        island.Player.RunFor(2);
        Assert.DoesNotContain(island.Player.Ui.All<Label>(), label => label.Text.Text == "Key: B");

        // Two pixels are enough: what counts is that the pointer moves, not that it enters the
        // button.
        island.Player.PointAt(middle with { X = middle.X + 2 });
        island.Player.Wait<Label>(label => label.Text.Text == "Key: B");
    }

    [Fact]
    public void Over_a_building_the_pointer_is_a_hand()
    {
        island.Player.RunFor(1);
        var building = island.Get<Engine.Entities.World>().With<Building>().First();
        island.Player.PointAt(island.Get<WorldCamera>().ToWindow(building.Get<WorldPosition>().Value).Point);
        Assert.True(Screen.ShowsHand);
    }

    [Fact]
    public void A_button_that_appears_under_a_double_click_is_not_pressed()
    {
        // Opened first and so covered by the other dialog. It is the second to be answered, once
        // the one on top is gone.
        var second = Ask(isHarmless: false);
        var first = Ask(isHarmless: false);
        // The last button is the one that confirms. Both dialogs are alike, so the same spot hits
        // the button of the lower one as soon as it is uncovered.
        var yes = first.All<Button>().Last().WindowBounds.Center;

        island.Player.DoubleClickAt(yes);
        island.Player.RunFor(1);
        Assert.True(first.Ended.IsCompleted);
        Assert.False(second.Ended.IsCompleted);

        // A second later the same spot does work, so the button was only protected from the double
        // click and not disabled.
        island.Player.ClickAt(yes);
        Assert.True(island.Finish(second.Result));
    }

    [Fact]
    public void The_reason_why_a_press_did_nothing_can_be_read_until_the_next_press()
    {
        island.Player.Click(island.Player.Wait<BuildButton>());
        island.Player.RunFor(1);
        var villa = island.Player.Wait<ConstructionBuildingItemView>(
            card => card.All<Localizer>().Any(name => name.Text.Text == "Villa"));
        // The second press of the double click follows at once and must not take away the reason
        // that the first one brought up.
        island.Player.DoubleClickAt(villa.WindowBounds.Center);
        island.Player.RunFor(1);
        Assert.Contains("level 11", island.Player.Find<FloatingText>()!.Text.Text);

        island.Player.Click(island.Player.Ui.All<ConstructionTab>().Last());
        // Kept short, so that it is the press on the tab that removes the text and not the time
        // that passes.
        island.Player.RunFor(.2);
        Assert.Null(island.Player.Find<FloatingText>());
    }

    [Fact]
    public void Whoever_wants_to_leave_does_not_wait_for_a_conversation()
    {
        island.Player.RunFor(1);
        // Brings up the question whether to leave, before the conversation starts. The
        // conversation must then neither cover the button nor hold up the quitting.
        Press(Key.Escape);
        _ = island.Start(() => island.Get<IConversationService>().ShowConversationAsync("odileFriend2"));
        island.Player.RunFor(1);
        island.Press("Quit");
        island.Player.Until(() => island.Get<ISafeQuitService>().IsGameQuitting);
    }

    [Fact]
    public void The_first_Escape_only_leaves_a_text_field()
    {
        var dialog = new DeletePlayerAccountDialog();
        _ = island.Start(() => Views.AskAsync(dialog));
        island.Player.RunFor(1);
        var spinner = new NetworkSpinner();
        // Opened over the dialog, so the Escape below meets the spinner first and must not go on
        // to the question about leaving.
        _ = island.Start(() => Views.AskAsync(spinner));
        island.Player.RunFor(1);
        Press(Key.Escape);
        Assert.Null(island.Player.Find<ExitDialog>()); // Nobody wants to quit a game that is reconnecting.
        spinner.CompleteWithDefault();
        island.Player.RunFor(1);

        // Puts the cursor into the field. From here the first Escape belongs to the field and only
        // the second to the dialog.
        island.Player.Click(dialog.Find<TextField>()!);
        island.Player.Type("x");
        Press(Key.Escape);
        Assert.False(dialog.Ended.IsCompleted);
        Press(Key.Escape);
        Assert.True(dialog.Ended.IsCompleted);
    }

    /// <summary>
    /// Returns while the dialog is still open. Its answer is not awaited here but can be read later
    /// from Result.
    /// </summary>
    ConfirmDialog Ask(bool isHarmless)
    {
        var dialog = new ConfirmDialog("navigation.exit") { IsHarmless = isHarmless };
        _ = island.Start(() => Views.AskAsync(dialog));
        island.Player.RunFor(1);
        return dialog;
    }

    void Press(Key key, params Key[] held)
    {
        island.Player.Press(key, held);
        island.Player.RunFor(1);
    }
}
