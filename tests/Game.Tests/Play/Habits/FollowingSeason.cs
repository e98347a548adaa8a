/*
 * Finishes one completed season quest per call, and claims a season reward only when no completed
 * quest is left.
 */
using System.Numerics;
using Kestrel.Tidewood.Game.Quests;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Tests.Play.Habits;

/// <summary>Takes the points of the season's tasks, and what they lead to.</summary>
sealed class FollowingSeason : IHabit
{
    const int NoReward = -1;

    public bool Act(Islander player)
    {
        var season = player.Get<IQuestService>().SeasonalQuests;
        if (season.GetAllSeasonQuests().FirstOrDefault(task => task.State == QuestStateType.Completed) is { } done)
        {
            // The result of the request isn't looked at: Act reports true, and the rewards wait
            // for a later call.
            player.Do(() => season.FinishSeasonQuestAsync(done.QuestId, () => Task.CompletedTask));
            return true;
        }
        // The first index is the reward to claim; the second isn't needed. Without a claimable
        // reward no request is made.
        season.GetRewardIndicesOfInterest(out var next, out _, out var isClaimable);
        return isClaimable && player.Do(() => season.ClaimRewardAsync(
            next, NoReward, Vector2.Zero, SeasonPassRewardType.Standard, player.Hand.Ui,
            LocalizerParams.CreateText("season.storageFull")));
    }
}
