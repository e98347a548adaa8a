using System.Diagnostics.CodeAnalysis;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Quests;

/// <summary>The quest as which the player's cruise mission is played.</summary>
public interface ICruiseShipQuestsImpl : IQuestUpdateReceiver
{
    /// <summary>The last one that the server has told of, in whichever state.</summary>
    bool TryGetActiveCruiseShipQuest([NotNullWhen(true)] out QuestParam? quest);

    /// <param name="shouldRemove">Gives it up, instead of taking its reward.</param>
    Task FinishQuestAsync(bool shouldRemove);
}
