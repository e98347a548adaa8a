using System.Numerics;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.World.Camera;
using Kestrel.Tidewood.Game.World.Modes;

namespace Kestrel.Tidewood.Game.Island.Grounds;

/// <summary>Keeps the camera over the player's land, and tells which ground it looks at.</summary>
sealed class LandInView : GameService
{
    /// <summary>How far from the player's land the camera may look, in tiles.</summary>
    const float Margin = 4;

    readonly Dictionary<int, (Vector2 Min, Vector2 Max)> lands = [];

    public void Look()
    {
        var camera = Get<IGameCamera>().Position;
        var at = new Vector2(camera.X, camera.Z);
        var seen = 0;
        foreach (var (ground, (min, max)) in lands)
            if (Vector2.Clamp(at, min, max) == at) seen = ground;
        Get<ITidewoodGlobalsService>().SetIslandViewId(seen);
    }

    protected override void Initialize() =>
        Events.AddListener<BuildingGroundDataUpdatedEvent>(update => Show(update.Ground));

    void Show(BuildingGround ground)
    {
        if (!ground.IsOwned) return;
        var isFirst = lands.Count == 0;
        lands[ground.Type.Id.Value] = Around(ground);
        var min = lands.Values.Select(land => land.Min).Aggregate(Vector2.Min);
        var max = lands.Values.Select(land => land.Max).Aggregate(Vector2.Max);
        Get<IGameCamera>().SetLimits(min, max);
        if (isFirst) Get<IGameCamera>().Place(new((min.X + max.X) / 2, 0, (min.Y + max.Y) / 2));
    }

    static (Vector2 Min, Vector2 Max) Around(BuildingGround ground)
    {
        var corners = ground.Unlocked.Select(expansion => ground.MiddleOf(ground[expansion])).ToList();
        var reach = new Vector2(ground.Layout.ExpansionWidth, ground.Layout.ExpansionHeight) / 2 + new Vector2(Margin);
        return (new Vector2(corners.Min(at => at.X), corners.Min(at => at.Z)) - reach,
                new Vector2(corners.Max(at => at.X), corners.Max(at => at.Z)) + reach);
    }
}

[RunsIn(SystemGroup.Input, Place.First)]
sealed class LandInViewSystem : GameSystem
{
    protected override void Update(float delta) => Get<LandInView>().Look();
}
