using System.Numerics;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Game.World.Camera;
using Kestrel.Tidewood.Game.World.Modes;

namespace Kestrel.Tidewood.Game.Island.Overview;

/// <summary>On the map, "back" flies down to where the player came from, instead of asking to leave the game.</summary>
sealed class BackFromMapSystem : GameSystem, IBackHandler
{
    Vector3 origin;
    IDisposable? backKey;

    public void OnBack()
    {
        var camera = Get<IGameCamera>();
        camera.Focus(origin, ZoomMode.ZoomInOnly, camera.PreferredZoomLevel);
    }

    protected override void OnCreated() => Require<TidewoodFlagSeamlessZoomTag>();

    protected override void OnStarted()
    {
        var map = Get<MapLand>();
        origin = map.Origin ?? Get<IGameCamera>().Position;
        map.Origin = null;
        backKey = Get<IAppNavigationService>().AddHandler(this);
    }

    protected override void OnStopped() => backKey?.Dispose();
}
