using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Elements;
using Kestrel.Tidewood.Game.Ui.Hud;

namespace Kestrel.Tidewood.Game.Tests.Play.Habits;

/// <summary>
/// Presses every button around the island once a visit, leafs through the tabs of what opens, and takes what
/// is there to be taken: letters, daily quests, achievements, the season's and the events' rewards.
/// </summary>
sealed class LookingAround : IHabit
{
    static readonly string[] Takes =
    [
        "inbox.claim", "dailyQuest.completed", "achievement.claim", "season.collect", "ladder.collect",
        "cruise.collect",
        "growthFund.collect", "container.open", "questBook.collect",
    ];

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
                if (player.Get<IUiStackingService>().Front is { } view) Look(player, view);
                player.LookUp();
            }
            left.TryDequeue(out _);
            if (isThere) return true;
        }
        return false;
    }

    static void Look(Islander player, View view)
    {
        Take(player, view);
        foreach (var tab in view.All<Tab>().Skip(1).ToList())
        {
            if (view.Ended.IsCompleted) return;
            if (tab.Exists && player.Press(tab)) Take(player, view);
        }
    }

    static void Take(Islander player, View view)
    {
        player.Hand.RunFor(.4);
        for (var taken = 0; taken < 20 && TakeSomething(player, view); taken++) ;
    }

    static bool TakeSomething(Islander player, View view)
    {
        foreach (var text in Takes)
            if (view.FindControl(text) is { IsAvailable: true, IsBusy: false } control
                && player.Hand.IsReachable(control))
            {
                player.Press(control);
                player.Hand.RunFor(.5);
                player.LookUp(until: view);
                return !view.Ended.IsCompleted;
            }
        return false;
    }
}
