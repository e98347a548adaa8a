using Kestrel.Tidewood.Game.Quests;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Tests.Play.Habits;

/// <summary>Takes the day's errands at once, since only then they count, and is paid for those that are done.</summary>
sealed class RunningErrands : IHabit
{
    public bool Act(Islander player)
    {
        var errands = player.Get<IQuestService>().DailyQuests;
        if (errands.IsAnyDailyQuestInState(QuestStateType.InProgressNew))
        {
            player.Do(errands.StartDailyQuestsAsync);
            return true;
        }
        if (errands.GetActiveDailyQuests().FirstOrDefault(errand => errand.State == QuestStateType.Completed)
            is not { } done) return false;
        player.Do(() => errands.FinishDailyQuestAsync(done.QuestId));
        return true;
    }
}
