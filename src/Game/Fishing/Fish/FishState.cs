using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Movement;

namespace Kestrel.Tidewood.Game.Fishing.Fish;

/// <summary>No rule leads a fish back to a lower state, except after it has respawned.</summary>
public enum FishState { None = 0, MoveRandomly = 10, LockOn = 20, Nibble = 30, Bite = 40, Flee = 50, Respawn = 60 }

/// <summary>Why a fish flees.</summary>
public enum FishSubState
{
    None, StartledByOtherFish, StartledByBobber, ReeledTooEarly, ReeledTooLate, ReelingCanceled, FishEscaped,
}

/// <param name="StateChanged">True for the rest of the frame in which the state was set.</param>
public record struct CurrentFishState(
    FishState CurrentState, FishState PreviousState, FishSubState SubState, bool StateChanged)
{
    public void SetNewState(FishState state, FishSubState subState = FishSubState.None) =>
        this = new(state, CurrentState, subState, StateChanged: true);

    /// <summary>A fish changes its state once a frame at most.</summary>
    public readonly bool MayEnter(FishState state) => !StateChanged && CurrentState < state;
}

/// <summary>The components that are switched on in each state. Systems choose their fish by them.</summary>
static class FishStateConstants
{
    public static void SwitchComponents(Entity fish, FishState state) => fish
        .Switch<MoveRandomlyTag>(state is FishState.MoveRandomly)
        .Switch<FishLockOnEntity>(state is FishState.LockOn or FishState.Nibble or FishState.Bite)
        .Switch<BobberPosition>(state is FishState.LockOn or FishState.Nibble or FishState.Bite)
        .Switch<NibbleTag>(state is FishState.Nibble)
        .Switch<NibbleAmount>(state is FishState.Nibble)
        .Switch<NibbleMovementData>(state is FishState.Nibble)
        .Switch<NibbleCooldown>(state is FishState.Nibble)
        .Switch<NibblePosition>(state is FishState.Nibble)
        .Switch<FleeOrigin>(state is FishState.Flee)
        .Switch<FishRespawnTimer>(state is FishState.Respawn);
}
