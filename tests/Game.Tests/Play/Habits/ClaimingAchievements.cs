/*
 * Claims one achievement per call, first through the indicator and its dialog, then by asking the
 * service directly when that attempt fails.
 */
using Kestrel.Tidewood.Game.Progression.Achievements;

namespace Kestrel.Tidewood.Game.Tests.Play.Habits;

/// <summary>Takes the rewards of long goals.</summary>
sealed class ClaimingAchievements : IHabit
{
    public bool Act(Islander player)
    {
        var achievements = player.Get<IAchievementService>();
        if (!achievements.CanAnyAchievementBeClaimed) return false;
        if (player.TryByHand("achievement", () => TryClaim(player))) return true;
        // The list is fetched only after the attempt by hand has failed. If nothing in it can be
        // claimed, Act returns false.
        var earned = player.Do(achievements.GetAchievementsAsync).FirstOrDefault(each => each.CanBeClaimed);
        return earned is not null && player.Do(() => achievements.ClaimAchievementAsync(new(earned.Id)));
    }

    /// <summary>
    /// Counts as claimed when the dialog was seen and its claim button could be pressed; the
    /// achievement itself isn't read again.
    /// </summary>
    static bool TryClaim(Islander player)
    {
        player.Press(player.Hand.Find<AchievementIndicatorHandler>());
        var isClaimed = player.See<AchievementDialog>() is not null && player.Press("achievement.claim");
        player.Hand.RunFor(1);
        player.LookUp();
        return isClaimed;
    }
}
