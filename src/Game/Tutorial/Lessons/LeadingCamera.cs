using System.Numerics;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Game.Tutorial.Guidances;
using Kestrel.Tidewood.Game.World.Camera;
using Kestrel.Tidewood.Game.World.Modes;

namespace Kestrel.Tidewood.Game.Tutorial.Lessons;

/// <summary>
/// Flies to what is pointed at, once when a lesson's step begins. At any other time it would take the view from under
/// the pointer of somebody who looks around, so it waits until nobody seems to be there. A badge at the window's edge
/// shows the way.
/// </summary>
sealed class LeadingCamera(GuidanceController guidance, LeadingReason reason)
{
    const double SecondsOfBeginning = 1, SecondsOfAbsence = 20, SecondsWhenAsked = 5;

    /// <summary>In tiles: the view comes to rest ever more slowly.</summary>
    const float Stillness = .05f;

    readonly IGameCamera camera = guidance.Get<IGameCamera>();
    readonly IInputService input = guidance.Get<IInputService>();
    readonly double begin = guidance.Stage.Loop.Now;
    readonly bool isAsked = reason == LeadingReason.Question;
    bool isFirst = reason != LeadingReason.News;
    Entity seen;
    double viewMovedAt = guidance.Stage.Loop.Now;
    double mayMoveSince = guidance.Stage.Loop.Now;
    Vector3 view = guidance.Get<IGameCamera>().Position;

    /// <summary>For how long the player has neither pressed nor moved anything.</summary>
    public double SecondsOfRest => Math.Min(input.SecondsOfRest, guidance.Stage.Loop.Now - viewMovedAt);

    /// <summary>Call it again and again, before <see cref="Lead"/>.</summary>
    public void WatchPlayer()
    {
        var isViewMoving = Vector3.Distance(camera.Position, view) > Stillness;
        if (isViewMoving) viewMovedAt = guidance.Stage.Loop.Now;
        // Who drags the island about as a step begins has plans of their own.
        if (isViewMoving || guidance.Stage.Loop.Now - begin > SecondsOfBeginning) isFirst &= isAsked;
        view = camera.Position;
    }

    /// <param name="thing">What is pointed at in the world, if anything is.</param>
    public void Lead(Entity thing)
    {
        if (!thing.Exists)
        {
            // Whatever comes up by itself, or from behind a dialog, mustn't take the player by surprise.
            mayMoveSince = guidance.Stage.Loop.Now;
            return;
        }
        if (guidance.IsUncovered(thing)) seen = thing;
        // Whoever has seen it and left it has plans of their own. Only lessons insist.
        else if (IsWelcome && (reason == LeadingReason.Lesson || thing != seen))
        {
            camera.Focus(thing.Get<WorldPosition>().Value, ZoomMode.ZoomInOnly);
            mayMoveSince = guidance.Stage.Loop.Now;
        }
        isFirst = false;
    }

    bool IsAtSea => guidance.Get<ITidewoodGlobalsService>().IsAnySet(TidewoodFlag.AtSea);

    double SecondsOfPeace => Math.Min(SecondsOfRest, guidance.Stage.Loop.Now - mayMoveSince);

    /// <summary>At sea only once: the view flies back to the ship by itself, and would do so again and again.</summary>
    bool IsWelcome => (isFirst || (SecondsOfPeace >= (isAsked ? SecondsWhenAsked : SecondsOfAbsence) && !IsAtSea))
        && !guidance.Get<ITidewoodGlobalsService>().IsAnySet(TidewoodFlag.PlacementMode | TidewoodFlag.EditMode)
        && (isAsked || !guidance.Get<IGuidanceService>().IsShowingGuidance);
}
