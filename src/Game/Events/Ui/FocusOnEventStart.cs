using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Game.World.Camera;

namespace Kestrel.Tidewood.Game.Events.Ui;

/// <summary>
/// Draws the camera to its place when any event starts or the player comes back after a while, if its own runs. It
/// waits until that takes the view from nobody.
/// </summary>
public sealed class FocusOnEventStart(EventType eventToCheck) : SceneObject
{
    /// <summary>Whoever was away for less has only looked something up in another window.</summary>
    const double SecondsOfAbsence = 300;

    double leftAt;
    bool isWaiting;

    public bool FocusOnlyUnseenEvent { get; init; } = true;

    bool IsWanted => Get<IEventService>().TryGetActiveEventByBalancingId(eventToCheck.Id, out var run)
        && eventToCheck.Requirements.AreMet(Get<IPlayerFacts>()) && !(FocusOnlyUnseenEvent && run.HasBeenSeen);

    protected override void OnEnabled()
    {
        Listen<EventStartedEvent>(_ => InBackground(FocusAsync));
        Listen<ApplicationDidExitForegroundEvent>(_ => leftAt = Stage.Loop.Now);
        Listen<ApplicationDidEnterForegroundEvent>(_ =>
        {
            if (Stage.Loop.Now - leftAt >= SecondsOfAbsence) InBackground(FocusAsync);
        });
    }

    async Task FocusAsync()
    {
        if (isWaiting || !IsWanted) return;
        isWaiting = true;
        await Get<IPlayerActivity>().UntilFreeAsync();
        isWaiting = false;
        if (IsWanted) Get<IGameCamera>().Focus(WorldPosition, ZoomMode.ZoomInAndOut);
    }
}
