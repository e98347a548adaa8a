using System.Numerics;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Audio;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Views;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Motion.States;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Game.Fishing.Territories;
using Kestrel.Tidewood.Game.Island;

namespace Kestrel.Tidewood.Game.Quests.OrderBoards.Scenery;

/// <summary>A vehicle's round: it waits, leaves, is away, and comes back.</summary>
static class VehicleRound
{
    /// <summary>Seconds after which a leaving vehicle is well on its way.</summary>
    const float SeenOff = 4.5f;

    const float Rest = .1f;

    /// <param name="gone">The time at which it is out of sight.</param>
    /// <param name="back">The time at which it stands in its place again.</param>
    public static AnimationStateBridge AddTo(SceneObject view, float gone, float back, params Track[] tracks)
    {
        var round = new Timeline(back + 2 * Rest)
        {
            Ranges =
            [
                new(nameof(AnimationTimelineState.Idle), 0, Rest, RangeEnd.Freeze),
                new(nameof(AnimationTimelineState.Producing), gone, gone + Rest, RangeEnd.Freeze),
                new(nameof(AnimationTimelineState.ReadyToCollect), back, back + Rest, RangeEnd.Freeze),
            ],
            Tracks = tracks,
        };
        return view.Add(
            new AnimationStateBridge(view.Add(new TimelinePlayer { Timeline = round, Wrap = WrapMode.Loop })));
    }

    /// <summary>It stands in its place, or has only just left that.</summary>
    public static bool IsInSight(Entity vehicle) =>
        vehicle.Exists && vehicle.TryGet<AnimationStateBridge>(out var bridge) && bridge.Director.Time < SeenOff;

    /// <summary>Its view is somewhere between leaving and standing in its place again.</summary>
    public static bool IsUnderWay(Entity vehicle) =>
        vehicle.Exists && vehicle.TryGet<AnimationStateBridge>(out var bridge) && bridge.Director.Time > Rest
        && bridge.Director.Time < bridge.Director.Timeline?.Range(nameof(AnimationTimelineState.ReadyToCollect))?.Start;
}

/// <summary>A ship or a plane on the island. It can be tapped wherever it is.</summary>
abstract class VehicleView : SceneObject
{
    protected const float Gone = 8, Returns = 8.2f, Back = 16;

    protected VehicleView(string model, Vector3 size)
    {
        Body = Add(new SceneObject
        {
            Children = [new ModelObject { Key = model, Still = false }],
        });
        Body.Add(new BoxCollider { Layer = IslandLayers.Interactable, Size = size, Center = new(0, size.Y / 2, 0) });
        Add(new SceneObjectEntityLink());
    }

    protected SceneObject Body { get; }

    /// <summary>It shrinks into the distance, and grows out of it.</summary>
    protected Track[] Vanishing =>
    [
        Track.Keys(Body, ObjectProperties.Scale, new(0, Vector3.One), new(Gone - 1.5f, Vector3.One),
            new(Gone, new(.001f)), new(Returns, new(.001f)), new(Returns + 1.5f, Vector3.One)),
    ];

    protected static Quaternion Heading(float degrees, float climb = 0) =>
        Quaternion.CreateFromYawPitchRoll(float.DegreesToRadians(degrees), -float.DegreesToRadians(climb), 0);

    protected Track Sound(float time, string key) =>
        Track.Cue(time, () => Get<IAudioService>().Play(key, WorldPosition));
}

/// <summary>Each filled crate stands on its deck, and sails with it.</summary>
sealed class ShipView : VehicleView
{
    const float Beam = 3, Length = 8.6f;

    readonly ModelObject[] cargo;

    public ShipView() : base(VehicleModels.Ship, new(Beam, 3, Length))
    {
        Body.Add(new HullObstacle(Beam, Length) { Layer = SeaObstacles.ObstacleLayer });
        cargo = [.. Enumerable.Range(0, VehicleModels.CargoPlaces).Select(i => Body.Add(new ModelObject
        {
            Key = VehicleModels.Cargo, Still = false, Active = false, Scale = new(1.1f),
            Position = VehicleModels.CargoPlace(i),
        }))];
        // Both ways keep clear of the islands, also on the map.
        Vector3 far = new(-5, 0, 26), horizon = new(0, 0, -26);
        VehicleRound.AddTo(this, Gone, Back,
        [
            .. Vanishing,
            Track.Keys(Body, ObjectProperties.Position, new(0, Vector3.Zero), new(.6f, Vector3.Zero),
                new(Gone, far, Ease.InQuad), new(Returns, horizon), new(Back, Vector3.Zero, Ease.OutQuad)),
            Track.Keys(Body, ObjectProperties.Rotation, new(0, Heading(0)), new(.6f, Heading(0)), new(4, Heading(-11)),
                new(Gone, Heading(-11)), new(Returns, Heading(0))),
            Sound(.2f, "bell"), Sound(Back - 1, "bell"),
        ]);
    }

    protected override void OnEnabled()
    {
        Listen<OrderBoardUpdatedEvent>(_ => ShowCargo(isAnimated: true));
        ShowCargo(isAnimated: false);
    }

    /// <summary>While it is away the board already tells of the next ship, so the cargo stays as it left.</summary>
    void ShowCargo(bool isAnimated)
    {
        if (!VisitOrderBoardService.OrOwn(Stage).TryGetOrderBoardParam(OrderboardSlotType.Ship.Value, out var board)
            || !board.IsActiveAtTime(Get<ITimeService>().CurrentUtcTimestampInt)) return;
        var filled = board.Positions().Select(position => position.IsAlreadyFulfilled()).ToList();
        foreach (var (i, crate) in cargo.Index())
        {
            var isNew = !crate.Active && filled.ElementAtOrDefault(i);
            crate.Active = filled.ElementAtOrDefault(i);
            if (isNew && isAnimated) Tween.Scale(crate, 1.1f, .4f, Ease.OutBack, from: .1f);
        }
    }
}

/// <summary>It takes off over the sea, lands from there, and turns round in its place.</summary>
sealed class PlaneView : VehicleView
{
    public PlaneView(string model) : base(model, new(2.8f, 1.6f, 2.8f))
    {
        Vector3 liftOff = new(0, 0, 6), sky = new(0, 11, 42);
        VehicleRound.AddTo(this, Gone, Back,
        [
            .. Vanishing,
            Track.Keys(Body, ObjectProperties.Position, new(0, Vector3.Zero), new(.8f, Vector3.Zero),
                new(3, liftOff, Ease.InQuad), new(Gone, sky, Ease.Linear), new(Returns, sky),
                new(12.8f, liftOff, Ease.Linear), new(14.8f, Vector3.Zero, Ease.OutQuad)),
            Track.Keys(Body, ObjectProperties.Rotation, new(0, Heading(0)), new(2.5f, Heading(0)),
                new(3.3f, Heading(0, climb: 17)), new(Gone, Heading(0, climb: 17)), new(Returns, Heading(179, -10)),
                new(12, Heading(179, -10)), new(13, Heading(179)), new(14.8f, Heading(179)), new(Back, Heading(0))),
            Sound(2.4f, "swish"), Sound(12.8f, "thud"),
        ]);
    }
}
