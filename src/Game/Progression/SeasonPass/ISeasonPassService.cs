using System.Diagnostics.CodeAnalysis;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Progression.SeasonPass;

/// <summary>What the toast of a completed season task shows.</summary>
public sealed record SeasonFestivalQuestNotificationData(
    string IconRef, QuestParam QuestParam, long StartingValue, long EndValue, long MaxValue);

public interface ISeasonPassService
{
    /// <summary>How long before the season's end the player is reminded.</summary>
    int TimeInSecondsUntilEventEndToShowNotification { get; }

    bool TryGetRunningSeasonPassEvent([NotNullWhen(true)] out EventParam? season);

    /// <summary>Ends when the dialog is closed. While it is open, nothing happens.</summary>
    /// <param name="task">Opens the tab of the tasks at this one.</param>
    Task OpenSeasonPassDialogAsync(SeasonFestivalQuestNotificationData? task = null);
}
