/*
 * Works through the buttons of the HUD, one per call. Act gathers them into a queue, at most once
 * per visit and not before the last round is finished, so a long round carries over to later
 * visits.
 */
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Hud;

namespace Kestrel.Tidewood.Game.Tests.Play.Habits;

/// <summary>
/// Presses one button around the island after the other, and looks at what opens. A round may take several visits.
/// </summary>
sealed class LookingAround(Curiosity curiosity) : IHabit
{
    readonly Queue<Pressable> left = [];
    int visit;

    public bool Act(Islander player)
    {
        if (visit != player.Visits && left.Count == 0)
        {
            visit = player.Visits;
            foreach (var panel in player.Get<IHud>().Panels)
                foreach (var control in panel.All<Pressable>().Where(control => control.Name != "fold"))
                    left.Enqueue(control);
        }
        while (left.TryPeek(out var button))
        {
            // A button may have gone or been disabled since it was gathered. One inside a fold
            // counts as there, although the hand can't reach it yet.
            var isThere = button.Exists && button.IsEnabled
                && (player.Hand.IsReachable(button) || player.Get<IHud>().FindFoldOf(button) is not null);
            if (isThere)
            {
                player.Press(button);
                player.Hand.RunFor(.6);
                curiosity.LookAtAll(player);
                player.LookUp();
            }
            // Taken out after the press, so a button whose press throws stays at the head. Missing
            // ones are dropped without ending the turn.
            left.TryDequeue(out _);
            if (isThere) return true;
        }
        return false;
    }
}
