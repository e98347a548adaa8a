using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Hud;

namespace Kestrel.Tidewood.Game.Tests.Play.Habits;

/// <summary>Presses every button around the island once a visit, and looks at what opens.</summary>
sealed class LookingAround(Curiosity curiosity) : IHabit
{
    readonly Queue<Pressable> left = [];
    int visit;

    public bool Act(Islander player)
    {
        if (visit != player.Visits)
        {
            visit = player.Visits;
            left.Clear();
            foreach (var panel in player.Get<IHud>().Panels)
                foreach (var control in panel.All<Pressable>().OrderBy(control => control.Name != "fold"))
                    left.Enqueue(control);
        }
        while (left.TryPeek(out var button))
        {
            var isThere = button.Exists && button.IsEnabled && player.Hand.IsReachable(button);
            if (isThere)
            {
                player.Press(button);
                player.Hand.RunFor(.6);
                curiosity.LookAtAll(player);
                player.LookUp();
            }
            left.TryDequeue(out _);
            if (isThere) return true;
        }
        return false;
    }
}
