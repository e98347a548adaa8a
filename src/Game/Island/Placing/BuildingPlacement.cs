using System.Numerics;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Audio;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Buildings.Views;
using Kestrel.Tidewood.Game.Island.Grounds;
using Kestrel.Tidewood.Game.Island.Selection;
using Kestrel.Tidewood.Game.Island.Taps;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Game.World.Camera;
using Kestrel.Tidewood.Game.World.Modes;

namespace Kestrel.Tidewood.Game.Island.Placing;

sealed class BuildingPlacement : GameService, IBuildingPlacement
{
    public const string InvalidPositionLocaKey = "refusals.BuildingPositionOccupied";

    readonly Value<Entity?> held = new();
    readonly Value<bool> fits = new();
    IDisposable? mode;

    /// <summary>The server is being asked: the building can be neither moved nor put back meanwhile.</summary>
    public bool IsConfirming { get; private set; }

    public IValue<Entity?> Held => held;

    public IValue<bool> Fits => fits;

    public Entity? CreatePreviewBuilding(BuildingType building, Id<BuildingGroundType> ground, PlaceBuildingType source)
    {
        var place = Get<BuildingSpace>().NextFreePosition(ground, building);
        var preview = CreatePreviewBuilding(building, ground, source, place);
        if (preview is { } shown) Get<IGameCamera>().Follow(shown, ZoomMode.ZoomInOnly, stopWhenReached: true);
        return preview;
    }

    /// <param name="isNext">One like it was just set down.</param>
    public Entity? CreatePreviewBuilding(
        BuildingType building, Id<BuildingGroundType> ground, PlaceBuildingType source, GridTransform place,
        bool isNext = false)
    {
        if (held.Current is not null)
        {
            Log.Warning<BuildingPlacement>("Tried to create another preview building although one already exists!");
            return null;
        }
        var preview = Get<Engine.Entities.World>().Create()
            .Set(new Building(0, building, ground))
            .Set<PreviewTag>()
            .Set(new BuildingPlacementIntent(source))
            .Set(new ViewAssetReference(BuildingView.Template));
        if (isNext) preview.Set<NextOfSeriesTag>();
        Get<BuildingSpace>().Put(preview, place);
        Hold(preview, TidewoodFlag.PlacementMode);
        return preview;
    }

    public bool IsBuildingMovable(Entity building) =>
        building.Has<PlayerOwnedTag>() && building.Has<GridTransform>() && building.Get<Building>().Type.IsMovable;

    public bool StartMovementOfBuilding(Entity building)
    {
        if (held.Current is not null || !IsBuildingMovable(building)) return false;
        building.Set(new InitialGridTransform(building.Get<GridTransform>()));
        Hold(building, TidewoodFlag.EditMode);
        Events.SendEvent(new MovementStartedEvent(building));
        return true;
    }

    public void ExitPlacementMode()
    {
        if (held.Current?.Has<PreviewTag>() == true) Cancel();
    }

    public void CancelEditMode()
    {
        if (held.Current?.Has<InitialGridTransform>() == true) Cancel();
    }

    /// <summary>Leaves whichever of the two modes is on.</summary>
    public void Cancel()
    {
        if (!IsConfirming) Release();
    }

    public void Rotate()
    {
        if (held.Current?.Get<GridTransform>() is { } place) Move(place with { IsRotated = !place.IsRotated });
    }

    public void Move(GridTransform wanted)
    {
        if (held.Current is not { } building || IsConfirming) return;
        var tiles = GroundOf(building).Clamp(building.FootprintAt(wanted));
        var place = wanted with { X = tiles.X, Y = tiles.Y };
        if (place == building.Get<GridTransform>()) return;
        building.Set(place);
        Get<IAudioService>().Play("snap", building.Get<WorldPosition>().Value);
        CheckTiles();
    }

    public (GridTransform Place, Vector3 Middle)? FindRoom(Func<Vector3, bool> isCovered)
    {
        if (held.Current is not { } building) return null;
        var ground = GroundOf(building);
        var places = Get<BuildingSpace>()
            .FindRoom(ground, building.Get<Building>().Type, near: building.Get<GridTransform>());
        if (places is []) return null;
        var found = places.FirstOrDefault(IsInSight, places[0]);
        return (found, MiddleOf(found));

        Vector3 MiddleOf(GridTransform place) => ground.MiddleOf(building.FootprintAt(place));

        bool IsInSight(GridTransform place) => MiddleOf(place) is var middle && !isCovered(middle)
            && !Get<IslandPicker>().AllAt(Get<WorldCamera>().ToWindow(middle).Point).Any();
    }

