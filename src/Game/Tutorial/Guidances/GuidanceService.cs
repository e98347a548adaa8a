using System.Numerics;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Island.Selection;

namespace Kestrel.Tidewood.Game.Tutorial.Guidances;

/// <summary>A guidance has begun or ended.</summary>
public sealed record GuidanceChangedEvent : IGameEvent;

/// <summary>Help outside the tutorial. Each task ends with its guidance; several may run at once.</summary>
public interface IGuidanceService
{
    /// <summary>Whether the player is following one.</summary>
    bool IsShowingGuidance { get; }

    /// <param name="guidance">Null shows nothing.</param>
    /// <param name="optionalSetupAction">Fills the guidance's inputs before it runs.</param>
    Task ShowGuidanceAsync(Guidance? guidance, Action<GuidanceController>? optionalSetupAction = null);

    /// <summary>Points at a place of the world until the player presses somewhere. The camera stays as it is.</summary>
    /// <param name="rotation">In degrees, clockwise; at 0 the arrow points down.</param>
    /// <param name="offset">From the place to the arrow, in tiles: to the right, up, away from the camera.</param>
    Task ShowGuidanceArrowAtPositionAsync(Vector3 position, float? rotation = null, Vector3? offset = null);
}

sealed class GuidanceService : GameService, IGuidanceService
{
    readonly List<GuidanceController> shown = [];

    public bool IsShowingGuidance => shown.Exists(guidance => !guidance.IsResting);

    public async Task ShowGuidanceAsync(Guidance? guidance, Action<GuidanceController>? optionalSetupAction = null)
    {
        if (guidance is null) return;
        LetGoOfMarketShip();
        var controller = Stage.Root.Add(new GuidanceController(guidance));
        shown.Add(controller);
        Events.SendEvent(new GuidanceChangedEvent());
        try
        {
            optionalSetupAction?.Invoke(controller);
            await controller.ExecuteAsync();
        }
        finally
        {
            controller.Destroy();
            shown.Remove(controller);
            Events.SendEvent(new GuidanceChangedEvent());
        }
    }

    public Task ShowGuidanceArrowAtPositionAsync(Vector3 position, float? rotation = null, Vector3? offset = null) =>
        ShowGuidanceAsync(GuidanceArrow.AtPosition, controller =>
        {
            controller.SetBlackboardVariable(GuidanceArrow.Place, position);
            controller.SetBlackboardVariable(GuidanceArrow.Offset, offset ?? GuidanceArrow.DefaultOffset);
            controller.SetBlackboardVariable(GuidanceArrow.Angle, rotation ?? GuidanceArrow.DefaultRotation);
        });

    /// <summary>
    /// The camera would return to it after every flight. A selected building stays: the guidance may be about it.
    /// </summary>
    void LetGoOfMarketShip()
    {
        var selection = Get<IBuildingSelection>();
        if (selection.Selected.Current is null) selection.UnselectBuildings();
    }
}
