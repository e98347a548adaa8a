/*
 * Decides which season is running, and answers questions about it from two helpers: SeasonTasks
 * holds the quests, SeasonRewards the points and claims. Both helpers come back here for the
 * running season, so the search for it exists only once. Quest updates enter through UpdateQuests
 * and go on to the tasks. Claims go to the rewards, and the dialogs are opened here. With no
 * season running, the dialogs stay closed and the questions about rewards get an empty track.
 */
using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Events;
using Kestrel.Tidewood.Game.Progression.SeasonPass.Ui;
using Kestrel.Tidewood.Game.Quests;
using Kestrel.Tidewood.Game.Shop;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Progression.SeasonPass;

/// <summary>Finds the running season, and hands all else to its <see cref="SeasonTasks"/> and rewards.</summary>
sealed class SeasonPassQuestsImpl(SeasonTasks tasks, SeasonRewards rewards) : GameService, ISeasonPassQuestsImpl
{
    public bool NeedsNewQuestInfo => tasks.NeedsNewQuestInfo;
    public int TimeInSecondsUntilEventEndToShowNotification => TimeUnits.Day;
    public SeasonFestivalQuestNotificationData? NotificationData { get; set; }

    /// <summary>
    /// Takes the first season in the order of the design that has an active run and whose
    /// requirements the player meets. A run that the player may not enter yet thus counts as not
    /// running everywhere.
    /// </summary>
    public bool TryGetRunningSeasonPassEvent([NotNullWhen(true)] out EventParam? season)
    {
        foreach (var type in Design.Events.Where(type => type.Kind == EventKind.SeasonFestival))
            if (Get<IEventService>().TryGetActiveEventByBalancingId(type.Id, out season)
                && type.Requirements.AreMet(Get<IPlayerFacts>()))
                return true;
        // A run whose requirements aren't met may still be in the variable from the loop, and must
        // not leak out beside a false.
        season = null;
        return false;
    }

    /// <summary>
    /// Also false when a run is found but the design has no season for its event.
    /// </summary>
    public bool TryGetSeasonFestivalBalancingAsset([NotNullWhen(true)] out SeasonFestivalType? season) =>
        (season = TryGetRunningSeasonPassEvent(out var run) ? Design.SeasonOf(Design.EventOf(run)) : null) is not null;

    public Task RequestSeasonFestivalInfoAsync() => rewards.RequestInfoAsync();

    public Task OpenSeasonPassDialogAsync(SeasonFestivalQuestNotificationData? task = null, string? entryPoint = null)
    {
        // A second call while the dialog exists ends at once, without touching the data of the
        // first.
        if (Get<IUiIdentifierService>().Exists(UiIdentifier.Of<SeasonPassDialog>())
            || this.Running is not { } season)
            return Task.CompletedTask;

        // Set on every opening, so that a call without a task clears what an earlier toast left
        // behind.
        NotificationData = task;
        var dialog = new SeasonPassDialog(season) { EntryPoint = entryPoint };
        if (task is not null) dialog.OpenTab(SeasonPassTabType.Tasks);
        return Get<IUiStackingService>().AskAsync(dialog);
    }

    public bool HasBoughtCurrentSeasonPass() => rewards.Standing.HasPass;

    public bool CanBuySeasonPass() => rewards.CanBuyPass;

    /// <summary>
    /// A click is tracked only if a season is running, since only then does a dialog follow.
    /// </summary>
    public Task OpenBuySeasonPassDialogAsync(ShopClickOption clickOption)
    {
        if (this.Running is not { } season) return Task.CompletedTask;
        Get<IShopTrackingService>().ShopClicked(clickOption);
        return Get<IUiStackingService>().AskAsync(new BuySeasonPassDialog(season));
    }

