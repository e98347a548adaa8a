using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Game.Shop;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Quests;

public sealed record SeasonQuestsUpdatedEvent : IGameEvent;

/// <summary>A reward or a task's points were taken, or the server has told what is claimed.</summary>
public sealed record SeasonFestivalRewardsUpdatedEvent : IGameEvent;

/// <summary>A slot has opened: see <see cref="ISeasonPassQuestsImpl.NeedsNewQuestInfo"/>.</summary>
public sealed record SeasonFestivalQuestInfoNeededEvent : IGameEvent;

/// <summary>What the toast of a completed season task shows.</summary>
public sealed record SeasonFestivalQuestNotificationData(
    string IconRef, QuestParam QuestParam, long StartingValue, long EndValue, long MaxValue);

/// <summary>Final rewards are the levels of the vault.</summary>
public enum SeasonPassRewardType { Standard, FinalReward }

/// <summary>
/// The season's tasks and its two tracks of rewards. Points and pass are items of the inventory. While no season runs,
/// what concerns rewards answers false and sends nothing.
/// </summary>
public interface ISeasonPassQuestsImpl : IQuestUpdateReceiver
{
    /// <summary>Whether the season's quests are out of date.</summary>
    bool NeedsNewQuestInfo { get; }

    /// <summary>How long before the season's end the player is reminded.</summary>
    int TimeInSecondsUntilEventEndToShowNotification { get; }

    /// <summary>The task whose toast was clicked, until the list of tasks has shown it.</summary>
    SeasonFestivalQuestNotificationData? NotificationData { get; set; }

    /// <summary>The first running season whose requirements the player meets.</summary>
    bool TryGetRunningSeasonPassEvent([NotNullWhen(true)] out EventParam? season);

    bool TryGetSeasonFestivalBalancingAsset([NotNullWhen(true)] out SeasonFestivalType? season);

    /// <summary>Asks which rewards are claimed.</summary>
    Task RequestSeasonFestivalInfoAsync();

    /// <summary>Ends when the dialog is closed. While it is open, nothing happens.</summary>
    /// <param name="task">Opens the tab of the tasks at this one.</param>
    /// <param name="entryPoint">For tracking.</param>
    Task OpenSeasonPassDialogAsync(SeasonFestivalQuestNotificationData? task = null, string? entryPoint = null);

    bool HasBoughtCurrentSeasonPass();

    bool CanBuySeasonPass();

    Task OpenBuySeasonPassDialogAsync(ShopClickOption clickOption);

    /// <summary>False if nothing was claimed; the player then reads why.</summary>
    /// <param name="indexOfFreeRewardToClaim">Of the threshold; -1 = none.</param>
    /// <param name="indexOfPremiumRewardToClaim">The same for the track of the pass.</param>
    /// <param name="floatingTextLocaParams">Says that the storage is full.</param>
    Task<bool> ClaimRewardAsync(
        int indexOfFreeRewardToClaim, int indexOfPremiumRewardToClaim, Vector2 startPoint,
        SeasonPassRewardType seasonPassRewardType, UiNode floatingTextPosition, LocalizerParams floatingTextLocaParams);

    int GetPointsOfLastCollectedFreeReward();

    int GetPointsOfLastCollectedPremiumReward();

    /// <param name="indexOfFirstRewardOfInterest">The first threshold with something unclaimed, or the last.</param>
    /// <param name="indexOfFirstFinalReward">Where the vault begins, if that is no further on; else -1.</param>
    void GetRewardIndicesOfInterest(
        out int indexOfFirstRewardOfInterest, out int indexOfFirstFinalReward, out bool indexIsClaimable);

    SeasonPassRewardType GetRewardType(SeasonThreshold threshold);

    bool HasEarnedAndCollectedAllRewards();

    bool HasReachedLastThreshold();

    /// <summary>In every state, removed ones too.</summary>
    IReadOnlyList<QuestParam> GetAllSeasonQuests();

    QuestParam[] GetActiveQuestByType(QuestType type);

    bool HasQuestsOfTypeInState(QuestType type, QuestStateType state);

    int GetAmountOfTasksOfType(QuestType type);

    int GetAmountOfTasksOfTypeInState(QuestType type, QuestStateType state);

    /// <summary>Marks it as seen. A failure is only logged. The server knows the type by the id.</summary>
    Task StartSeasonFestivalQuestAsync(int questId, QuestType questType);

    /// <summary>Takes the points of a completed quest, after the animation. Does nothing for any other.</summary>
    Task FinishSeasonQuestAsync(int questId, Func<Task> onQuestFinishedAnimation);

    /// <summary>Ends at once; the guidance runs by itself.</summary>
    Task PlayGuidanceForQuestAsync(int questId);

    Task RequestQuestInfoIfNeededAsync();
}
