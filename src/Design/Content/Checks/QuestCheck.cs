/*
 * Checks story, daily, season and cruise quests, along with the task configs and status conditions
 * that go with them. Run makes one checker, whose QuestTaskLevels is shared by its methods, and
 * goes through the lists of the design. For each quest it works out the level at which the quest
 * comes and hands that to Tasks, which asks Mistake about each task. Mistake compares this level
 * with the first one at which the task can be done. Story, Daily and Mission add the rules of
 * their own kind.
 */
using System.Numerics;
using Kestrel.Tidewood.Design.Guilds;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Design.Quests;
using static Kestrel.Tidewood.Design.Quests.QuestTaskKind;

namespace Kestrel.Tidewood.Design.Content.Checks;

/// <summary>
/// Each quest can be shown, and done at the level at which it comes. <see cref="ReachCheck"/> finds circles.
/// </summary>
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
        foreach (var thing in design.QuestTaskConfigs.SelectMany(config => config.QuestTaskVisual))
            check.ThingToFind(thing);
        foreach (var group in design.BuildingGroups) check.Status(group, group.QuestStatus);
        foreach (var recipe in design.Recipes) check.Status(recipe, recipe.QuestStatus);
        foreach (var quest in design.Quests) check.Story(quest);
        foreach (var quest in design.DailyQuests) check.Daily(quest);
        foreach (var quest in design.SeasonFestivalQuests) check.Tasks(quest, QuestTaskLevels.Of(quest.Requirements));
        foreach (var mission in design.CruiseShipMissions) check.Mission(mission);
    }

    /// <summary>
    /// OfType drops a side that is null as well as a checker of another type, so only conditions
    /// that name quests are looked into.
    /// </summary>
    void Status(object record, QuestStatusCheckerHelper status)
    {
        foreach (var checker in new[] { status.EnableAfter, status.DisableAfter }.OfType<QuestsStatusChecker>())
            foreach (var named in checker.AnyQuestIsFinished.Concat(checker.AllQuestsAreFinished))
                report.If(design.FindQuest(named) is null, record, "QuestStatus", $"{named.List} are no quests");
    }

    void Story(StoryQuestType quest)
    {
        // The lowest level at which the quest can come. Its tasks, its order and its quest giver
        // are all measured against it, since what is possible here must not wait for a later
        // level.
        var level = quest.MinPlayerLevel;
        Tasks(quest, level);
        Order(quest, level);
        // StoryMistake gives the first case that fits, so a task gets one message from it at most.
        // For a daily quest last drawn at level 10, a story quest with a MaxPlayerLevel of 8 or 10
        // passes; one with 12 is reported, and so is one without any, because comparing null gives
        // false and the negation turns that into a mistake.
        foreach (var task in quest.Task)
            if (StoryMistake(quest, task) is { } mistake) report.If(true, task, "Goal", mistake);
        // Several GiveResource tasks may stand together; only a mixture with another kind is
        // reported.
        If(quest.IsGiveResourceQuest && quest.Task.Any(task => task.Kind != GiveResource), "Task",
            "goods to give share their quest with no other task");
        // Tasks read from state are still fulfilled when the quest starts over. One task of
        // another kind is enough to break the circle.
        If(quest.Loopable && quest.Task.All(task => task.Kind.IsReadFromState), "Loopable",
            "it would be done again at once, for ever");
        If(design.Characters.Find(quest.Character.Character) is null, "Name",
            "somebody must ask for it: \"character\"");
        var named = $"Quest {quest.Name} (id {quest.Id.Value})";
        If(quest is { AutoTriggerIntroConversation: true, IntroConversation: null }, "AutoTriggerIntroConversation",
            $"{named} is using _autoTriggerIntroConversation but has no _introConversationReference set!");
        If(quest is { AutoTriggerOutroConversation: true, OutroConversation: null }, "AutoTriggerOutroConversation",
            $"{named} is using _autoTriggerOutroConversation but has no _outroConversationReference set!");
        // There are two ways to get at a quest. With a known occupation, somebody must be there to
        // give it; otherwise it must stand in a quest book that is open by this level, or start
        // and finish by itself.
        if (design.NpcOccupations.Find(quest.Occupation) is { } occupation)
        {
            If(occupation.WorldSlot is null, "Occupation", "a quest giver needs a world slot");
            // Having no giver at all is a mistake too, and one who comes too late is enough for a
            // report, even if others are there in time.
            If(!quest.Givers(design).Any() || quest.Givers(design).Any(npc => QuestTaskLevels.Of(npc) > level),
                "Occupation", $"the quest giver doesn't live on the island at level {level}");
        }
        else
            If(quest.ShowInQuestBook ? levels.Of(FeatureUnlockType.QuestBook) > level : !IsAutomatic(quest), "Name",
                "the player can't get at it: it is in no quest book yet, and has no \"occupation\"");

        void If(bool isWrong, string property, string text) => report.If(isWrong, quest, property, text);
    }

    /// <summary>A quest of the story stays until it is done, so its tasks must stay possible, and free.</summary>
    string? StoryMistake(StoryQuestType quest, QuestTask task) => task.Kind switch
    {
        BuyOffer when quest.EventId is null => "no quest of the story needs a purchase",
        _ when CostsOf(task).Any(item => item == design.Constants.HardCurrency) => "no quest of the story needs gems",
        _ when quest.EventId is null && NeedsEvent(task) => "this can only be done in an event: name its \"eventId\"",
        CompleteDailyQuestId when task.Subject(design.DailyQuests)?.Requirements?.MaxPlayerLevel is { } last
            && !(quest.MaxPlayerLevel <= last) => $"that daily quest isn't drawn after level {last}",
        CompleteQuests when task.Amount > design.Quests.Count(other => other != quest
            && other.MinPlayerLevel <= quest.MinPlayerLevel) => "there aren't so many quests by then",
        _ => null,
    };

    /// <summary>
    /// What a task makes the player pay, used to look for gems. For HaveBuildingLevelOfGroup the
    /// amount is a level, so an amount of 3 gathers the costs of the first three levels; for the
    /// other two building tasks only the first level is paid. This needs design.Levels.Of to list
    /// the levels from the lowest up.
    /// </summary>
    IEnumerable<InventoryItemData> CostsOf(QuestTask task) => task.Kind switch
    {
        GiveResource or SpendResource or BuyDealsForResource when task.Item is { } item => [item],
        HaveBuildingOfGroup or ConstructBuildingOfGroup or HaveBuildingLevelOfGroup
            when task.Subject(design.BuildingGroups) is { } group =>
            design.Levels.Of(group.Id).Take(task.Kind == HaveBuildingLevelOfGroup ? task.Amount : 1)
                .SelectMany(building => building.ConstructionStates.Costs).Select(cost => cost.Item),
        _ => [],
    };

    /// <summary>
    /// The list from which a kind of task draws its subject decides where to look for an event. For
    /// a group, one building tied to an event is enough. A subject that isn't found counts as free
    /// of events here.
    /// </summary>
    bool NeedsEvent(QuestTask task) => task.Kind.SubjectList switch
    {
        "buildingGrounds" => task.Subject(design.BuildingGrounds)?.RelatedEventId != null,
        "buildingGroups" => task.Subject(design.BuildingGroups) is { } group
            && design.Levels.Of(group.Id).Any(building => building.RelatedEvent != null),
        QuestTaskKinds.Items => task.Item is { } item
            && design.Items.Find(item) is ResourceType { RelatedEvent: not null },
        "spawnSystemDefinitions" => task.Subject(design.SpawnSystemDefinitions)?.EventId != null,
        _ => task.Kind is FulfillCustomer or ReachThreshold or TakeSurvey,
    };

    void ThingToFind(QuestTaskVisualItem thing) => report.If(
        design.BuildingGrounds.Any(ground => IsOnGrid(ground.Layout, thing.Position.ToVector3())), thing, "Position",
        "this lies on a building grid, where it can be built over");

    /// <summary>
    /// A tile is one unit wide, counted from the origin of the ground, and height plays no part.
    /// Floor is needed because a bare cast rounds towards zero: an offset of -0.5 would land on
    /// tile 0 instead of -1, and a thing just outside the grid would seem to lie on it.
    /// </summary>
    static bool IsOnGrid(BuildingGroundImmutableData layout, Vector3 position)
    {
        var tile = position - layout.OriginPosition.ToVector3();
        return layout.HasTile((int)MathF.Floor(tile.X), (int)MathF.Floor(tile.Z));
    }

    /// <summary>
    /// The quest must start by itself, and also end by itself, either through its outro or as soon
    /// as its tasks are finished.
    /// </summary>
    static bool IsAutomatic(StoryQuestType quest) =>
        quest.AutoTriggerIntroConversation
        && (quest.AutoTriggerOutroConversation || quest.AutoCompleteQuestIfAllTasksAreFinished);

    /// <summary>What comes before is there by this level, and can't be lost on the way.</summary>
    void Order(StoryQuestType quest, int level)
    {
        const string Conditions = nameof(quest.ActivationConditions);
        // How the conditions combine is left to AreActivationConditionsMet. Only the test for a
        // single earlier quest differs: here it is its level, and in the next check whether it may
        // be lost.
        report.If(!quest.AreActivationConditionsMet(before => design.Quests[before].MinPlayerLevel <= level),
            quest, Conditions, $"it waits for a quest that comes after level {level}");
        // A quest that may itself be lost is free to wait for another such quest, so only lasting
        // ones are held to this.
        report.If(!MayBeLost(quest) && !quest.AreActivationConditionsMet(before => !MayBeLost(design.Quests[before])),
            quest, Conditions, "it waits for a quest that may be withdrawn; give that \"finishedOnRemoval\"");
        // Without a MaxPlayerLevel the comparison is false, and nothing is reported.
        report.If(quest.MaxPlayerLevel < level, quest, "Level", "it is withdrawn before it comes");

        // A quest of an event may be lost whatever FinishedOnRemoval says. For the others, a time
        // limit, a last level or a removal condition makes them losable, unless FinishedOnRemoval
        // is set.
        static bool MayBeLost(StoryQuestType quest) => quest.EventId != null || (!quest.FinishedOnRemoval
            && (quest.TimeLimit > 0 || quest.MaxPlayerLevel != null || quest.RemovalConditions.Count > 0));
    }

    void Daily(DailyQuestType quest)
    {
        // The later of the two levels counts: requirements from level 3 and a feature that opens
        // at level 8 give 8.
        var level = Math.Max(QuestTaskLevels.Of(quest.Requirements), levels.Of(FeatureUnlockType.DailyQuests));
        Tasks(quest, level);
        report.If(quest.Task.Count > 1 || quest.Reward.Count != 1, quest, "Name",
            "a daily quest has one task and one reward");
        if (!quest.IsMainQuest) return;
        // The main quest asks for other daily quests, so the level with the fewest of them
        // decides. At each level where it is drawn, the others drawn there are counted once per
        // TaskType: three quests of two types make 2. If it is drawn at no level, the result is 0.
        var fewest = design.PlayerLevels.Select(each => each.Level)
            .Where(each => each >= level && IsDrawnAt(quest, each))
            .Select(each => design.DailyQuests.Where(other => !other.IsMainQuest && IsDrawnAt(other, each))
                .DistinctBy(other => other.TaskType).Count())
            .DefaultIfEmpty().Min();
        report.If(fewest < quest.Task[0].Amount, quest, "Task", $"some days have only {fewest} other quests");

        // A missing MaxPlayerLevel makes the comparison false, so the quest is drawn at every
        // level from its first. The last level itself still counts.
        static bool IsDrawnAt(DailyQuestType quest, int level) =>
            QuestTaskLevels.Of(quest.Requirements) <= level && !(quest.Requirements?.MaxPlayerLevel < level);
    }

    void Mission(CruiseShipMissionType mission)
    {
        Tasks(mission, QuestTaskLevels.Of(mission.Requirements));
        // Only a second task is looked for here, since Tasks already reports a mission that has
        // none.
        report.If(mission.Task.Count > 1 || mission.Reward.Count != 1 || mission.CompletionTime < 1, mission, "Name",
            "a cruise mission has one task, one reward and a \"completionTime\"");
        report.If(mission.Task.Any(task => task.Kind.IsReadFromState || task.Kind is GiveResource or FindItem),
            mission, "Task", "the task of a cruise mission must count from its start, and complete by itself");
    }

    void Tasks(IQuestBalancingAsset quest, int level)
    {
        report.If(quest.Task.Count is 0 or > MaxTasks, quest, "Task", $"a quest has 1 to {MaxTasks} tasks");
        foreach (var task in quest.Task)
            if (Mistake(task, level) is { } mistake) report.If(true, task, "Goal", mistake);
    }

    /// <summary>
    /// Gives the first mistake, or null. The subject is checked first because QuestTaskLevels reads
    /// the subject of several kinds without a test for null, and the config must be found before
    /// its kind can be compared.
    /// </summary>
    string? Mistake(QuestTask task, int level)
    {
        if (task.Kind.NeedsSubject && !task.Goal.HasSubject)
            return $"this task must name one of {task.Kind.SubjectList}";
        if (design.TryGetQuestTaskConfigData(task) is not { } config)
            return "Quest task config is missing: add one with this goal to questTaskConfigs";
        if (config.Goal.Kind != task.Kind)
            return "Quest task config has task enum mismatch with balancing "
                + $"(Balancing task: {task.Kind}, Config task: {config.Goal.Kind})";
        if (task.TargetValue(design) == 0) return "this task asks for nothing";
        // Never is the largest int, so it must be tested before the comparison with the level;
        // otherwise the message would name that number as a player level.
        var first = levels.Of(task);
        return first == QuestTaskLevels.Never ? "this task can never be done"
            : first > level ? $"this task can't be done before level {first}, but its quest comes at level {level}"
            : null;
    }
}
