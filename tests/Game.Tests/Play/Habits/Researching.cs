using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Game.Data.Checks;
using Kestrel.Tidewood.Game.Progression.Research;

namespace Kestrel.Tidewood.Game.Tests.Play.Habits;

/// <summary>Reads on in the library, and rigs the boat: new waters come before better tackle when a quest
/// waits for their fish.</summary>
sealed class Researching : IHabit
{
    public bool Act(Islander player)
    {
        var next = Next(player).FirstOrDefault(next => player.CanPay(next.Level.Cost));
        return next.Level is not null && player.Do(() =>
            player.Get<IResearchService>().TryToUnlockResearchAsync(next.Research.Id))
                == RequirementStatus.RequirementsMet;
    }

    public IEnumerable<ItemTransaction> Wants(Islander player) =>
        Next(player).Take(2).SelectMany(next => next.Level.Cost);

    static IEnumerable<(ResearchType Research, ResearchLevel Level)> Next(Islander player)
    {
        var service = player.Get<IResearchService>();
        var engine = player.Design.Researches["engine"];
        var savesForEngine = service.TryGetNextResearchLevel(engine.Id, out _)
            && player.Tasks.Any(open => open.Task.Kind == QuestTaskKind.SellFishGroup);
        foreach (var research in player.Design.Researches)
            if (research.Category != ResearchCategory.BuildingStorage // The shed is enlarged in the build menu.
                && service.TryGetResearchLevel(research.Id, out _)
                && service.TryGetNextResearchLevel(research.Id, out var level)
                && (!savesForEngine || research.Category != ResearchCategory.Fishing || research == engine)
                && research.Requirements.AreMet(player.Get<IPlayerFacts>())
                && level.Cost.All(cost => cost.Item != player.Design.Constants.HardCurrency))
                yield return (research, level);
    }
}
