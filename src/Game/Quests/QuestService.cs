/*
 * Gives the rest of the game one place to update quests and ask about them, whatever their type.
 * Lists of quests go to a QuestUpdater, which hands them to the implementation for their type and
 * answers which are finished. When an event starts or ends, or when somebody asks, the service
 * requests the quests from the server and takes the answer as a replacement. Initialize creates
 * the updater, so it has to run before any update or question about finished quests.
 */
using System.Diagnostics.CodeAnalysis;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Core.Application;
using Kestrel.Tidewood.Game.Events;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Quests.Daily;
using Kestrel.Tidewood.Game.Quests.Story;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Quests;

sealed class QuestService : GameService, IQuestService
{
    /// <summary>Seconds in which the server catches up with whatever made us ask.</summary>
    const int InfoDelay = 1;

    QuestUpdater updater = null!;

    public IDefaultQuestImpl DefaultQuests => Get<IDefaultQuestImpl>();
    public IDailyQuestImpl DailyQuests => Get<IDailyQuestImpl>();
    public ISeasonPassQuestsImpl SeasonalQuests => Get<ISeasonPassQuestsImpl>();
    public ICruiseShipQuestsImpl CruiseShipQuests => Get<ICruiseShipQuestsImpl>();

    /// <summary>
    /// Built on first use and then kept, so that awaited and background requests go through the
    /// same instance.
    /// </summary>
    Refresher Info => field ??= new(AskForInfoAsync, gatherAsync: () => Loop.Delay(InfoDelay));

    public void UpdateQuestsByType(IEnumerable<QuestParam> quests, QuestUpdateMethod updateMethod) =>
        updater.UpdateQuestsByType(quests, updateMethod);

    public void UpdateSpecificQuestType(
        QuestType questType, IEnumerable<QuestParam> quests, QuestUpdateMethod updateMethod) =>
        updater.UpdateSpecificQuestType(questType, quests, updateMethod);

    public bool IsQuestFinished(int questId, QuestType questType) => updater.IsQuestFinished(new(questId, questType));

    public bool IsQuestFinishedOnShownIsland(int questId, QuestType questType) =>
        updater.IsQuestFinishedOnShownIsland(new(questId, questType));

    public void UpdateVisitingPlayerFinishedQuests(IEnumerable<QuestVisualCueParam>? finishedQuestsVisualCues) =>
        updater.UpdateVisitingPlayerFinishedQuests(finishedQuestsVisualCues);

    public Task RequestQuestInfoAsync() => Info.RunAsync();

    /// <summary>
    /// Gives the caller nothing to await. Whoever needs to know when the quests have arrived uses
    /// RequestQuestInfoAsync.
    /// </summary>
    public void RequestQuestInfoInBackground() =>
        Guard.InBackground(() => Loop.RepeatUntilAnsweredAsync<QuestService>(Info.RunAsync));

    public bool TryGetQuestBalancingAsset(
        int questId, QuestType questType, [NotNullWhen(true)] out IQuestBalancingAsset? quest)
    {
        // Only a value outside the enum is logged. An id that the design doesn't have is an
        // ordinary miss and just gives false.
        if (!Enum.IsDefined(questType))
            Log.Error<QuestService>($"QuestType {questType} has no handling for getting quest balancing asset");
        // The range relies on the season types lying side by side in the enum, from SeasonQuest to
        // EventSeasonQuest. A type added between them would be looked up among the season quests
        // as well.
        quest = questType switch
        {
            QuestType.DefaultQuest => Design.Quests.Find(new(questId)),
            QuestType.DailyQuest => Design.DailyQuests.Find(new(questId)),
            >= QuestType.SeasonQuest and <= QuestType.EventSeasonQuest =>
                Design.SeasonFestivalQuests.Find(new(questId)),
            QuestType.CruiseShipQuest => Design.CruiseShipMissions.Find(new(questId)),
            _ => null,
        };
        return quest is not null;
    }

    /// <summary>
    /// For anything but a story quest this logs an error and returns a completed task, so the
    /// caller can't tell from the task that nothing was progressed.
    /// </summary>
    public Task ProgressFindItemTaskAsync(int questId, QuestType questType, int taskId, int bitPosition)
    {
        if (questType == QuestType.DefaultQuest)
            return DefaultQuests.ProgressFindItemTaskAsync(questId, taskId, bitPosition);
        Log.Error<QuestService>($"No handling for progress find item tasks for quest type {questType}");
        return Task.CompletedTask;
    }

    protected override void Initialize()
    {
        // The order matters: it is the order in which the receivers get their updates, and the
        // earlier one keeps a type that two of them claim.
        updater = new(Events, DefaultQuests, DailyQuests, SeasonalQuests, CruiseShipQuests);
        Events.AddListener<EventStartedEvent>(_ => OnEventsChanged());
        Events.AddListener<EventEndedEvent>(_ => OnEventsChanged());
    }

    /// <summary>The events that run at the first login are in the state that came with it.</summary>
    void OnEventsChanged()
    {
        if (Get<IInitializationStateService>().IsGameReady) RequestQuestInfoInBackground();
    }

    async Task AskForInfoAsync()
    {
        var answer = await Get<INetworkService>().SendNetworkMessageAsync(new QuestInfoRequest());
        // Taken as a replacement, so that even an empty answer reaches the receivers.
        UpdateQuestsByType(answer.Quest, QuestUpdateMethod.Replacement);
    }
}
