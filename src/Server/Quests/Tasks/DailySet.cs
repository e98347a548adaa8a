using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Data;
using Kestrel.Tidewood.Server.Progression;
using static Kestrel.Tidewood.Design.TimeUnits;

namespace Kestrel.Tidewood.Server.Quests.Tasks;

/// <summary>
/// The day's quests: one of each task type. One that is completed when the day ends keeps its place until its reward
/// is taken; today's quest of that type comes then.
/// </summary>
sealed class DailySet(DesignData design, Clock clock, RequirementChecker requirements, QuestProgress progress)
{
    const QuestType Type = QuestType.DailyQuest;

    int NextReset => NextPeriod(clock.Now, Day, design.Constants.DailyQuestUTCResetTimeOffset);

    /// <summary>Ends what is over, and returns the quests that were drawn.</summary>
    public List<Quest> Review(Player player)
    {
        var state = player.Quests;
        state.Quests.RemoveAll(quest => quest.Type == Type && (progress.RecordOf(quest) is null
            || (quest.EndTime <= clock.Now && quest.State != QuestStateType.Completed)));
        if (!player.HasFeature(FeatureUnlockType.DailyQuests)) return [];

        var taken = state.OfType(Type).Select(quest => design.DailyQuests[new Id<DailyQuestType>(quest.Id)].TaskType);
        var isStarted = state.OfType(Type).Any(IsStartedToday);
        List<Quest> drawn =
        [
            .. from type in design.DailyQuests
               where !taken.Contains(type.TaskType) && requirements.Meets(player, type.Requirements)
               group type by type.TaskType into choices
               let type = player.Get<PlayerRandom>().Pick([.. choices], choice => choice.Weight)
               where type != null
               select progress.Create(player, Type, type.Id.Value, NextReset),
        ];
        state.Quests.AddRange(drawn);
        if (isStarted) drawn.ForEach(quest => progress.Start(player, quest));
        return drawn;
    }

    bool IsStartedToday(Quest quest) => quest.EndTime > clock.Now && quest.State != QuestStateType.InProgressNew;
}
