using System.Diagnostics.CodeAnalysis;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Quests;

public interface ICruiseShipQuestsImpl : IQuestUpdateReceiver
{
    bool TryGetActiveCruiseShipQuest([NotNullWhen(true)] out QuestParam? quest);
}

/// <summary>For a game without a cruise ship.</summary>
sealed class NoCruiseShipQuests : ICruiseShipQuestsImpl
{
    public bool TryGetActiveCruiseShipQuest([NotNullWhen(true)] out QuestParam? quest)
    {
        quest = null;
        return false;
    }

    public bool ShouldReceiveUpdateOfThisType(QuestType type) => type == QuestType.CruiseShipQuest;

    public void UpdateQuests(IReadOnlyList<QuestParam> questParams, QuestUpdateMethod updateMethod) { }
}
