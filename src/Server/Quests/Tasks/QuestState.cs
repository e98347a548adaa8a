using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;

namespace Kestrel.Tidewood.Server.Quests.Tasks;

sealed class QuestState : IPlayerState
{
    public static string Domain => "quests";

    /// <summary>The open ones of all types, and today's daily quests even when finished.</summary>
    public List<Quest> Quests { get; init; } = [];

    public HashSet<Id<StoryQuestType>> Finished { get; init; } = [];

    /// <summary>Withdrawn, and not offered again.</summary>
    public HashSet<Id<StoryQuestType>> Removed { get; init; } = [];

    public IEnumerable<Quest> OfType(QuestType type) => Quests.Where(quest => quest.Type == type);

    public Quest? Find(QuestType type, int id) => Quests.Find(quest => quest.Type == type && quest.Id == id);

    public Quest Get(QuestType type, int id) => Find(type, id) ?? throw new Refused(StatusCode.InvalidQuestId);

    /// <summary>Only the story is remembered for good; the others count while they are listed.</summary>
    public bool IsFinished(Reference named) => named.List == QuestLists.Story
        ? Finished.Contains(new(named.Id))
        : Quests.Exists(quest => quest.Reference == named && quest.State == QuestStateType.Finished);
}

sealed class Quest
{
    public QuestType Type { get; init; }
    public int Id { get; init; }
    public QuestStateType State { get; set; }

    /// <summary>0 = none.</summary>
    public int EndTime { get; set; }

    /// <summary>How far each task is, by its id.</summary>
    public Dictionary<int, int> Values { get; init; } = [];

    /// <summary>Its design record.</summary>
    internal Reference Reference => new(Type switch
    {
        QuestType.DefaultQuest => QuestLists.Story,
        QuestType.DailyQuest => QuestLists.Daily,
        QuestType.CruiseShipQuest => QuestLists.CruiseShip,
        _ => QuestLists.Season,
    }, Id);

    /// <summary>Its tasks are still to be done.</summary>
    public bool IsUnderWay => State is QuestStateType.InProgressNew or QuestStateType.InProgress;

    internal bool IsSeasonal => Type is >= QuestType.SeasonQuest and <= QuestType.EventSeasonQuest;

    /// <summary>Nobody accepts the tasks of a season: they can be completed before they have been seen.</summary>
    internal bool IsAccepted => State == QuestStateType.InProgress || (IsSeasonal && IsUnderWay);
}

/// <summary>The player has taken the reward of a quest.</summary>
sealed record QuestFinished(QuestType Type, int Id) : Fact;

sealed record QuestGivenUp(QuestType Type, int Id) : Fact;

static class PlayerQuests
{
    extension(Player player)
    {
        public QuestState Quests => player.Get<QuestState>();
    }
}
