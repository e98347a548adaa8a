using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Game.Events;
using Kestrel.Tidewood.Game.Progression.Levels;
using Kestrel.Tidewood.Game.Quests;
using Kestrel.Tidewood.Game.Ui.Displays;

namespace Kestrel.Tidewood.Game.Progression.SeasonPass.Ui;

/// <summary>Counts down to the end of whichever season is open to the player.</summary>
sealed class SeasonPassTimer : UiNode
{
    readonly TimerDisplay timer;

    public SeasonPassTimer() => timer = Add(new TimerDisplay { MaxLines = 1 });

    protected override void OnEnabled()
    {
        Listen<EventStartedEvent>(_ => Restart());
        Listen<PlayerLevelUpEvent>(_ => Restart());
        Restart();
    }

    void Restart()
    {
        if (Get<IQuestService>().SeasonalQuests.TryGetRunningSeasonPassEvent(out var run))
            timer.StartTimerTextUpdates(run.EndTime);
    }
}
