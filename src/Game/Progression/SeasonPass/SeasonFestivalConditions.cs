using Kestrel.Tidewood.Engine.Conditions;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Events;
using Kestrel.Tidewood.Game.Progression.Levels;
using Kestrel.Tidewood.Game.Quests;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Progression.SeasonPass;

/// <summary>Questions about the season, for buttons, badges and guidances.</summary>
public interface ISeasonFestivalConditions
{
    IValue<bool> HasEarnedAndCollectedAllSeasonFestivalRewardsCondition();
    IValue<bool> HasReachedLastSeasonFestivalRewardThresholdCondition();
    IValue<bool> HasUncollectedSeasonFestivalRewardCondition();
    IValue<bool> IsSeasonFestivalActiveCondition(bool shouldBeActive = true);
    IValue<bool> IsSeasonFestivalQuestOfTypeInStateCondition(QuestType questType, QuestStateType questState);
}

sealed class SeasonFestivalConditions : GameService, ISeasonFestivalConditions
{
    ISeasonPassQuestsImpl SeasonPass => Get<IQuestService>().SeasonalQuests;

    public IValue<bool> HasEarnedAndCollectedAllSeasonFestivalRewardsCondition() =>
        OfRewards(() => SeasonPass.HasEarnedAndCollectedAllRewards());

    public IValue<bool> HasReachedLastSeasonFestivalRewardThresholdCondition() =>
        OfRewards(() => SeasonPass.HasReachedLastThreshold());

    public IValue<bool> HasUncollectedSeasonFestivalRewardCondition() => OfRewards(() =>
    {
        SeasonPass.GetRewardIndicesOfInterest(out _, out _, out var isClaimable);
        return isClaimable;
    });

    public IValue<bool> IsSeasonFestivalActiveCondition(bool shouldBeActive = true) =>
        OfSeason(() => SeasonPass.TryGetRunningSeasonPassEvent(out _) == shouldBeActive);

    public IValue<bool> IsSeasonFestivalQuestOfTypeInStateCondition(QuestType questType, QuestStateType questState) =>
        new EventCondition(Events, () => SeasonPass.HasQuestsOfTypeInState(questType, questState))
            .On<SeasonQuestsUpdatedEvent>();

    EventCondition OfSeason(Func<bool> isTrue) =>
        new EventCondition(Events, isTrue).On<EventStartedEvent>().On<EventEndedEvent>().On<PlayerLevelUpEvent>();

    EventCondition OfRewards(Func<bool> isTrue) =>
        OfSeason(isTrue).On<SeasonFestivalRewardsUpdatedEvent>().On<InventoryChangedEvent>();
}
