using System.Numerics;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Taps;
using Kestrel.Tidewood.Game.World.Input;

namespace Kestrel.Tidewood.Game.Island.Placing;

/// <summary>In edit mode, a tap or long tap on another building commits the move and goes on with that one.</summary>
sealed class EditModeBuildingTapSystem : GameSystem
{
    IDisposable? starts, performs;
    Entity? chosen;
    bool isProcessing;

    BuildingPlacement Placement => Get<BuildingPlacement>();

    protected override void OnCreated() => Require<InitialGridTransform>();

    protected override void OnStarted()
    {
        var input = Get<IInputService>();
        starts = input.InputStarted.Add(IslandInput.BuildingLongTapEditMode, OnLongTapStarted);
        performs = input.InputPerformed.Add(IslandInput.BuildingLongTapEditMode, OnLongTapPerformed);
    }

    protected override void OnStopped()
    {
        starts?.Dispose();
        performs?.Dispose();
        chosen = null;
    }

    protected override void Update(float delta)
    {
        if (isProcessing) return;
        var next = World.With<InteractableInput>().With<Building>().Without<MoveSelectionTag>().First ?? chosen;
        chosen = null;
        if (next is { } building && Placement.IsBuildingMovable(building)) SwitchInBackground(building);
    }

    void OnLongTapStarted(InputEvent press)
    {
        foreach (var building in OthersAt(press.Value).Where(hit => hit.Has<Building>()).Take(1))
            Stage.Events.SendEvent(new BuildingLongTapStartedEvent(building, press.Action));
    }

    void OnLongTapPerformed(InputEvent press)
    {
        foreach (var hit in OthersAt(press.Value))
        {
            Get<IInputService>().CancelAction(IslandInput.SelectGridObject);
            if (Placement.IsBuildingMovable(hit))
            {
                chosen = hit;
                return;
            }
            Placement.ShowFloatingTextOnStaticBuilding(press.Value);
        }
    }

    /// <summary>A press that meets the moving building is a drag of that one.</summary>
    List<Entity> OthersAt(Vector2 point)
    {
        var hits = Get<IslandPicker>().AllPressedAt(point).ToList();
        var isDragging = !World.With<PinnedGridObjectOriginPositions>().IsEmpty;
        return isDragging || hits.Exists(hit => hit.Has<MoveSelectionTag>()) ? [] : hits;
    }

    void SwitchInBackground(Entity next) => Guard.InBackground(() => SwitchMovementToOtherBuildingAsync(next));

    async Task SwitchMovementToOtherBuildingAsync(Entity next)
    {
        if (Placement.Held.Current is not { } moving || moving == next) return;
        isProcessing = true;
        try
        {
            if (!await Placement.ConfirmAsync())
            {
                // A replaced session has ended the mode for good.
                if (Placement.Held.Current != moving) return;
                Placement.CancelEditMode();
            }
            Placement.StartMovementOfBuilding(next);
        }
        finally
        {
            isProcessing = false;
        }
    }
}