    public async Task<bool> ConfirmAsync()
    {
        if (held.Current is not { } building || IsConfirming) return false;
        var place = building.Get<GridTransform>();
        var isPreview = building.Has<PreviewTag>();
        var type = building.Get<Building>().Type;
        var isDone = await SendAsync(building, place);
        if (held.Current != building) return isDone;
        if (isDone) Release();
        if (isDone && isPreview) Events.SendEvent(new BuildingSetDownEvent(type, place));
        return isDone;
    }

    public void ShowFloatingTextOnStaticBuilding(Vector2 windowPoint) =>
        Get<IFloatingTextService>().ShowText(windowPoint, LocalizerParams.CreateText("refusals.BuildingNotMovable"));

    /// <summary>Says why the building can't stand on these tiles.</summary>
    public void ExplainRefusal(Entity building, Footprint tiles, Vector2 windowPoint)
    {
        Get<IAudioService>().Play("blocked");
        var reason = GroundOf(building).HasUnlocked(tiles) ? InvalidPositionLocaKey : "build.notYours";
        Get<IFloatingTextService>().ShowText(windowPoint, LocalizerParams.CreateText(reason));
    }

    public BuildingGround GroundOf(Entity building) =>
        Get<IBuildingGroundService>()[building.Get<Building>().Ground].Current;

    /// <summary>The tile of the building's ground that lies under a point of the window.</summary>
    public (int X, int Y)? TileAt(Entity building, Vector2 windowPoint)
    {
        if (Get<WorldCamera>().GroundAt(windowPoint) is not { } point) return null;
        return GridUtils.WorldToGridPosition(GroundOf(building).Origin, point);
    }

    protected override void Initialize()
    {
        Events.AddListener<LoginDetectedEvent>(_ => Release());
        Events.AddListener<GridUpdatedEvent>(_ => CheckTiles());
        Events.AddListener<BuildingGroundDataUpdatedEvent>(_ => CheckTiles());
        Events.AddListener<BuildingStateChangeEvent>(change =>
        {
            if (change.State == BuildingState.None && change.Building == held.Current) Release();
        });
    }

    async Task<bool> SendAsync(Entity building, GridTransform place)
    {
        if (building.TryGet<InitialGridTransform>(out var initial) && initial.Value == place) return true;
        if (!fits.Current)
        {
            var point = Get<WorldCamera>().ToWindow(building.Get<WorldPosition>().Value).Point;
            ExplainRefusal(building, building.Footprint, point);
            return false;
        }
        IsConfirming = true;
        try
        {
            var service = Get<IBuildingService>();
            if (!building.TryGet<BuildingPlacementIntent>(out var intent))
                return await service.MoveBuildingAsync(building, place);
            var type = building.Get<Building>().Type;
            var ground = GroundOf(building).Type;
            var isFromLimitedStorage = intent.Value == PlaceBuildingType.LimitedStorage;
            return intent.Value == PlaceBuildingType.Construct
                ? await service.ConstructBuildingAsync(type, ground, place)
                : await service.PlaceBuildingAsync(type, ground, place, isFromLimitedStorage);
        }
        finally
        {
            IsConfirming = false;
        }
    }

    void Hold(Entity building, TidewoodFlag newMode)
    {
        Get<IBuildingSelection>().UnselectBuildings();
        building.Set<MoveSelectionTag>();
        mode = Get<ITidewoodGlobalsService>().Enter(newMode);
        held.Current = building;
        CheckTiles();
        Get<IAudioService>().Play("lift", building.Get<WorldPosition>().Value);
    }

    /// <summary>A preview is destroyed; a real building goes to where the server last saw it.</summary>
    void Release()
    {
        if (held.Current is not { } building) return;
        held.Current = null;
        fits.Current = false;
        mode?.Dispose();
        if (!building.TryGet<InitialGridTransform>(out var home))
        {
            building.Destroy();
            return;
        }
        building.Remove<MoveSelectionTag>().Remove<InitialGridTransform>().Remove<PinnedGridObjectOriginPositions>();
        Get<BuildingSpace>().Put(building, home.Value);
        Events.SendEvent(new MovementEndedEvent(building));
    }

    /// <summary>A written place counts as changed, and the tiles under it show anew.</summary>
    void CheckTiles()
    {
        if (held.Current is not { } building) return;
        fits.Current = Get<BuildingSpace>().IsFree(GroundOf(building), building.Footprint);
        building.Write<GridTransform>();
    }
}
