using System.Numerics;
using Kestrel.Tidewood.Engine.Audio;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Views;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Game.Events.Tournaments;
using Kestrel.Tidewood.Game.Fishing.Territories;
using Kestrel.Tidewood.Game.Island;

namespace Kestrel.Tidewood.Game.Events.CruiseShip.Scenery;

/// <summary>It comes out of the haze, and is greeted with fireworks. It leaves ahead, without any.</summary>
sealed class CruiseShipView : SceneObject
{
    const float Moored = 11, Greeted = 17, Gone = 10, Fade = 2;

    static readonly Vector3 Approach = new(0, 0, -36), Horizon = new(-9, 0, 30);

    readonly Effects haze = new();
    readonly SceneObject body;
    readonly TimelinePlayer director;
    readonly Timeline arrival, departure;

    public CruiseShipView()
    {
        Vector3 size = new(CruiseShipModels.Beam, 5, CruiseShipModels.Length);
        var fireworks = new ModelObject { Key = CruiseShipModels.Fireworks, Still = false, Active = false };
        body = new() { Components = [haze] };
        body.Add(new ModelObject { Key = CruiseShipModels.Ship, Still = false });
        body.Add(fireworks);
        body.Add(new BoxCollider { Layer = IslandLayers.Interactable, Size = size, Center = new(0, size.Y / 2, 0) });
        body.Add(new HullObstacle(size.X, size.Z) { Layer = SeaObstacles.ObstacleLayer });
        Add(body);
        Add(new SceneObjectEntityLink());
        director = Add(new TimelinePlayer());
        arrival = new(Greeted + .1f)
        {
            Tracks =
            [
                Track.Keys(haze, AppearanceTweens.WorldOpacity, new(0, 0), new(Fade, 1)),
                Track.Keys(body, ObjectProperties.Position, new(0, Approach), new(Moored, Vector3.Zero, Ease.OutQuad)),
                Track.On(fireworks, Moored - 3, Greeted),
                Sound(Fade, "bell"), Sound(Fade + .6f, "bell"), Sound(Moored - 3, "bonus"), Sound(Moored, "chime"),
            ],
        };
        departure = new(Gone + .1f)
        {
            Tracks =
            [
                Track.Keys(haze, AppearanceTweens.WorldOpacity, new(Gone - Fade, 1), new(Gone, 0)),
                Track.Keys(body, ObjectProperties.Position, new(0, Vector3.Zero), new(Gone, Horizon, Ease.InQuad)),
                Track.On(body, 0, Gone), Sound(.2f, "bell"),
            ],
        };
    }

    public static CruiseShipView Of(Entity ship) => (CruiseShipView)ship.Get<SpawnedView>().Link.Object;

    public void Sail(bool isArriving, bool isAnimated)
    {
        director.Timeline = isArriving ? arrival : departure;
        body.Active = true;
        director.Play();
        if (!isAnimated) director.Show(director.Timeline.Duration);
    }

    Track Sound(float time, string key) => Track.Cue(time, () => Get<IAudioService>().Play(key, WorldPosition));
}

sealed class CruiseShipLandingView : SceneObject
{
    const float Size = 2 * CruiseShipModels.LandingRadius;

    public CruiseShipLandingView()
    {
        Add(new ModelObject { Key = CruiseShipModels.Landing });
        Add(new ModelObject { Key = TournamentModels.CruiseBuilding, Position = new(0, CruiseShipModels.Planks, 0) });
        Add(BoxCollider.Around(new(new(-2.5f, 0, -2.5f), new(2.5f, 3, 2.5f)), IslandLayers.Interactable));
        Add(new HullObstacle(Size, Size + 1) { Layer = SeaObstacles.ObstacleLayer });
    }
}
