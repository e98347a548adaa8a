using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Timers;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Taps;
using Kestrel.Tidewood.Game.World.Input;
using Kestrel.Tidewood.Game.World.Modes;

namespace Kestrel.Tidewood.Game.Island.Selection;

/// <summary>Selects what has no other answer to a tap.</summary>
[RunsIn(SystemGroup.Reaction)]
sealed class SelectInteractableByTapSystem : SelectByTapSystem
{
    const TidewoodFlag Forbidding =
        TidewoodFlag.PlacementMode | TidewoodFlag.EditMode | TidewoodFlag.SeamlessZoomMode | TidewoodFlag.Visiting;
    const TidewoodFlag Allowing = TidewoodFlag.BuildingSelectedMode;

    /// <summary>A tap on such a building unveils it or collects.</summary>
    const BuildingState Finished = BuildingState.AnyFinishedState | BuildingState.Collectable;

    protected override bool IsActive => Get<ITidewoodGlobalsService>().ActiveFlags is var flags
        && flags.IsNotSet(Forbidding) && (flags == TidewoodFlag.None || flags.IsAnySet(Allowing));

    protected override Entity? Tapped => Selectable.First is { } tapped && !tapped.IsIn(Finished) ? tapped : null;

    Query Selectable => World.With<InteractableInput>()
        .Without<OpenGround>().Or<IgnoreSelectionByTapTag>().Or<OpenViewOnTap>().Or<TimerFinishedTag>()
        .Or<InteractionForward>();
}

/// <summary>Notices when other code sets or removes the selection tag, or the selected entity is destroyed.</summary>
sealed class HandleInteractableSelectionSystem : GameSystem
{
    protected override void OnCreated() => Require<InteractableObjectSelectedTag>();

    protected override void Update(float delta) => Get<BuildingSelection>().Refresh();

    protected override void OnStopped() => Get<BuildingSelection>().Refresh();
}

/// <summary>Ends the selection of anything whose timer runs out. Later it can be selected again.</summary>
sealed class DeselectWhenTimerFinishedSystem : GameSystem
{
    protected override void OnCreated() => Require<TimerFinishedTag>();

    protected override void Update(float delta)
    {
        foreach (var entity in World.With<TimerFinishedTag>().Changed<TimerFinishedTag>())
            entity.Remove<InteractableObjectSelectedTag>();
    }
}

/// <summary>While a building is selected, the player can neither move the camera nor lift anything.</summary>
sealed class ActivateInputByBuildingSelectedFlagSystem : GameSystem
{
    static readonly InputAction[] Blocked =
    [
        IslandInput.MoveCameraByTouch, IslandInput.PinchZooming, IslandInput.BuildingLongTap,
        IslandInput.MoveCamera, IslandInput.Scroll,
    ];

    protected override void OnCreated() => Stage.Events.AddListener<TidewoodFlagsChangedEvent>(change =>
    {
        var input = Get<IInputService>();
        foreach (var action in Blocked)
        {
            if (change.NewFlags.HasFlag(TidewoodFlag.BuildingSelectedMode)) input.BlockAction(action, GetType());
            else input.UnblockAction(action, GetType());
        }
    });
}
