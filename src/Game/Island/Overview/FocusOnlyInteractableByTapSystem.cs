using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Game.Island.Locks;
using Kestrel.Tidewood.Game.Island.NameSigns;
using Kestrel.Tidewood.Game.Island.Taps;
using Kestrel.Tidewood.Game.World.Camera;
using Kestrel.Tidewood.Game.World.Modes;
using Kestrel.Tidewood.Game.World.SeamlessZoom;

namespace Kestrel.Tidewood.Game.Island.Overview;

/// <summary>A tap on the map flies down to where the tapped thing really stands.</summary>
sealed class FocusOnlyInteractableByTapSystem : GameSystem
{
    /// <summary>A lock has a flight of its own.</summary>
    Query Tapped => World.With<InteractableInput>().With<WorldPosition>().Without<IslandLocked>();

    protected override void OnCreated()
    {
        Require<TidewoodFlagSeamlessZoomTag>();
        Require(Tapped);
    }

    protected override void Update(float delta)
    {
        var tapped = Tapped.First!.Value;
        var position = tapped.TryGet<SeamlessZoomInput>(out var input)
            ? input.OriginalPosition
            : tapped.Get<WorldPosition>().Value;
        var map = Get<MapLand>();
        var target = tapped.TryGet<IslandNameSignTag>(out var name)
            ? map.MiddleOf(name.Ground)
            : map.NamedAt(tapped.Get<InteractableInput>().Point) ?? position + FocusSettings.OffsetOf(tapped);
        var camera = Get<IGameCamera>();
        camera.Focus(target, ZoomMode.ZoomInOnly, camera.PreferredZoomLevel);
    }
}
