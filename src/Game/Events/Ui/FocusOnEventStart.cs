using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Game.World.Camera;
using Kestrel.Tidewood.Game.World.Modes;

namespace Kestrel.Tidewood.Game.Events.Ui;

/// <summary>
/// Draws the camera to its place when any event starts or the player comes back, while its own runs. On a visit the
/// place is another player's, and at sea the camera belongs to the ship.
/// </summary>
public sealed class FocusOnEventStart(EventType eventToCheck) : SceneObject
{
    public bool FocusOnlyUnseenEvent { get; init; } = true;

    protected override void OnEnabled()
    {
        Listen<EventStartedEvent>(_ => Focus());
        Listen<ApplicationDidEnterForegroundEvent>(_ => Focus());
    }

    void Focus()
    {
        if (Get<IEventService>().TryGetActiveEventByBalancingId(eventToCheck.Id, out var run)
            && eventToCheck.Requirements.AreMet(Get<IPlayerFacts>()) && !(FocusOnlyUnseenEvent && run.HasBeenSeen)
            && !Get<ITidewoodGlobalsService>().IsAnySet(TidewoodFlag.Visiting | TidewoodFlag.AtSea))
            Get<IGameCamera>().Focus(WorldPosition, ZoomMode.ZoomInAndOut);
    }
}
