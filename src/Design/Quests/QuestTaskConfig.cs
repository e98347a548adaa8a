using Kestrel.Tidewood.Design.Quests.Conversations;

namespace Kestrel.Tidewood.Design.Quests;

public enum QuestIconType { Default, DynamicResourceIcon, DynamicBuildingGroupIcon }

/// <summary>How tasks with one goal are shown. Its name's text is their description.</summary>
public sealed record QuestTaskConfig : IRecord<QuestTaskConfig>, IHasTexts
{
    /// <summary>The bits of a task's value.</summary>
    public const int MaxVisualItems = 32;

    public Id<QuestTaskConfig> Id { get; init; }
    public string Name { get; init; } = "";

    /// <summary>It serves tasks of this kind and subject.</summary>
    public QuestGoal Goal { get; init; }

    /// <summary>It serves those of its kind that have a subject, unless there is one for that very subject.</summary>
    public bool AnySubject { get; init; }

    public string Icon { get; init; } = "quests";
    public QuestIconType IconType { get; init; }
    public string IconColor { get; init; } = "#bfe6f5";
    public bool ShouldUseSpecialBackgroundColor { get; init; }
    public bool ForceUseAmountAsOnlyDescPlaceholder { get; init; }

    /// <summary>The name of what "Show me" plays; empty = there is no such button.</summary>
    public string GuidanceReference { get; init; } = "";

    /// <summary>Whether it has the text "questTaskConfigs.NAME.info", shown beside a daily quest's title.</summary>
    public bool HasInfo { get; init; }

    /// <summary>Whether it has the text "questTaskConfigs.NAME.button".</summary>
    public bool HasInfoButton { get; init; }

    /// <summary>The things to find. Saved games know them by their place in this list.</summary>
    public IReadOnlyList<QuestTaskVisualItem> QuestTaskVisual { get; init; } = [];

    public string DescriptionLocaKey => this.NameKey();
    public string? InfoLocalizationKey => HasInfo ? $"{this.NameKey()}.info" : null;
    public string? InfoButtonLocaKey => HasInfoButton ? $"{this.NameKey()}.button" : null;

    public IEnumerable<string> TextKeys =>
        new[] { DescriptionLocaKey, InfoLocalizationKey, InfoButtonLocaKey }.OfType<string>();
}

/// <summary>Something that lies on the island until the player finds it.</summary>
public sealed record QuestTaskVisualItem
{
    public string View { get; init; } = "";

    /// <summary>In the world's x, y and z.</summary>
    public IReadOnlyList<double> Position { get; init; } = [0, 0, 0];

    /// <summary>Degrees about the vertical axis.</summary>
    public double Rotation { get; init; }

    public Id<ConversationType>? FoundConversation { get; init; }

    /// <summary>Before that conversation.</summary>
    public double DelaySeconds { get; init; }

    public bool HideObjectInSeamlessZoom { get; init; } = true;
    public bool DropPelletWhenFound { get; init; } = true;
}

public static class QuestTaskConfigs
{
    extension(DesignData design)
    {
        /// <summary>Null is a mistake in the content.</summary>
        public QuestTaskConfig? TryGetQuestTaskConfigData(QuestTask task) =>
            task.Config is { } own ? design.QuestTaskConfigs.Find(own)
            : task.Kind == QuestTaskKind.FindItem ? task.Subject(design.QuestTaskConfigs)
            : design.TryGetDefaultQuestTaskConfigForQuestTask(task.Goal);

        public QuestTaskConfig? TryGetDefaultQuestTaskConfigForQuestTask(QuestGoal goal) =>
            design.QuestTaskConfigs.FirstOrDefault(config =>
                !config.AnySubject && config.Goal == goal with { Amount = config.Goal.Amount })
            ?? design.QuestTaskConfigs.FirstOrDefault(config =>
                config.AnySubject && config.Goal.Kind == goal.Kind && goal.HasSubject);

        /// <summary>The item that a task is about: for a recipe, what it makes.</summary>
        public InventoryItemData? GetInventoryIdsForTask(QuestTask task) =>
            task.Kind != QuestTaskKind.StartProduction ? task.Item
            : task.Subject(design.Recipes) is { Reward: [var product, ..] } ? product.Item
            : null;

        public string GetTaskIcon(QuestTask task)
        {
            var config = design.TryGetQuestTaskConfigData(task) ?? new();
            return config.IconType switch
            {
                QuestIconType.DynamicBuildingGroupIcon
                    when task.Subject(design.BuildingGroups) is { Icon: not "" } group => group.Icon,
                QuestIconType.DynamicResourceIcon
                    when design.GetInventoryIdsForTask(task) is { } id && design.Items.Find(id) is { Icon: not "" } item
                    => item.Icon,
                _ => config.Icon,
            };
        }
    }
}
