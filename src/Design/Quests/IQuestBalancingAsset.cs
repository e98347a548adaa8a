namespace Kestrel.Tidewood.Design.Quests;

/// <summary>What quests of all kinds have: those of the story, the day, the season and the cruise ship.</summary>
public interface IQuestBalancingAsset
{
    string Name { get; }
    string TitleLocalizationKey { get; }
    IReadOnlyList<QuestTask> Task { get; }
    IReadOnlyList<ItemTransaction> Reward { get; }
    QuestMapVisualDefinition? QuestMapVisual { get; }
}

/// <summary>The lists that a <see cref="Reference"/> to a quest can name.</summary>
public static class QuestLists
{
    public const string Story = "quests", Daily = "dailyQuests";
    public const string Season = "seasonFestivalQuests", CruiseShip = "cruiseShipMissions";

    /// <summary>Null if it names something else.</summary>
    public static IQuestBalancingAsset? FindQuest(this DesignData design, Reference quest) => quest.List switch
    {
        Story => design.Quests.Find(new(quest.Id)),
        Daily => design.DailyQuests.Find(new(quest.Id)),
        Season => design.SeasonFestivalQuests.Find(new(quest.Id)),
        CruiseShip => design.CruiseShipMissions.Find(new(quest.Id)),
        _ => null,
    };
}

public static class QuestTasks
{
    public static QuestTask? TryGetQuestTask(this IQuestBalancingAsset quest, int taskId) =>
        quest.Task.ElementAtOrDefault(taskId - 1);
}

public enum QuestSpawnType { EnableOnQuestFinish, DisableOnQuestFinish }

/// <summary>Scenery that stands once a quest is finished, or until then.</summary>
public sealed record QuestMapVisualDefinition
{
    public string View { get; init; } = "";

    /// <summary>In the world's x, y and z.</summary>
    public IReadOnlyList<double> Position { get; init; } = [0, 0, 0];

    /// <summary>Degrees about the vertical axis.</summary>
    public double Rotation { get; init; }

    /// <summary>Its size with the camera far out, if it sits on something that grows then.</summary>
    public double? SeamlessZoomScale { get; init; }

    public QuestSpawnType SpawnType { get; init; }
}
