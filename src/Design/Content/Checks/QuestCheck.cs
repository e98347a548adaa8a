using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Design.Quests;

namespace Kestrel.Tidewood.Design.Content.Checks;

/// <summary>Each quest can be shown, and done at the level at which it comes. <see cref="ReachCheck"/> finds circles.</summary>
sealed class QuestCheck(DesignData design, ContentReport report)
{
    /// <summary>As many as a card and a page have room for.</summary>
    const int MaxTasks = 3;

    readonly QuestTaskLevels levels = new(design);

    public static void Run(DesignData design, ContentReport report)
    {
        var check = new QuestCheck(design, report);
        foreach (var config in design.QuestTaskConfigs)
            report.If(config.QuestTaskVisual.Count > QuestTaskConfig.MaxVisualItems, config, "QuestTaskVisual",
                $"{config.Name} has more than 32 quest task visuals, which is not supported.");
        foreach (var quest in design.Quests) check.Story(quest);
        foreach (var quest in design.DailyQuests) check.Daily(quest);
        foreach (var quest in design.SeasonFestivalQuests) check.Tasks(quest, QuestTaskLevels.Of(quest.Requirements));
        foreach (var quest in design.CruiseShipMissions) check.Tasks(quest, QuestTaskLevels.Of(quest.Requirements));
    }

    void Story(StoryQuestType quest)
    {
        var level = quest.MinPlayerLevel;
        Tasks(quest, level);
        Order(quest, level);
        If(quest.Task.Any(task => task.Kind == QuestTaskKind.BuyOffer), "Task", "no quest of the story needs a purchase");
        If(quest.IsGiveResourceQuest && quest.Task.Any(task => task.Kind != QuestTaskKind.GiveResource), "Task",
            "goods to give share their quest with no other task");
        If(quest.Loopable && quest.Task.All(task => task.Kind.IsReadFromState), "Loopable",
            "it would be done again at once, for ever");
        If(design.Characters.Find(quest.Character.Character) is null, "Name", "somebody must ask for it: \"character\"");
        If(quest is { AutoTriggerIntroConversation: true, IntroConversation: null }, "AutoTriggerIntroConversation",
            "there is no introConversation");
        If(quest is { AutoTriggerOutroConversation: true, OutroConversation: null }, "AutoTriggerOutroConversation",
            "there is no outroConversation");
        if (design.NpcOccupations.Find(quest.Occupation) is { } occupation)
        {
            If(occupation.WorldSlot is null, "Occupation", "a quest giver needs a world slot");
            If(!quest.Givers(design).Any() || quest.Givers(design).Any(npc => QuestTaskLevels.Of(npc) > level),
                "Occupation", $"the quest giver doesn't live on the island at level {level}");
        }
        else
            If(quest.ShowInQuestBook ? levels.Of(FeatureUnlockType.QuestBook) > level : !IsAutomatic(quest), "Name",
                "the player can't get at it: it is in no quest book yet, and has no \"occupation\"");

        void If(bool isWrong, string property, string text) => report.If(isWrong, quest, property, text);
    }

    static bool IsAutomatic(StoryQuestType quest) =>
        quest.AutoTriggerIntroConversation
        && (quest.AutoTriggerOutroConversation || quest.AutoCompleteQuestIfAllTasksAreFinished);

    /// <summary>What comes before is there by this level, and can't be lost on the way.</summary>
    void Order(StoryQuestType quest, int level)
    {
        const string Conditions = nameof(quest.ActivationConditions);
        report.If(!quest.AreActivationConditionsMet(before => design.Quests[before].MinPlayerLevel <= level),
            quest, Conditions, $"it waits for a quest that comes after level {level}");
        report.If(!MayBeLost(quest) && !quest.AreActivationConditionsMet(before => !MayBeLost(design.Quests[before])),
            quest, Conditions, "it waits for a quest that may be withdrawn; give that \"finishedOnRemoval\"");
        report.If(quest.MaxPlayerLevel < level, quest, "Level", "it is withdrawn before it comes");

        static bool MayBeLost(StoryQuestType quest) => quest.EventId != null || (!quest.FinishedOnRemoval
            && (quest.TimeLimit > 0 || quest.MaxPlayerLevel != null || quest.RemovalConditions.Count > 0));
    }

    void Daily(DailyQuestType quest)
    {
        var level = Math.Max(QuestTaskLevels.Of(quest.Requirements), levels.Of(FeatureUnlockType.DailyQuests));
        Tasks(quest, level);
        report.If(quest.Task.Count > 1 || quest.Reward.Count != 1, quest, "Name",
            "a daily quest has one task and one reward");
        if (!quest.IsMainQuest) return;
        var fewest = design.PlayerLevels.Select(each => each.Level).Where(each => each >= level && IsDrawnAt(quest, each))
            .Select(each => design.DailyQuests.Where(other => !other.IsMainQuest && IsDrawnAt(other, each))
                .DistinctBy(other => other.TaskType).Count())
            .DefaultIfEmpty().Min();
        report.If(fewest < quest.Task[0].Amount, quest, "Task", $"some days have only {fewest} other quests");

        static bool IsDrawnAt(DailyQuestType quest, int level) =>
            QuestTaskLevels.Of(quest.Requirements) <= level && !(quest.Requirements?.MaxPlayerLevel < level);
    }

    void Tasks(IQuestBalancingAsset quest, int level)
    {
        report.If(quest.Task.Count is 0 or > MaxTasks, quest, "Task", $"a quest has 1 to {MaxTasks} tasks");
        foreach (var task in quest.Task)
            if (Mistake(task, level) is { } mistake) report.If(true, task, "Goal", mistake);
    }

    string? Mistake(QuestTask task, int level)
    {
        if (task.Kind.NeedsSubject && !task.Goal.HasSubject) return $"this task must name one of {task.Kind.SubjectList}";
        if (design.TryGetQuestTaskConfigData(task) is not { } config)
            return "Quest task config is missing: add one with this goal to questTaskConfigs";
        if (config.Goal.Kind != task.Kind)
            return "Quest task config has task enum mismatch with balancing "
                + $"(Balancing task: {task.Kind}, Config task: {config.Goal.Kind})";
        if (task.TargetValue(design) == 0) return "this task asks for nothing";
        var first = levels.Of(task);
        return first == QuestTaskLevels.Never ? "this task can never be done"
            : first > level ? $"this task can't be done before level {first}, but its quest comes at level {level}"
            : null;
    }
}
