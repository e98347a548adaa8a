/*
 * Unlocks one affordable research level per call. Next yields the candidates in the order of the
 * design, and Act takes the first that the player can pay. Books are read by hand in the library
 * first; fishing research, and whatever fails by hand, goes to the research service. Wants draws
 * on the same candidates, so the player saves for what Act would take.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Game.Data.Checks;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Progression.Research;
using Kestrel.Tidewood.Game.Ui.Elements;

namespace Kestrel.Tidewood.Game.Tests.Play.Habits;

/// <summary>Reads on in the library, and rigs the boat: new waters come before better tackle when a quest
/// waits for their fish.</summary>
sealed class Researching : IHabit
{
    public bool Act(Islander player)
    {
        var next = Next(player).FirstOrDefault(next => player.CanPay(next.Level.Cost));
        // The candidates are value tuples, so an empty search gives a tuple of nulls and not null
        // itself; hence the test of Level.
        if (next.Level is null) return false;
        if (next.Research.Category != ResearchCategory.Fishing
            && player.TryByHand("research", () => TryReadByHand(player, next.Research))) return true;
        return player.Do(() => player.Get<IResearchService>().TryToUnlockResearchAsync(next.Research.Id))
            == RequirementStatus.RequirementsMet;
    }

    /// <summary>
    /// The costs of the first two candidates, whether payable or not.
    /// </summary>
    public IEnumerable<ItemTransaction> Wants(Islander player) =>
        Next(player).Take(2).SelectMany(next => next.Level.Cost);

    static IEnumerable<(ResearchType Research, ResearchLevel Level)> Next(Islander player)
    {
        var service = player.Get<IResearchService>();
        var engine = player.Design.Researches["engine"];
        // While the engine has a level left and a task asks for sold fish, other fishing research
        // is held back. Research of other categories goes on as usual.
        var savesForEngine = service.TryGetNextResearchLevel(engine.Id, out _)
            && player.Tasks.Any(open => open.Task.Kind == QuestTaskKind.SellFishGroup);
        // A candidate needs a current and a next level, met requirements, and a cost without any
        // hard currency.
        foreach (var research in player.Design.Researches)
            if (research.Category != ResearchCategory.BuildingStorage // The shed is enlarged in the build menu.
                && service.TryGetResearchLevel(research.Id, out _)
                && service.TryGetNextResearchLevel(research.Id, out var level)
                && (!savesForEngine || research.Category != ResearchCategory.Fishing || research == engine)
                && research.Requirements.AreMet(player.Get<IPlayerFacts>())
                && level.Cost.All(cost => cost.Item != player.Design.Constants.HardCurrency))
                yield return (research, level);
    }

    /// <summary>Looks first at what all the books have brought.</summary>
    static bool TryReadByHand(Islander player, ResearchType research)
    {
        var service = player.Get<IResearchService>();
        service.TryGetResearchLevel(research.Id, out var before);
        player.Open(new ResearchDialog());
        var library = player.See<ResearchDialog>();
        player.Press(library?.FindControl("research.overview"));
        var hasOverview = player.See<ResearchOverviewPopUp>() is not null;
        player.CloseAll(until: library);
        player.Press(library?.FindControl($"research.category.{research.Category}"));
        player.Press(player.SeeRow<ResearchBookView>(book => book.Research?.Id == research.Id));
        player.Press(player.See<ResearchDetailPanel>()?.Find<CostButton>());
        player.Hand.RunFor(1);
        player.LookUp();
        // Counts only if the overview came up and the level differs from the one noted before the
        // presses.
        return hasOverview && service.TryGetResearchLevel(research.Id, out var now) && now != before;
    }
}
