/*
 * Registers the toast service, connects the achievement push to it, and adds named scenes that
 * show toast displays filled with sample data. The scenes create displays directly, so they pass
 * through no handler, queue or expiry check.
 */
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Progression.Achievements;
using Kestrel.Tidewood.Game.Quests;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Inbox.Toasts;

/// <summary>Toasts for chat messages, finished productions and completed tasks.</summary>
sealed class InGameNotificationFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        // The push handler below captures this instance, so the service has to be created first.
        var toasts = game.Service(new InGameNotificationService());
        game.Push<AchievementNotification>(push => toasts.ShowAchievementNotification(push.Achievement));

        var design = game.Options.Design;
        // Shared by the two scenes that show a single message.
        var sender = new ChatPlayerInfoParam { PlayerName = "Marlin" };
        const string Question = "Has anybody got three loaves for my ship? It leaves at noon.";
        Scene<ChatInGameNotificationDisplay>("chat", toast => toast.SetPlayerChatNotificationDisplay(sender, Question));
        Scene<ChatInGameNotificationDisplay>("chat-guild", toast =>
            toast.SetGuildChatNotificationDisplay(sender, Question, "Salty Gulls", isAdmin: true));
        // Four is above the chat group limit of 2, so it is a count that can occur in the game.
        Scene<ChatInGameNotificationDisplay>("chat-grouped", toast => toast.SetGroupedChatNotificationDisplay(4));
        Scene<ProductionFinishedNotificationDisplay>("production", toast =>
            toast.SetupNotificationText(LocalizerParams.CreateText("resources.bread"), 5, "bread"));
        // Takes the first achievement of the design data, which must therefore not be empty. The
        // service is looked up inside the lambda, when the display is filled, not while this
        // method registers the scene.
        Scene<AchievementInGameNotificationDisplay>("achievement", toast => toast.ShowAchievementNotification(
            game.Get<IAchievementService>()
                .GetAchievementNotificationData(new() { Id = design.Achievements[0].Id.Value, Level = 2 })!));
        // Uses the last daily quest of the design data, so that list needs at least one entry.
        Scene<DailyQuestInGameNotificationDisplay>("daily-quest", toast =>
            toast.Show(design, game.Get<IQuestTaskConfigUtils>(), design.DailyQuests[^1]));
        Scene<FinishedSeasonFestivalTaskInGameNotificationDisplay>("season-task", toast =>
            toast.Setup(new("fish", new(), 3, 5, 5)));
        Scene<CruiseShipQuestFailedOrCompletedNotificationDisplay>("cruise-completed", toast =>
            toast.SetData(new("wheat", new() { State = QuestStateType.Completed }, 32, 40, 40)));
        // Differs from the scene before it in the quest state, here left at its default, as well
        // as in the amounts.
        Scene<CruiseShipQuestFailedOrCompletedNotificationDisplay>("cruise-failed", toast =>
            toast.SetData(new("wheat", new(), 12, 12, 40)));

        // Each run of the factory creates and fills a new display, so one showing leaves nothing
        // behind for the next. The name is put under "toasts/", and the new() constraint is what
        // lets the display be created here.
        void Scene<TDisplay>(string name, Action<TDisplay> fill) where TDisplay : AInGameNotificationDisplay, new() =>
            game.Scene($"toasts/{name}", () =>
            {
                var toast = new TDisplay();
                fill(toast);
                return toast;
            });
    }
}
