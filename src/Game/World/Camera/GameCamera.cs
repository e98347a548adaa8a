using System.Numerics;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Views;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.World.Input;
using Kestrel.Tidewood.Game.World.Modes;

namespace Kestrel.Tidewood.Game.World.Camera;

/// <summary>Puts hand, flights and zoom together, once a frame and in this order.</summary>
sealed class GameCamera : GameService, IGameCamera
{
    const float ReferenceZoom = 46;

    readonly ViewPoint point = new();
    readonly CameraZoom zoom = new();
    CameraHand hand = null!;
    CameraTravel? travel;
    WorldCamera camera = null!;
    CameraProfile profile = CameraProfile.For(TidewoodFlag.None);
    Entity view;
    Vector2? wheelAt;
    int holds;

    public Vector3 Position => new(point.Position.X, 0, point.Position.Y);

    public float Zoom => zoom.Value;

    protected override void Initialize()
    {
        camera = Get<WorldCamera>();
        var input = Get<IInputService>();
        hand = new(input, camera, point);
        input.InputPerformed.Add(IslandInput.Scroll, Scroll);
        view = Get<Engine.Entities.World>().Create();
        Events.AddListener<TidewoodFlagsChangedEvent>(modes => profile = CameraProfile.For(modes.NewFlags));
    }

    public void Focus(Vector3 worldPosition, ZoomMode mode = ZoomMode.ZoomInAndOut, float? distance = null) =>
        Begin(new(_ => worldPosition, null, stopsWhenReached: true), mode, distance);

    public Task FocusAsync(Vector3 worldPosition, ZoomMode mode = ZoomMode.ZoomInAndOut, float? distance = null)
    {
        Focus(worldPosition, mode, distance);
        return travel!.Ended;
    }

    public void Follow(Entity target, ZoomMode mode = ZoomMode.ZoomInOnly, float? distance = null, bool stopWhenReached = false) =>
        Begin(new(entity => entity.TryGet<WorldPosition>(out var place) ? place.Value : null, target, stopWhenReached), mode, distance);

    public void StopFollowing(Entity? target = null)
    {
        if (travel?.Target is { } followed && (target ?? followed) == followed) EndTravel();
    }

    public void SetZoom(float distance, ZoomMode mode = ZoomMode.ZoomInAndOut) => zoom.Set(distance, mode, profile.Zoom);

    public void Place(Vector3 worldPosition, float? distance = null)
    {
        EndTravel();
        point.Place(new(worldPosition.X, worldPosition.Z));
        zoom.Jump(profile.Zoom.Clamp(distance ?? zoom.Value));
    }

    public void SetLimits(Vector2 min, Vector2 max) => point.SetLimits(min, max);

    public IDisposable HoldStill()
    {
        holds++;
        hand.LetGo();
        point.Velocity = Vector2.Zero;
        return new Engine.Core.Finally(() => holds--);
    }

    public void Update(float seconds)
    {
        if (profile.IsDragEnabled && holds == 0) hand.Drag(seconds);
        if (hand.IsDragging || hand.PressesKeys) EndTravel();
        if (profile.IsDragEnabled) hand.PressKeys(seconds, zoom.Value);
        if (profile.IsPanEnabled && holds > 0) hand.PanAtEdge(zoom.Value);
        Travel(seconds);
        if (!hand.IsDragging) point.Glide(seconds);
        ApplyZoom(seconds);
        Show();
    }

    void Scroll(InputEvent wheel)
    {
        if (!profile.IsZoomEnabled) return;
        zoom.Turn(wheel.Value.Y, profile.Zoom);
        wheelAt = Get<IInputService>().PointerPosition;
        EndTravel();
    }

    /// <summary>The ground under the pointer stays there while the wheel's zoom lasts.</summary>
    void ApplyZoom(float seconds)
    {
        var before = zoom.Value;
        zoom.Update(seconds, profile.Zoom);
        if (before == zoom.Value) wheelAt = null;
        if (wheelAt is not { } pixel || camera.GroundAt(pixel) is not { } ground) return;
        var beside = new Vector2(ground.X, ground.Z) - point.Position;
        point.Move(beside * (1 - zoom.Value / before));
    }

    void Travel(float seconds)
    {
        if (travel is null) return;
        if (travel.Move(point, seconds, camera.Forward)) Events.SendEvent(new CameraReachedTargetEvent(travel.Target));
        if (travel.Ended.IsCompleted) travel = null;
    }

    void Begin(CameraTravel newTravel, ZoomMode mode, float? distance)
    {
        EndTravel();
        travel = newTravel;
        wheelAt = null;
        zoom.Set(distance ?? profile.DefaultFollowZoom, mode, profile.Zoom);
    }

    void EndTravel()
    {
        var ended = travel;
        travel = null;
        ended?.End();
    }

    void Show()
    {
        camera.Target = Position;
        camera.Distance = zoom.Value;
        view.Set(new CameraView(camera.Rotation, zoom.Value, ReferenceZoom));
    }
}

/// <summary>The camera's turn: after the features have said what they want, before anything follows it.</summary>
[RunsIn(SystemGroup.Simulation, Engine.Entities.Place.Last)]
sealed class CameraSystem : GameSystem
{
    protected override void Update(float delta) => ((GameCamera)Get<IGameCamera>()).Update(delta);
}
