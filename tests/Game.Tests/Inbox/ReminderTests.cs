/*
 * Follows the reminder of a wheat field to where the player is told of the harvest: a toast in the
 * game or a notice on the desktop. The constructor empties the field, starts two portions and
 * switches the reminder on, so each test begins with production under way. The tests then send the
 * game to the background or the player on a visit, and look at the toasts on screen and at the
 * notices that Desktop has collected.
 */
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Inbox.Notifications;
using Kestrel.Tidewood.Game.Inbox.Toasts;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Production;
using Kestrel.Tidewood.Game.Tests.Island;
using Kestrel.Tidewood.Game.World.Camera;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Tests.Inbox;

public sealed class ReminderTests : IDisposable
{
    readonly Desktop desktop = new();
    readonly TestIsland island;
    readonly Entity field;

    /// <summary>A field grows two portions of wheat, and its bell is pressed.</summary>
    public ReminderTests()
    {
        island = new TestIsland(configure: options => options with { Notifications = desktop }).Enter();
        field = island.Building("field-1");
        // The field's earlier product is collected first, so that the field is free for the new
        // wheat.
        island.Finish(island.Get<IProductionService>().TryCollectProductAsync(field));
        island.Start(field, "wheat", portions: 2);
        island.Get<IProductionReminderService>().EnableDisableReminder(field.Get<Building>().Id, isEnabled: true);
    }

    public void Dispose() => island.Dispose();

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_reminder_survives_hasty_trips_to_the_background_and_ends_as_one_toast(bool isVisiting)
    {
        if (isVisiting) island.VisitNewcomer();
        for (var trip = 0; trip < 2; trip++)
        {
            island.Events.SendEvent(new ApplicationDidExitForegroundEvent());
            island.Player.RunFor(.1);
            // The field's flag is down a tenth of a second into the background. The toast still
            // has to come after two such trips.
            Assert.False(field.Get<ProcessFinishedReminderSet>().Value);
            island.Events.SendEvent(new ApplicationDidEnterForegroundEvent());
        }
        if (isVisiting) island.ReturnHome();

        var toast = island.Player.Wait<ProductionFinishedNotificationDisplay>(limit: 120);
        Assert.Contains(toast.All<Label>(), label => label.Text.Text.EndsWith("× Wheat"));
        // Long enough for the toast to leave and for a second one to show itself. The desktop list
        // stays empty because the wheat ripens with the game in the foreground.
        island.Player.RunFor(6);
        Assert.Null(island.Player.Find<ProductionFinishedNotificationDisplay>());
        Assert.Empty(desktop.Shown);
    }

    [Fact]
    public void A_toast_tapped_on_a_visit_moves_no_camera_and_does_not_come_again_at_home()
    {
        var (toasts, camera) = (island.Get<IInGameNotificationService>(), island.Get<IGameCamera>());
        // Holds the toast back until the player is on the other island, so that it is tapped there
        // and not at home. The same holder has to resume it.
        toasts.PauseNotifications(this);
        island.Await(field, BuildingState.ProductionFinished);
        island.Player.RunFor(.5);
        island.VisitNewcomer();
        toasts.ResumeNotifications(this);
        island.ClickSettled<Panel>(plate => plate.Parent is ProductionFinishedNotificationDisplay);
        // Taken right after the tap, so that a camera move begun by it would show within the next
        // second.
        var place = camera.Position;
        island.Player.RunFor(1);
        Assert.Equal(place, camera.Position);

        island.ReturnHome();
        island.Player.RunFor(2);
        Assert.Null(island.Player.Find<ProductionFinishedNotificationDisplay>());
    }

    /// <summary>
    /// With the setting for all products on, two notices are expected, and without it one. Being on
    /// a visit makes no difference.
    /// </summary>
    [Theory]
    [InlineData(true, false, 2)]
    [InlineData(false, false, 1)]
    [InlineData(true, true, 2)]
    public void In_the_background_the_desktop_tells_what_is_switched_on(
        bool wantsAllProducts, bool isVisiting, int expected)
    {
        if (isVisiting) island.VisitNewcomer();
        var settings = island.Get<INotificationSettingsService>();
        settings.UpdateSettingWithoutSaving(
            NotificationConfigCategory.AllProductsReadyNotificationConfig, wantsAllProducts);
        island.Finish(settings.SaveSettingsAsync());
        island.Events.SendEvent(new ApplicationDidExitForegroundEvent());
        island.Player.RunFor(1);
        // Going to the background must not bring a notice by itself, while the wheat still grows.
        Assert.Empty(desktop.Shown);

        // A jump of a whole day in the clock must not keep the notices from coming within the
        // limit.
        island.Server.Time.Error = TimeSpan.FromDays(-1); // The computer's clock is put right meanwhile.
        island.Player.Until(() => desktop.Shown.Count == expected, limit: 600, what: "the notices");
        // Until stops as soon as the count is right, so the run goes on for 3 seconds to catch a
        // surplus notice.
        island.Player.RunFor(3);
        Assert.Equal(expected, desktop.Shown.Count);
        Assert.EndsWith("× Wheat", desktop.Shown[0].Body);
        Assert.Null(island.Player.Find<ProductionFinishedNotificationDisplay>());

        island.Events.SendEvent(new ApplicationDidEnterForegroundEvent());
        // Returning to the game has to cancel the token of each notice, which withdraws it.
        Assert.All(desktop.Shown, notice => Assert.True(notice.Dismissed.IsCancellationRequested));
    }

    internal sealed class Desktop : IDesktopNotifications
    {
        public List<(string Body, CancellationToken Dismissed)> Shown { get; } = [];

        /// <summary>
        /// Keeps the token with the body, so that a test can see a later dismissal, and answers
        /// false at once.
        /// </summary>
        public Task<bool> ShowAsync(string title, string body, CancellationToken dismissed)
        {
            Shown.Add((body, dismissed));
            return Task.FromResult(false);
        }
    }
}