    /// <summary>
    /// A negative index leaves its track out: 4 and -1 claim the free reward of the fifth threshold
    /// alone. The floating text is handed on as a callback, and appears only if the storage has no
    /// room.
    /// </summary>
    public Task<bool> ClaimRewardAsync(
        int indexOfFreeRewardToClaim, int indexOfPremiumRewardToClaim, Vector2 startPoint,
        SeasonPassRewardType seasonPassRewardType, UiNode floatingTextPosition,
        LocalizerParams floatingTextLocaParams) =>
        rewards.ClaimAsync(indexOfFreeRewardToClaim, indexOfPremiumRewardToClaim, startPoint, seasonPassRewardType,
            () => Get<IFloatingTextService>().ShowTextAsync(floatingTextPosition, floatingTextLocaParams));

    public int GetPointsOfLastCollectedFreeReward() => rewards.Standing.LastFree;

    public int GetPointsOfLastCollectedPremiumReward() => rewards.Standing.LastPremium;

    /// <summary>
    /// With no season the track is empty, which gives index 0, first final reward -1 and not
    /// claimable. Callers must therefore not take index 0 as proof that a threshold exists.
    /// </summary>
    public void GetRewardIndicesOfInterest(
        out int indexOfFirstRewardOfInterest, out int indexOfFirstFinalReward, out bool indexIsClaimable) =>
        (indexOfFirstRewardOfInterest, indexOfFirstFinalReward, indexIsClaimable) =
        RewardOfInterest.Of(this.Running?.Type.Threshold ?? [], rewards.Standing);

    public SeasonPassRewardType GetRewardType(SeasonThreshold threshold) => threshold.RewardType;

    /// <summary>
    /// The order of the two halves matters: a reached last threshold implies a running season,
    /// which the access after it relies on.
    /// </summary>
    public bool HasEarnedAndCollectedAllRewards() =>
        HasReachedLastThreshold() && !this.Running!.Type.Threshold.Any(rewards.Standing.HasUnclaimed);

    /// <summary>
    /// The pattern fails on an empty track as well as on no season, so both give false.
    /// </summary>
    public bool HasReachedLastThreshold() =>
        this.Running?.Type.Threshold is [.., var last] && rewards.Standing.HasReached(last);

    public IReadOnlyList<QuestParam> GetAllSeasonQuests() => tasks.All;

    public QuestParam[] GetActiveQuestByType(QuestType type) => [.. tasks.All.Where(quest => quest.Type == type)];

    public bool HasQuestsOfTypeInState(QuestType type, QuestStateType state) =>
        GetAmountOfTasksOfTypeInState(type, state) > 0;

    public int GetAmountOfTasksOfType(QuestType type) => tasks.All.Count(quest => quest.Type == type);

    public int GetAmountOfTasksOfTypeInState(QuestType type, QuestStateType state) =>
        tasks.All.Count(quest => quest.Type == type && quest.State == state);

    public Task StartSeasonFestivalQuestAsync(int questId, QuestType questType) => tasks.StartAsync(questId);

    public Task FinishSeasonQuestAsync(int questId, Func<Task> onQuestFinishedAnimation) =>
        tasks.FinishAsync(questId, onQuestFinishedAnimation);

    /// <summary>
    /// Guidance goes on in the background, so the returned task is complete before the guidance is.
    /// </summary>
    public Task PlayGuidanceForQuestAsync(int questId)
    {
        tasks.PlayGuidance(questId);
        return Task.CompletedTask;
    }

    public Task RequestQuestInfoIfNeededAsync() => tasks.RequestInfoIfNeededAsync();

    /// <summary>
    /// Relies on the order of the enum: a type declared between these two is taken as a season
    /// quest too.
    /// </summary>
    public bool ShouldReceiveUpdateOfThisType(QuestType type) =>
        type is >= QuestType.SeasonQuest and <= QuestType.EventSeasonQuest;

    public void UpdateQuests(IReadOnlyList<QuestParam> questParams, QuestUpdateMethod updateMethod) =>
        tasks.Update(questParams, updateMethod);
}
