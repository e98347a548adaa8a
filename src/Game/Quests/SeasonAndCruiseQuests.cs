using System.Diagnostics.CodeAnalysis;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Quests;

/// <summary><see cref="ISeasonPassQuestsImpl.NeedsNewQuestInfo"/> may have changed.</summary>
public sealed record SeasonFestivalQuestInfoNeededEvent : IGameEvent;

/// <summary>What the toast of a completed season task shows.</summary>
public sealed record SeasonFestivalQuestNotificationData(
    string IconRef, QuestParam QuestParam, long StartingValue, long EndValue, long MaxValue);

public interface ISeasonPassQuestsImpl : IQuestUpdateReceiver
{
    /// <summary>Whether the season's quests are out of date.</summary>
    bool NeedsNewQuestInfo { get; }

    /// <summary>How long before the season's end the player is reminded.</summary>
    int TimeInSecondsUntilEventEndToShowNotification { get; }

    bool TryGetRunningSeasonPassEvent([NotNullWhen(true)] out EventParam? season);

    /// <summary>Ends when the dialog is closed. While it is open, nothing happens.</summary>
    /// <param name="task">Opens the tab of the tasks at this one.</param>
    Task OpenSeasonPassDialogAsync(SeasonFestivalQuestNotificationData? task = null);
}

public interface ICruiseShipQuestsImpl : IQuestUpdateReceiver
{
    bool TryGetActiveCruiseShipQuest([NotNullWhen(true)] out QuestParam? quest);
}

/// <summary>For a game without a season pass.</summary>
sealed class NoSeasonQuests : ISeasonPassQuestsImpl
{
    public bool NeedsNewQuestInfo => false;

    public int TimeInSecondsUntilEventEndToShowNotification => 86_400;

    public bool TryGetRunningSeasonPassEvent([NotNullWhen(true)] out EventParam? season)
    {
        season = null;
        return false;
    }

    public Task OpenSeasonPassDialogAsync(SeasonFestivalQuestNotificationData? task) => Task.CompletedTask;

    public bool ShouldReceiveUpdateOfThisType(QuestType type) =>
        type is >= QuestType.SeasonQuest and <= QuestType.EventSeasonQuest;

    public void UpdateQuests(IReadOnlyList<QuestParam> questParams, QuestUpdateMethod updateMethod) { }
}

/// <summary>For a game without a cruise ship.</summary>
sealed class NoCruiseShipQuests : ICruiseShipQuestsImpl
{
    public bool TryGetActiveCruiseShipQuest([NotNullWhen(true)] out QuestParam? quest)
    {
        quest = null;
        return false;
    }

    public bool ShouldReceiveUpdateOfThisType(QuestType type) => type == QuestType.CruiseShipQuest;

    public void UpdateQuests(IReadOnlyList<QuestParam> questParams, QuestUpdateMethod updateMethod) { }
}
