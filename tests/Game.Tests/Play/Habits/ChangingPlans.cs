/*
 * Ends two waits of running production through the interface. TryAct sorts the busy buildings by
 * end time and hands the first and the last to TryEnd, which selects the building, presses the
 * given button and answers the question that follows. Success is read from the building's state,
 * not from the presses.
 */
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Timers;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Production;
using Kestrel.Tidewood.Game.Island.Selection;
using Kestrel.Tidewood.Game.Island.Ui.Work;
using Kestrel.Tidewood.Game.Ui.Dialogs;

namespace Kestrel.Tidewood.Game.Tests.Play.Habits;

/// <summary>Can't wait for what is nearly made, and stops what takes longest.</summary>
sealed class ChangingPlans() : Occasional(first: 6, visitsBetween: 10)
{
    /// <summary>More than an hour costs.</summary>
    const int Gems = 50;

    protected override bool TryAct(Islander player)
    {
        // Ordered by end time, so index 0 is the next to finish and ^1 the last. With ends at 10,
        // 20 and 30, the first is skipped and the third cancelled.
        var busy = player.Buildings.Where(building => building.IsIn(BuildingState.RunningProduction)
                && building.Get<ProductionData>().Recipe.CanSkipProduction)
            .OrderBy(building => building.Get<TimerData>().EndTimestamp).ToList();
        // Two are needed so that skip and cancel never get the same building.
        if (busy.Count < 2 || player.Has(player.Design.Constants.HardCurrency) < Gems) return false;
        player.TryByHand("skip", () => TryEnd<ProductionSkipButton, SkipTimerConfirmationDialog>(player, busy[0]));
        player.TryByHand("cancel", () => TryEnd<ProductionCancelButton, ConfirmDialog>(player, busy[^1]));
        return true;
    }

    /// <summary>
    /// The last button of the question is taken as the one that agrees. The building must have left
    /// RunningProduction afterwards.
    /// </summary>
    static bool TryEnd<TButton, TQuestion>(Islander player, Entity building)
        where TButton : Button where TQuestion : View
    {
        player.Get<IBuildingSelection>().Select(building);
        player.Hand.RunFor(1);
        player.Press(player.See<TButton>());
        player.Press(player.See<TQuestion>()?.All<Button>().LastOrDefault());
        player.Hand.RunFor(1);
        player.LookUp();
        return !building.IsIn(BuildingState.RunningProduction);
    }
}
