/*
 * Shows the rewards of the level after the given one and the quest it unlocks, under a title
 * chosen by the owner, so the same panel can serve as a preview and as the result of a level-up.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Quests.Friendships.Dialogs;

/// <summary>What the next level brings, and the quest that it opens.</summary>
sealed class FriendshipLevelUpRewardDisplay : Panel
{
    readonly RewardDisplay rewards = new();
    readonly Localizer quest = new() { MaxLines = 1 };

    public FriendshipLevelUpRewardDisplay(string titleKey)
    {
        Style = Plates.Tray;
        Padding = new(15, 9);
        Add(new Column { Spacing = 3, Gather = Align.Center, Children = [new Localizer(titleKey), rewards, quest] });
    }

    /// <param name="level">The one before that whose rewards are shown.</param>
    public void Setup(int level, NpcType npc)
    {
        // Hides itself where there is no next level; otherwise a type for level + 1 must exist.
        Active = npc.HasFriendshipLevels && level != npc.MaxLevel;
        if (!Active) return;

        var next = npc.TryGetFriendshipLevelType(level + 1)!;
        rewards.ShowRewards(next.LevelRewards);
        // If the balancing data has no such quest, the line stays empty and the rewards stand
        // alone.
        quest.Shows = Get<IBalancingDataService>().Current.Quests.Find(next.UnlockedQuest) is { } unlocked
            ? LocalizerParams.CreateText("friendship.unlocksQuest", LocalizerParams.CreateText(unlocked.NameKey()))
            : null;
    }
}
