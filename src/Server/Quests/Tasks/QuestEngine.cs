/*
 * Connects the quest rules with the rest of the server. A fact first advances the listed quests
 * through Progress. Then the end of an event closes that event's story quests, and some facts lead
 * to a Review, in which Story and Daily change what is listed. What changed goes to the client
 * through Push. The quests themselves live in the player's QuestState, and QuestFeature and
 * QuestCheatFeature work on them through this class.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Data;
using Kestrel.Tidewood.Server.Events;
using Kestrel.Tidewood.Server.Guilds;
using Kestrel.Tidewood.Server.Island;
using Kestrel.Tidewood.Server.Progression;

namespace Kestrel.Tidewood.Server.Quests.Tasks;

/// <summary>Keeps a player's quests up to date with what happens, and tells the client.</summary>
sealed class QuestEngine : Feature, IFinishedQuests
{
    readonly DesignData design;
    readonly Clock clock;

    public QuestEngine(DesignData design, Clock clock, EventFeature events, RequirementChecker requirements)
    {
        this.design = design;
        this.clock = clock;
        // Comes before the next two, which are handed this property and would otherwise get null.
        Progress = new(design, clock);
        Story = new(design, clock, events, requirements, Progress);
        Daily = new(design, clock, requirements, Progress);
    }

    public QuestProgress Progress { get; }
    public Story Story { get; }
    public DailySet Daily { get; }

    public override HookOrder Order => HookOrder.Goals;

    public override IEnumerable<SetUpStep<Player>> PlayerSetUp => [new("story", TakeUpStory)];

    public override void CatchUp(Player player) => Push(player, Review(player));

    public override void OnFact(Player player, Fact fact)
    {
        // Only this call passes the fact on. Review advances without one, so a fact isn't counted
        // twice, and a quest that is first offered below doesn't count the fact that opened it.
        if (player.Quests.Quests.Count > 0) Push(player, Advance(player, fact));
        if (fact is EventEnded ended) Push(player, Story.EndEvent(player, ended.Event));
        // The facts after which a quest may be offered or withdrawn. If a requirement depends on
        // some other fact, its quest waits for the next Review unless that fact is added here.
        if (fact is EventBegan or LevelReached or FeatureUnlocked or GroundLevelReached or FriendshipLevelReached
            or GuildJoined)
            Push(player, Review(player));
    }

    public override void AddToGameState(Player player, PlayerGameStateResponse state) => state.Quest.Add(All(player));

    public override void AddToVisitedState(Player player, OtherPlayerGameStateResponse state) =>
        state.FinishedQuestForVisualCue.Add(
            player.Quests.Finished.Select(quest => new QuestVisualCueParam { QuestId = quest.Value }));

    public bool IsFinished(Player player, Reference quest) => player.Quests.IsFinished(quest);

    /// <summary>
    /// Saved quests without a design record are left out of the answer but stay in the player's
    /// list.
    /// </summary>
    public IEnumerable<QuestParam> All(Player player) => ToParams(
        Story.Closed(player).Concat(player.Quests.Quests.Where(quest => Progress.RecordOf(quest) != null)));

    public IEnumerable<QuestParam> ToParams(IEnumerable<Quest> quests) => quests.Select(Progress.ToParam);

    /// <summary>Offers, withdraws and draws what is due. Returns all that changed.</summary>
    public List<Quest> Review(Player player) =>
        [.. Story.Review(player).Union(Daily.Review(player)).Union(Advance(player))];

    public void Push(Player player, IReadOnlyCollection<Quest> changed)
    {
        if (changed.Count > 0) player.Push(new QuestUpdateResponse { Quest = { ToParams(changed) } });
    }

    /// <summary>
    /// The filter itself changes quests, so it is run once into a list and not left lazy. It
    /// returns the listed objects themselves, and the Union in Review therefore names a quest once
    /// even if Story has just offered it.
    /// </summary>
    List<Quest> Advance(Player player, Fact? fact = null) =>
        [.. player.Quests.Quests.Where(quest => !IsOverdue(quest) && Progress.Advance(player, quest, fact))];

    /// <summary>A cruise mission stays listed until its failure is reported, but nothing counts for it.</summary>
    bool IsOverdue(Quest quest) => quest.Type == QuestType.CruiseShipQuest && quest.EndTime <= clock.Now;

    void TakeUpStory(Player player)
    {
        Story.SkipToLevel(player);
        // A sample world is in the middle of its quests, and doesn't open with their conversations.
        if (design.Start.Level == 1) return;
        // Needs SkipToLevel to have run: the quests marked finished there are what opens the ones
        // offered here.
        Story.Review(player);
        foreach (var quest in player.Quests.OfType(QuestType.DefaultQuest).Where(quest => quest.IsUnderWay))
            if (design.Quests[new Id<StoryQuestType>(quest.Id)].AutoTriggerIntroConversation)
                Progress.Start(player, quest);
    }
}
