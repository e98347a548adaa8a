using System.Numerics;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Movement;
using Kestrel.Tidewood.Engine.Entities.Timers;
using Kestrel.Tidewood.Engine.Entities.Views;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Fishing.Crew;
using Kestrel.Tidewood.Game.Fishing.Fish;
using Kestrel.Tidewood.Game.Fishing.Reeling;
using Kestrel.Tidewood.Game.World.Modes;

namespace Kestrel.Tidewood.Game.Fishing.Casting;

/// <summary>Throws the bobber when the fisherman lets go, and brings it back however the cast ends.</summary>
sealed class CastFishingLineSystem : FishingSystem
{
    const float FlightSeconds = .5f, FlightHeight = 5, BobberDamping = 2;

    protected override void OnCreated()
    {
        Require<FishingShipTag>();
        Require(World.With<FishingBobberTag>().Or<CastTriggered>());
    }

    protected override void Update(float delta)
    {
        if (Bobbers.First is not { } bobber) Cast();
        else if (!bobber.Has<BobberRetrievingTag>() && IsOver()) Retract(bobber);

        foreach (var message in World.With<CastTriggered>().Or<RetrievalTriggered>()) message.Destroy();
    }

    bool IsOver() => World.CastingOrReeling.IsEmpty
        || Get<IUiStackingService>().IsCategoryInUse(UiStackingCategory.Dialog)
        || HasAnyFishFled(FishSubState.ReeledTooLate)
        || HasAnyFishFled(FishSubState.FishEscaped)
        || (IsReeling && !DoesAnyFishBite)
        || !World.With<FishCaughtTag>().Or<RetrievalTriggered>().IsEmpty;

    void Cast()
    {
        if (World.With<PlannedBobberPosition>().First is not { } plan) return;

        var bobber = World.Create().Set<FishingBobberTag>().Set<BobberCastingTag>()
            .Set(new ViewAssetReference(FishingViews.FishingBobberReference)).Set<WorldRotation>()
            .Set(new VelocityDamping(BobberDamping)).Set<FishPullAngle>();
        Fly(bobber, World.FishingShip.Place, plan.Get<PlannedBobberPosition>().Value);
        plan.Destroy();
    }

    void Retract(Entity bobber)
    {
        bobber.Remove<TimerFinishedTag>().Remove<BobberCastingTag>().Set<BobberRetrievingTag>();
        Fly(bobber, bobber.Place, World.FishingShip.Place);

        if (!World.CastingOrReeling.IsEmpty) Animate(FishermanAnimationState.WaitingToCast);
        if (Get<ITidewoodGlobalsService>().IsAnySet(TidewoodFlag.Reeling)) Fishing.StopReeling();
        if (HasAnyFishFled(FishSubState.FishEscaped)) ShowText(FishingTexts.FishFledLocaKey, WindowCenter);
    }

    void Fly(Entity bobber, Vector3 from, Vector3 to) => bobber
        .Set(new WorldPosition(from)).Set<Velocity>()
        .Set(new CurveMovementData(from, ((from + to) / 2) with { Y = from.Y + FlightHeight }, to))
        .Set(new TimerData(FlightSeconds, Now + FlightSeconds))
        .Set(new TimerRemainingTime(FlightSeconds));
}

/// <summary>The bobber is active between its two flights, and gone after the second.</summary>
sealed class HandleBobberActivationSystem : FishingSystem
{
    protected override void OnCreated() => Require(Bobbers);

    protected override void Update(float delta)
    {
        foreach (var bobber in Bobbers)
        {
            if (!bobber.Has<TimerFinishedTag>()) bobber.Remove<BobberActiveTag>();
            else if (bobber.Has<BobberRetrievingTag>()) World.BeginSimulation.Destroy(bobber);
            else if (bobber.Has<BobberCastingTag>()) bobber.Remove<BobberCastingTag>().Set<BobberActiveTag>();
        }
    }
}
