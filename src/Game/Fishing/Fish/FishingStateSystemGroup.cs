using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Movement;
using Kestrel.Tidewood.Game.Core;

namespace Kestrel.Tidewood.Game.Fishing.Fish;

/// <summary>The state machine of the fish. Of two rules that want a fish in one frame, the earlier wins.</summary>
static class FishingStateSystemGroup
{
    public static void AddTo(GameSetup game)
    {
        game.System<InitializeFishStateSystem>();
        game.System<HandleRespawnStateSystem>();
        game.System<HandleFleeStateSystem>();
        game.System<HandleBiteStateSystem>();
        game.System<HandleNibbleStateSystem>();
        game.System<HandleLockOnStateSystem>();
        game.System<HandleMoveRandomlyStateSystem>();
        game.System<HandleFishStateComponentsSystem>();
    }
}

sealed class InitializeFishStateSystem : FishingSystem
{
    protected override void OnCreated() => Require(AllFish);

    protected override void Update(float delta)
    {
        foreach (var fish in AllFish) fish.Set(fish.Get<CurrentFishState>() with { StateChanged = false });
    }
}

/// <summary>A fish with nothing to do wanders: a new one, or one that has respawned.</summary>
sealed class HandleMoveRandomlyStateSystem : FishingSystem
{
    Query Idle => AllFish.Without<FishLockOnEntity>().Or<FleeOrigin>().Or<MoveRandomlyTag>().Or<FishRespawnTimer>();

    protected override void OnCreated() => Require(Idle);

    protected override void Update(float delta)
    {
        foreach (var fish in Idle)
            if (!fish.Get<CurrentFishState>().StateChanged)
                fish.Write<CurrentFishState>().SetNewState(FishState.MoveRandomly);
    }
}

/// <summary>Switches the components of a new state on, for the next frame.</summary>
sealed class HandleFishStateComponentsSystem : FishingSystem
{
    protected override void OnCreated() => Require(AllFish);

    protected override void Update(float delta)
    {
        foreach (var fish in AllFish)
            if (fish.Get<CurrentFishState>() is { StateChanged: true } state) Switch(fish, state.CurrentState);
    }

    void Switch(Entity fish, FishState state) =>
        World.EndSimulation.Do(() => FishStateConstants.SwitchComponents(fish, state));
}
