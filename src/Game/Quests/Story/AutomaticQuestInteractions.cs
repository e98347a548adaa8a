using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Core.Application;
using Kestrel.Tidewood.Game.Quests.Book;
using Kestrel.Tidewood.Game.Quests.Details;
using Kestrel.Tidewood.Game.Quests.Scenery;
using Kestrel.Tidewood.Game.Tutorial;
using Kestrel.Tidewood.Game.World.Modes;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Quests.Story;

/// <summary>
/// Intros, outros and finishes that come without a click. They take turns, and wait until the player is looking at
/// the island or at the quests.
/// </summary>
sealed class AutomaticQuestInteractions : GameService
{
    /// <summary>Seconds in which a dialog that is on its way, such as that of a new level, may come first.</summary>
    const double Pause = .4;

    const TidewoodFlag BusyModes = ~(TidewoodFlag.BuildingSelectedMode | TidewoodFlag.SeamlessZoomMode);

    readonly OrderedDictionary<int, (QuestStateType State, bool OpensDetails)> waiting = [];
    bool isRunning;
    int holds;

    public void Consider(QuestParam quest, StoryQuestType type, bool isNewlyAdded)
    {
        var isCompleted = quest.State == QuestStateType.Completed;
        if (isCompleted && type.AutoCompleteQuestIfAllTasksAreFinished) Enqueue(quest, opensDetails: false);
        else if (isNewlyAdded
            ? quest.State == QuestStateType.InProgressNew && type.AutoTriggerIntroConversation
            : isCompleted && type.AutoTriggerOutroConversation) Enqueue(quest, opensDetails: true);
    }

    /// <summary>What the player's own action has brought about for a quest doesn't wait for its turn.</summary>
    public Task RunNowAsync(int questId)
    {
        var quests = Get<IDefaultQuestImpl>();
        return waiting.Remove(questId, out var next)
            && quests.TryGetQuestParam(questId, out var quest) && quest.State == next.State
                ? quests.InteractWithQuestAsync(questId, next.OpensDetails, Get<UiRoot>().WindowBounds.Center)
                : Task.CompletedTask;
    }

    /// <summary>Nothing begins until the result is disposed.</summary>
    public IDisposable Hold()
    {
        holds++;
        return new DisposeAction(() => holds--);
    }

    void Enqueue(QuestParam quest, bool opensDetails)
    {
        waiting[quest.QuestId] = (quest.State, opensDetails);
        if (!isRunning) Guard.InBackground(RunAsync);
    }

    async Task RunAsync()
    {
        isRunning = true;
        while (waiting.Count > 0)
        {
            await Loop.Until(IsPlayerFree);
            await Loop.Delay(Pause);
            if (waiting.Count == 0 || !IsPlayerFree()) continue;
            try
            {
                await RunNowAsync(waiting.GetAt(0).Key);
            }
            catch (Exception failure)
            {
                if (failure is not OperationCanceledException) Log.Exception(GetType(), failure);
            }
        }
        isRunning = false;
    }

    bool IsPlayerFree()
    {
        if (holds > 0 || !Get<IInitializationStateService>().IsGameReady
            || Get<IUiStackingService>().IsQueueKeptWaiting || Get<ITidewoodGlobalsService>().IsAnySet(BusyModes)
            || Get<ITutorialService>().IsNonWaitingTutorialGuidanceActive) return false;
        var views = Get<IUiStackingService>().Views;
        for (var i = 0; i < views.Count; i++)
            if (IsInTheWay(views[i])) return false;
        return true;
    }

    static bool IsInTheWay(View view) => view is not (QuestBookDialog or QuestDetailsScrollerDialog or QuietView)
        && view.Layer is >= UiStackingCategory.Chat and not (UiStackingCategory.InGameNotification
            or UiStackingCategory.Pellets);
}
