using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Server.Core;

namespace Kestrel.Tidewood.Server.Achievements;

/// <summary>Gives each player the profile pictures and frames that no reward will bring them.</summary>
sealed class DuePicturesFeature(DesignData design) : Feature
{
    public override IEnumerable<SetUpStep<Player>> PlayerSetUp => [new("profile pictures", GrantDueParts)];

    /// <summary>The free ones, and for a player of an older world those among the rewards that they have had.</summary>
    void GrantDueParts(Player player)
    {
        var ofLevels = design.PlayerLevels.Where(level => level.Level <= player.Profile.Level)
            .SelectMany(level => level.Rewards);
        var ofAchievements =
            from earned in player.Get<AchievementState>().Achievements
            from level in design.Achievements.Find(earned.Key)?.AchievementLevel.Take(earned.Value.ClaimedLevels) ?? []
            from reward in level.Rewards
            select reward;
        var rewards = ofLevels.Concat(ofAchievements).Select(reward => reward.Item).ToHashSet();
        foreach (var part in design.ProfilePictureResources)
            if (design.Resources[part.Resource].Item is var item && (part.IsFree || rewards.Contains(item)))
                player.Inventory.Overwrite(item, 1);
    }
}
