/*
 * Checks when toasts appear, in which order and how often. Queue schedules a Toast, whose methods
 * write its name, a folded group's name and count, or a click to the shared list that the tests
 * compare. The tests steer the service with pauses, dialogs, the chat and a held building, and run
 * the player for measured spans, so the times matter as much as the order of calls.
 */
using System.Numerics;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Guilds.Chat;
using Kestrel.Tidewood.Game.Inbox.Toasts;
using Kestrel.Tidewood.Game.Island.Placing;
using Kestrel.Tidewood.Game.Tests.Island;
using Kestrel.Tidewood.Game.Ui.Dialogs;
using static Kestrel.Tidewood.Game.Inbox.Toasts.InGameNotificationPriority;

namespace Kestrel.Tidewood.Game.Tests.Inbox;

public sealed class ToastTests : IDisposable
{
    readonly TestIsland island = new TestIsland().Enter();
    /// <summary>
    /// Filled when a display is set up, not when a toast is queued, so a toast that comes twice is
    /// listed twice.
    /// </summary>
    readonly List<string> shown = [];

    InGameNotificationService Toasts => island.Get<InGameNotificationService>();

    public void Dispose() => island.Dispose();

    [Fact]
    public void Toasts_wait_for_every_holder_and_come_by_priority_five_at_most()
    {
        var (first, second) = (new object(), new object());
        Toasts.PauseNotifications(first);
        // The first holder pauses twice but resumes once below. That has to be enough, so pauses
        // count by holder and not by call.
        Toasts.PauseNotifications(first);
        Toasts.PauseNotifications(second);
        Queue("low", Low);
        // Expires after 1 second while the pause lasts 3, so it doesn't come in spite of its
        // priority.
        Queue("expired", VeryHigh, new(InGameNotificationType.Achievement, VeryHigh) { ExpireInSeconds = 1 });
        foreach (var name in "abcd") Queue($"{name}", Moderate);
        Queue("high", High);
        Toasts.ResumeNotifications(first);
        island.Player.RunFor(3);
        Assert.Empty(shown);

        Toasts.ResumeNotifications(second);
        island.Player.RunFor(30);
        // Of the six toasts left, the high one comes first and the moderate ones follow in the
        // order queued. The low one would be the sixth and doesn't come within the 30 seconds.
        Assert.Equal(["high", "a", "b", "c", "d"], shown);
    }

    [Fact]
    public void Only_urgent_toasts_pass_over_a_dialog_and_a_burst_is_folded()
    {
        var dialog = island.Get<IUiStackingService>().Open(new SingleButtonDialog("account.farewell"));
        foreach (var name in "abc") Queue($"{name}", Low, InGameNotificationData.Chat);
        Queue("high", High);
        island.Player.RunFor(1);
        // The key has to reach the dialog although a toast lies over it.
        island.Player.Press(Key.Enter);
        island.Player.RunFor(6);
        Assert.True(dialog.Instance.Ended.IsCompleted);
        Assert.Equal(["high"], shown);

        dialog.CloseInBackground();
        island.Player.RunFor(10);
        // The chat toasts waited for the dialog to close. Then the three come as one, under the
        // name of the first.
        Assert.Equal(["high", "a × 3"], shown);
    }

    [Fact]
    public void A_toast_makes_way_for_a_dialog_and_comes_once_more_if_it_was_hardly_read()
    {
        Toasts.PauseNotifications(this);
        foreach (var name in new[] { "bread", "cake", "jam" }) Queue(name, Low, InGameNotificationData.Chat);
        Toasts.ResumeNotifications(this);
        // Round one shows bread, cake and jam as one toast and drives it away after .8 seconds.
        // Round two shows them again, with honey added during the dialog: 3 + 1 = 4. Round three
        // shows honey alone, since the others have had their second chance. After that honey has
        // had its own, and nothing comes again.
        for (var i = 0; i < 3; i++)
        {
            island.Player.RunFor(.8);
            var dialog = island.Get<IUiStackingService>().Open(new SingleButtonDialog("account.farewell"));
            island.Player.RunFor(.8);
            Assert.Null(island.Player.Find<AInGameNotificationDisplay>());
            if (i == 0) Queue("honey", Low, InGameNotificationData.Chat);
            dialog.CloseInBackground();
        }
        island.Player.RunFor(8);
        Assert.Equal(["bread × 3", "bread × 4", "honey"], shown);
    }

    [Fact]
    public void A_toast_makes_way_for_a_dialog_that_opens_while_another_one_closes()
    {
        var dialogs = island.Get<IUiStackingService>();
        var first = dialogs.Open(new SingleButtonDialog("account.farewell"));
        island.Player.RunFor(1);
        first.CloseInBackground();
        Queue("toast", Moderate);
        // Holds without running the player in between: a dialog that is closing no longer keeps a
        // toast back.
        Assert.Equal(["toast"], shown);

        dialogs.Open(new SingleButtonDialog("account.farewell"));
        island.Player.RunFor(1);
        Assert.Null(island.Player.Find<AInGameNotificationDisplay>());
    }

