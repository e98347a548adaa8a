using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Quests;

/// <summary><see cref="ISeasonPassQuestsImpl.NeedsNewQuestInfo"/> may have changed.</summary>
public sealed record SeasonFestivalQuestInfoNeededEvent : IGameEvent;

public interface ISeasonPassQuestsImpl : IQuestUpdateReceiver
{
    /// <summary>Whether the season's quests are out of date.</summary>
    bool NeedsNewQuestInfo { get; }
}

public interface ICruiseShipQuestsImpl : IQuestUpdateReceiver;

/// <summary>For a game without a season pass.</summary>
sealed class NoSeasonQuests : ISeasonPassQuestsImpl
{
    public bool NeedsNewQuestInfo => false;

    public bool ShouldReceiveUpdateOfThisType(QuestType type) =>
        type is >= QuestType.SeasonQuest and <= QuestType.EventSeasonQuest;

    public void UpdateQuests(IReadOnlyList<QuestParam> questParams, QuestUpdateMethod updateMethod) { }
}

/// <summary>For a game without a cruise ship.</summary>
sealed class NoCruiseShipQuests : ICruiseShipQuestsImpl
{
    public bool ShouldReceiveUpdateOfThisType(QuestType type) => type == QuestType.CruiseShipQuest;

    public void UpdateQuests(IReadOnlyList<QuestParam> questParams, QuestUpdateMethod updateMethod) { }
}
