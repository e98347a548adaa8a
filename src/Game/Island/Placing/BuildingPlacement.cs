using System.Numerics;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Audio;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Views;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Buildings.Views;
using Kestrel.Tidewood.Game.Island.Grounds;
using Kestrel.Tidewood.Game.Island.Selection;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Game.World.Camera;
using Kestrel.Tidewood.Game.World.Modes;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Island.Placing;

sealed class BuildingPlacement : GameService, IBuildingPlacement
{
    readonly Value<Entity?> held = new();
    readonly Value<bool> fits = new();

    /// <summary>Asks the server to agree with the place.</summary>
    Func<Entity, Task<bool>> settleAsync = _ => Task.FromResult(false);

    IDisposable? mode;
    bool isSettling;

    public IValue<Entity?> Held => held;

    public IValue<bool> Fits => fits;

    public IReadOnlyList<ItemAmount> Costs { get; private set; } = [];

    public bool BeginConstruction(BuildingType building, GridTransform? near) =>
        Begin(building, near, building.ConstructionStates.Costs, preview => Get<IBuildingService>()
            .ConstructBuildingAsync(building, GroundOf(preview).Type, preview.Get<GridTransform>()));

    public bool BeginPlacing(BuildingType building, bool takeFromLimitedStorage, GridTransform? near) =>
        Begin(building, near, [], preview => Get<IBuildingService>().PlaceBuildingAsync(
            building, GroundOf(preview).Type, preview.Get<GridTransform>(), takeFromLimitedStorage));

    public bool BeginMove(Entity building)
    {
        if (held.Current is not null || !building.Has<GridTransform>()) return false;
        if (!building.Get<Building>().Type.IsMovable)
        {
            Say("refusals.BuildingNotMovable");
            return false;
        }
        Costs = [];
        Hold(building, TidewoodFlag.EditMode, moved =>
            moved.Get<GridTransform>() == HomeOf(moved) ? Task.FromResult(true)
            : Get<IBuildingService>().MoveBuildingAsync(moved, moved.Get<GridTransform>()));
        return true;
    }

    public void Rotate()
    {
        if (held.Current is not { } building) return;
        var place = building.Get<GridTransform>();
        Move(place with { IsRotated = !place.IsRotated });
    }

    /// <summary>Brings its middle as near to a point of the world as the tiles allow.</summary>
    public void MoveTo(Vector3 point)
    {
        if (held.Current is not { } building) return;
        var (corner, tiles) = (point - GroundOf(building).Origin, building.Footprint);
        Move(building.Get<GridTransform>() with
        {
            X = (int)MathF.Round(corner.X - tiles.Width / 2f), Y = (int)MathF.Round(corner.Z - tiles.Height / 2f),
        });
    }

    public async Task<bool> ConfirmAsync()
    {
        if (held.Current is not { } building || isSettling) return false;
        Check();
        if (!fits.Current)
        {
            Say("refusals.BuildingPositionOccupied");
            return false;
        }
        isSettling = true;
        try
        {
            if (!await settleAsync(building)) return false;
        }
        finally
        {
            isSettling = false;
        }
        var set = new BuildingSetDownEvent(building.Get<Building>().Type, building.Get<GridTransform>());
        var isNew = !building.Has<BuildingParam>();
        Release();
        if (isNew) Events.SendEvent(set);
        return true;
    }

    public void Cancel()
    {
        if (held.Current is not { } building || isSettling) return;
        if (building.Has<BuildingParam>()) building.Set(HomeOf(building));
        Release();
    }

    protected override void Initialize() => Events.AddListener<BuildingStateChangeEvent>(change =>
    {
        if (change.State == BuildingState.None && change.Building == held.Current) Release();
    });

    /// <summary>Stays on the ground, wherever the hand goes.</summary>
    void Move(GridTransform wanted)
    {
        if (held.Current is not { } building || isSettling) return;
        var tiles = GroundOf(building).Clamp(building.FootprintAt(wanted));
        var place = wanted with { X = tiles.X, Y = tiles.Y };
        if (place == building.Get<GridTransform>()) return;
        building.Set(place);
        Get<IAudioService>().Play("snap", building.Get<WorldPosition>().Value);
        Check();
    }

    bool Begin(
        BuildingType type, GridTransform? near, IReadOnlyList<ItemAmount> costs, Func<Entity, Task<bool>> settle)
    {
        Cancel();
        if (GroundFor(type) is not { } ground || Get<BuildingSpace>().FindRoom(ground, type, near) is not { } room)
        {
            Say("refusals.NotEnoughBuildingGroundSpace");
            return false;
        }
        var place = ground.MiddleOf(Footprint.Of(type, room.X, room.Y, room.IsRotated));
        var preview = Get<Engine.Entities.World>().Create().Set(new Building(0, type, ground.Type.Id)).Set(room)
            .Set(new WorldPosition(place)).Set(new WorldRotation()).Set(new ViewAssetReference(BuildingView.Template));
        Costs = costs;
        Hold(preview, TidewoodFlag.PlacementMode, settle);
        if (near is null) Get<IGameCamera>().Focus(place, ZoomMode.ZoomInOnly);
        return true;
    }

    /// <summary>The one that the player looks at, if it is made for such buildings.</summary>
    BuildingGround? GroundFor(BuildingType type)
    {
        var seen = Get<ITidewoodGlobalsService>().ActiveIslandViewId;
        return Get<IBuildingGroundService>().Owned
            .Where(ground => type.IslandTypeId is not { } wanted || wanted == ground.Type.Id)
            .MaxBy(ground => ground.Type.Id.Value == seen);
    }

    void Hold(Entity building, TidewoodFlag newMode, Func<Entity, Task<bool>> settle)
    {
        Get<IBuildingSelection>().Deselect();
        building.Set<MoveSelectionTag>();
        (settleAsync, mode) = (settle, Get<ITidewoodGlobalsService>().Enter(newMode));
        held.Current = building;
        Check();
        Get<IAudioService>().Play("lift", building.Get<WorldPosition>().Value);
    }

    /// <summary>What was only a preview is gone: the real building has come with the server's answer.</summary>
    void Release()
    {
        var building = held.Current!.Value;
        held.Current = null;
        mode?.Dispose();
        if (building.Has<BuildingParam>())
            Get<BuildingSpace>().Put(building.Remove<MoveSelectionTag>(), building.Get<GridTransform>());
        else building.Destroy();
    }

    void Check() => fits.Current =
        held.Current is { } building && Get<BuildingSpace>().IsFree(GroundOf(building), building.Footprint);

    void Say(string key) =>
        Get<IFloatingTextService>().ShowText(Get<IInputService>().PointerPosition, LocalizerParams.CreateText(key));

    BuildingGround GroundOf(Entity building) => Get<IBuildingGroundService>()[building.Get<Building>().Ground].Current;

    static GridTransform HomeOf(Entity building) => building.Get<BuildingParam>().Grid.ToTransform();
}