    [Fact]
    public void A_dialog_that_drives_away_the_last_toast_of_a_run_loses_none()
    {
        Toasts.PauseNotifications(this);
        foreach (var name in "abcdef") Queue($"{name}", Moderate);
        Toasts.ResumeNotifications(this);
        // Stops as soon as the fifth toast, e, is set up, so the dialog drives it away almost
        // unread. It therefore comes a second time, and f follows.
        island.Player.Until(() => shown.Count == 5, limit: 30);
        var dialog = island.Get<IUiStackingService>().Open(new SingleButtonDialog("account.farewell"));
        island.Player.RunFor(1);

        dialog.CloseInBackground();
        island.Player.RunFor(12);
        Assert.Equal(["a", "b", "c", "d", "e", "e", "f"], shown);
    }

    [Fact]
    public void A_toast_steps_aside_for_the_chat()
    {
        Queue("toast", Low);
        island.Player.RunFor(1);
        // Not awaited, since the panel opens while the player runs.
        _ = island.Get<IChatService>().OpenChatPanelAsync("");
        island.Player.RunFor(1);

        var toast = island.Player.Wait<AInGameNotificationDisplay>().Find<Panel>()!;
        Assert.False(toast.WindowBounds.Overlaps(island.Player.Wait<ChatPanel>().Find<Panel>()!.WindowBounds));
    }

    [Fact]
    public void No_toast_covers_the_ground_while_the_player_holds_a_building()
    {
        var placement = island.Get<IBuildingPlacement>();
        Assert.True(placement.StartMovementOfBuilding(island.Building("house-1")));
        island.Player.RunFor(.5);
        // Even the highest priority used here has to wait until the building is let go.
        Queue("urgent", VeryHigh);
        island.Player.RunFor(2);
        Assert.Empty(shown);

        placement.CancelEditMode();
        island.Player.Until(() => shown is ["urgent"]);
    }

    [Fact]
    public void A_toast_that_fails_leaves_nothing_open_and_holds_up_no_other()
    {
        Queue("failing", Low);
        Queue("next", Low);
        island.Player.RunFor(6);

        Assert.Equal(["next"], shown);
        Assert.Null(island.Player.Find<AInGameNotificationDisplay>());
        // The failure must have been reported, and this takes it off the queue.
        Assert.True(island.Errors.TryDequeue(out _));
    }

    /// <summary>
    /// The limit lies between the two distances: a drag of 49 still counts as a tap and one of 51
    /// as a swipe. The toast goes away in both cases.
    /// </summary>
    [Theory]
    [InlineData(49, new[] { "toast", "clicked" })]
    [InlineData(51, new[] { "toast" })]
    public void A_tap_acts_and_a_swipe_only_dismisses(float way, string[] expected)
    {
        Queue("toast", Low);
        island.Player.RunFor(1);
        var plate = island.Player.Wait<AInGameNotificationDisplay>().Find<Panel>()!.WindowBounds.Center;
        island.Player.Drag(plate, plate + new Vector2(way, 0));
        island.Player.RunFor(.5);

        Assert.Equal(expected, shown);
        Assert.Null(island.Player.Find<AInGameNotificationDisplay>());
    }

    /// <summary>
    /// Settings that are passed in win, and the priority is then ignored: a chat toast keeps the
    /// priority of its own settings.
    /// </summary>
    void Queue(string name, InGameNotificationPriority priority, InGameNotificationData? settings = null) =>
        Toasts.ScheduleNotification(new Toast(
            island.Player.Ui.Stage.Tools, settings ?? new(InGameNotificationType.Achievement, priority), name, shown));

    sealed class Toast(Toolbox tools, InGameNotificationData settings, string name, List<string> shown)
        : AInGameNotificationHandler<ProductionFinishedNotificationDisplay>(tools, settings)
    {
        public override void OnNotificationClicked() => shown.Add("clicked");

        /// <summary>
        /// The throw happens before Add is called, so a failing toast leaves no entry in the list.
        /// </summary>
        protected override void SetUpNotificationDisplay(ProductionFinishedNotificationDisplay display) =>
            shown.Add(name == "failing" ? throw new InvalidOperationException() : name);

        /// <summary>
        /// Called in place of the method above when toasts are folded; the name is that of the
        /// toast that stands for the group.
        /// </summary>
        protected override void SetUpGroupNotificationDisplay(
            ProductionFinishedNotificationDisplay display, int groupedNotificationCount) =>
            shown.Add($"{name} × {groupedNotificationCount}");
    }
}
