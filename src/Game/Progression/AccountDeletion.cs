using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Ui.Dialogs;

namespace Kestrel.Tidewood.Game.Progression;

/// <summary>Says goodbye when the time has come that the player chose for the end of the account.</summary>
sealed class AccountDeletion : GameService
{
    readonly DefaultTimer timer;

    public AccountDeletion() => timer = new(() => Guard.InBackground(LeaveAsync), 0, "account deletion");

    protected override void Initialize() => Get<IPlayerService>().GdprDeletionTime.Watch(Schedule);

    /// <summary>Once the time has come, there is no way back: a state without it is that of the next player.</summary>
    void Schedule(int time)
    {
        if (time > 0)
        {
            timer.EndTimestamp = time;
            Get<ITimerService>().UpdateScheduledTimer(timer);
        }
        else if (timer.EndTimestamp > Get<ITimeService>().CurrentUtcTimestampInt)
            Get<ITimerService>().CancelTimer(timer);
    }

    async Task LeaveAsync()
    {
        try
        {
            await Get<IUiStackingService>().AskAsync(new SingleButtonDialog("account.farewell"));
        }
        finally
        {
            Get<ISafeQuitService>().QuitGame();
        }
    }
}
