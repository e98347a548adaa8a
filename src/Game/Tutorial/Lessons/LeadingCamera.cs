using System.Numerics;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Game.Tutorial.Guidances;
using Kestrel.Tidewood.Game.World.Camera;
using Kestrel.Tidewood.Game.World.Modes;

namespace Kestrel.Tidewood.Game.Tutorial.Lessons;

/// <summary>
/// Flies to what is pointed at, once the player rests. It never takes the view from somebody who places or aims at
/// something, or who looks at what they have just gone to.
/// </summary>
/// <param name="isAsked">Whether the player has asked for it: then the first flight doesn't wait.</param>
sealed class LeadingCamera(GuidanceController guidance, bool isAsked)
{
    const double SecondsAfterInput = 2, SecondsAfterMove = 7;

    /// <summary>In tiles: the view comes to rest ever more slowly.</summary>
    const float Stillness = .05f;

    readonly IGameCamera camera = guidance.Get<IGameCamera>();
    readonly IInputService input = guidance.Get<IInputService>();
    bool isFirst = true;
    double restsFrom = guidance.Stage.Loop.Now + SecondsAfterInput;
    Vector2 pointer = guidance.Get<IInputService>().PointerPosition;
    Vector3 view = guidance.Get<IGameCamera>().Position;

    /// <summary>Call it again and again.</summary>
    /// <param name="thing">What is pointed at in the world, if anything is.</param>
    public void Lead(Entity thing)
    {
        WatchPlayer();
        if (!thing.Exists)
        {
            // Whatever comes up by itself, or from behind a dialog, mustn't take the player by surprise.
            restsFrom = Math.Max(restsFrom, guidance.Stage.Loop.Now + SecondsAfterInput);
            return;
        }
        var isInSight = guidance.IsUncovered(thing);
        if (!isInSight && (isAsked && isFirst || IsWelcome))
        {
            camera.Focus(thing.Get<WorldPosition>().Value, ZoomMode.ZoomInOnly);
            restsFrom = guidance.Stage.Loop.Now + SecondsAfterMove;
        }
        isFirst = false;
    }

    bool IsWelcome => guidance.Stage.Loop.Now >= restsFrom
        && !guidance.Get<ITidewoodGlobalsService>().IsAnySet(TidewoodFlag.PlacementMode | TidewoodFlag.EditMode)
        && (isAsked || !guidance.Get<IGuidanceService>().IsShowingGuidance);

    void WatchPlayer()
    {
        var now = guidance.Stage.Loop.Now;
        if (input.IsPointerPressed || input.PointerPosition != pointer)
            restsFrom = Math.Max(restsFrom, now + SecondsAfterInput);
        if (Vector3.Distance(camera.Position, view) > Stillness) restsFrom = now + SecondsAfterMove;
        (pointer, view) = (input.PointerPosition, camera.Position);
    }
}
