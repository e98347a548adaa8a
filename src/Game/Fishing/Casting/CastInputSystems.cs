using System.Numerics;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Game.Fishing.Controls;
using Kestrel.Tidewood.Game.Fishing.Crew;
using Kestrel.Tidewood.Game.Fishing.Fish;
using Kestrel.Tidewood.Game.Ui.Dialogs;
using Kestrel.Tidewood.Game.World.Modes;

namespace Kestrel.Tidewood.Game.Fishing.Casting;

/// <summary>One press does it all: it casts, answers a bite, or takes the bobber back.</summary>
sealed class HandleCastFishingLineInputSystem : FishingSystem
{
    /// <summary>Shares of the longest cast.</summary>
    const float Near = .3f, Far = .7f;

    Query Underway => World.With<BobberCastingTag>().Or<BobberRetrievingTag>().Or<PlannedBobberPosition>();

    protected override void OnCreated()
    {
        Require<TidewoodFlagCastingTag>();
        Require<CastAimTag>();
    }

    protected override void Update(float delta)
    {
        if (!World.FishingInput.IsCastingLine || !Underway.IsEmpty) return;

        if (ActiveBobbers.IsEmpty) Plan(World.With<CastAimTag>().First!.Value.Place);
        else if (DoesAnyFishBite) Fishing.StartReeling();
        else
        {
            Animate(FishermanAnimationState.WaitingToCast);
            World.Create().Set<RetrievalTriggered>();
        }
    }

    void Plan(Vector3 aim)
    {
        var ship = World.FishingShip;
        if (Get<CastRules>().RefusalAt(aim) is { } refusal)
        {
            ShowText(refusal, Get<WorldCamera>().ToWindow(ship.Place).Point);
            return;
        }

        Animate(FishMath.Share(Vector3.Distance(aim, ship.Place), ship.Get<ReelingRange>().Value) switch
        {
            < Near => FishermanAnimationState.Casting_Near,
            > Far => FishermanAnimationState.Casting_Far,
            _ => FishermanAnimationState.Casting_Mid,
        });
        World.Create().Set(new PlannedBobberPosition(aim));
    }
}

/// <summary>Drops a planned cast when casting ends before the fisherman has let go.</summary>
sealed class CancelPlannedBobberPositionSystem : FishingSystem
{
    Query Planned => World.With<PlannedBobberPosition>().Or<CastTriggered>();

    protected override void OnCreated() => Require(Planned);

    protected override void Update(float delta)
    {
        if (!World.With<TidewoodFlagCastingTag>().IsEmpty) return;
        foreach (var message in Planned) message.Destroy();
    }
}

/// <summary>
/// After a lost fish the player is still pressing. For a second that casts nothing, and the text that says why stays.
/// </summary>
sealed class SetInputDelayForCastingSystem : FishingSystem
{
    const float TotalInputDelay = 1;

    static readonly InputAction[] Actions =
        [FishingInput.ToggleFishingLine, FishingInput.ToggleFishingLineByKey, UiInput.AnyPress];

    float? blockedFor;

    protected override void Update(float delta)
    {
        if (blockedFor is null && HasReelFailed())
        {
            blockedFor = 0;
            foreach (var action in Actions) Get<IInputService>().BlockAction(action, GetType());
        }
        else if ((blockedFor += delta) >= TotalInputDelay)
        {
            blockedFor = null;
            foreach (var action in Actions) Get<IInputService>().UnblockAction(action, GetType());
        }
    }

    bool HasReelFailed() => HasAnyFishFled(FishSubState.ReeledTooEarly) || HasAnyFishFled(FishSubState.ReeledTooLate)
        || HasAnyFishFled(FishSubState.FishEscaped);
}
