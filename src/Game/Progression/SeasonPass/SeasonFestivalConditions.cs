/*
 * Wraps yes-or-no questions about the running season in conditions. A question is a predicate that
 * asks the seasonal quests anew whenever it is evaluated, so no answer is stored here. The events
 * chained with On name the moments at which the answer can change. A predicate that comes to
 * depend on further state therefore needs the event of that state as well, or its value goes
 * stale.
 */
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
        When(() => SeasonPass.HasEarnedAndCollectedAllRewards()).On<SeasonFestivalRewardsUpdatedEvent>();

    public IValue<bool> HasReachedLastSeasonFestivalRewardThresholdCondition() =>
        When(() => SeasonPass.HasReachedLastThreshold()).On<InventoryChangedEvent>();

    /// <summary>
    /// The indices are dropped, as only the flag counts. It belongs to the first threshold with
    /// something unclaimed, and so changes with claims, with points in the inventory, and with a
    /// level that opens a season.
    /// </summary>
    public IValue<bool> HasUncollectedSeasonFestivalRewardCondition() => When(() =>
    {
        SeasonPass.GetRewardIndicesOfInterest(out _, out _, out var isClaimable);
        return isClaimable;
    }).On<SeasonFestivalRewardsUpdatedEvent>().On<InventoryChangedEvent>().On<PlayerLevelUpEvent>();

    public IValue<bool> IsSeasonFestivalActiveCondition(bool shouldBeActive = true) => IsActive(shouldBeActive);

    public IValue<bool> IsSeasonFestivalQuestOfTypeInStateCondition(QuestType questType, QuestStateType questState) =>
        When(() => SeasonPass.HasQuestsOfTypeInState(questType, questState)).On<SeasonQuestsUpdatedEvent>();

    /// <summary>
    /// For the HUD, whose button also comes with the level that opens a running season, wherever it was reached.
    /// </summary>
    public IValue<bool> IsSeasonOpenToPlayer() => IsActive(true).On<PlayerLevelChangedEvent>();

    /// <summary>
    /// Passing false turns the question round: the condition then holds while no season runs. The
    /// concrete type is returned so that IsSeasonOpenToPlayer can chain one more event.
    /// </summary>
    EventCondition IsActive(bool shouldBeActive) =>
        When(() => SeasonPass.TryGetRunningSeasonPassEvent(out _) == shouldBeActive)
            .On<EventStartedEvent>().On<EventEndedEvent>();

    EventCondition When(Func<bool> isTrue) => new(Events, isTrue);
}
