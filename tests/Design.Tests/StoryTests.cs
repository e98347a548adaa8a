/*
 * Guards the shipped quests against dead ends. One test plays the story from the first level to
 * the last, another looks at the favours that friendship unlocks, and the last adds a faulty quest
 * to the content and expects ContentCheck to report it.
 */
using Kestrel.Tidewood.Design.Content;
using Kestrel.Tidewood.Design.Quests;

namespace Kestrel.Tidewood.Design.Tests;

public class StoryTests
{
    static readonly DesignData Design = DesignData.Load(ShippedContent.Folder);

    [Fact]
    public void A_player_who_does_each_quest_in_turn_always_has_one_and_never_a_heap()
    {
        // Quests of events and those with requirements of their own are left out, as this
        // simulation couldn't tell when they open.
        var story = Design.Quests.Where(quest => quest is { EventId: null, Requirements: null }).ToList();
        var finished = new HashSet<Id<StoryQuestType>>();
        var top = Design.PlayerLevels.Max(each => each.Level);
        // Finished quests carry over from level to level. Once all that can be done is done, a
        // quest waiting for a higher level must still be open, except at the first and the last
        // level.
        for (var level = 1; level <= top; level++)
        {
            // Open is worked out anew each time, because finishing a quest can open others.
            while (Open().Find(quest => !WaitsForLevel(quest)) is { } next)
            {
                Assert.InRange(Open().Count, 1, 4);
                finished.Add(next.Id);
            }
            // The first level's quests bring all the experience for the second.
            Assert.True(level == 1 || level == top || Open().Count > 0, $"Nothing is left to do at level {level}");

            List<StoryQuestType> Open() => story.FindAll(quest => quest.Level <= level && !finished.Contains(quest.Id)
                && quest.AreActivationConditionsMet(finished.Contains));

            // Such a quest is open but can't be finished yet; it is taken up again once level has
            // risen far enough.
            bool WaitsForLevel(StoryQuestType quest) =>
                quest.Task.Any(task => task.Kind == QuestTaskKind.ReachPlayerLevel && task.Amount > level);
        }
        // A quest whose conditions can't be met in this order would never be finished, and the
        // counts would differ.
        Assert.Equal(story.Count, finished.Count);
    }

    /// <summary>
    /// Range stops before MaxLevel, since at the top the friendship can't grow any more. A level
    /// without an unlocked quest gives null, which the pattern rejects.
    /// </summary>
    [Fact]
    public void No_favour_keeps_a_resident_busy_whose_friendship_can_still_grow() =>
        Assert.Empty(
            from npc in Design.Npcs
            from level in Enumerable.Range(0, npc.MaxLevel)
            let favour = Design.Quests.Find(npc.TryGetFriendshipLevelDefinition(level)?.UnlockedQuest)
            where favour is { IsQuestGiverQuest: true }
            select favour.Name);

    /// <summary>
    /// The quest comes at level 17, and each task breaks another rule for that level. The carousel
    /// is reported for gems, so the check also looks at what a task needs indirectly.
    /// </summary>
    [Theory]
    [InlineData("buyOffer", "no quest of the story needs a purchase")]
    [InlineData("giveResource 5 gems", "no quest of the story needs gems")]
    [InlineData("haveBuildingOfGroup carousel", "no quest of the story needs gems")]
    [InlineData("haveBuildingGround mistIsle", "this can only be done in an event: name its \"eventId\"")]
    [InlineData("completeDailyQuestId longRound", "that daily quest isn't drawn after level 19")]
    [InlineData("completeQuests 500", "there aren't so many quests by then")]
    [InlineData("collectResource silk", "this task can't be done before level 24, but its quest comes at level 17")]
    public void A_task_at_which_the_player_would_be_stuck_is_reported(string task, string problem)
    {
        using var content = new ContentFolderOnDisk(ShippedContent.Folder)
        {
            ["quests/new.json"] =
                $$"""[{ "id": 1, "name": "new", "level": 17, "character": "pim", "task": ["{{task}}"] }]""",
        };

        // Other problems may be reported beside the expected one. The 1 is the line in the added
        // file, which has only one.
        Assert.Contains($"quests/new.json:1: {problem}",
            ContentCheck.Run(content.Path).Select(each => each.ToString()));
    }
}
