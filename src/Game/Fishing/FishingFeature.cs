/*
 * Registers fishing with the game: two services that take part in the setup, two that are only
 * looked up later, then input maps, scenes, views and the per-frame systems. AddTo runs once per
 * setup and calls the other methods in turn. AddControls also registers a system, and it does so
 * before AddTo reaches the spawn system, so the input system comes ahead of the fish, cast and
 * presentation systems. The order of the calls, inside each method and between them, is therefore
 * part of how fishing behaves.
 */
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Fishing.Casting;
using Kestrel.Tidewood.Game.Fishing.Controls;
using Kestrel.Tidewood.Game.Fishing.Crew;
using Kestrel.Tidewood.Game.Fishing.Effects;
using Kestrel.Tidewood.Game.Fishing.Fish;
using Kestrel.Tidewood.Game.Fishing.Lures;
using Kestrel.Tidewood.Game.Fishing.Reeling;
using Kestrel.Tidewood.Game.Fishing.Species;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Ui.Hud;
using Kestrel.Tidewood.Game.World.Input;
using Kestrel.Tidewood.Game.World.Modes;

namespace Kestrel.Tidewood.Game.Fishing;

/// <summary>Fishing from the ship: casting, the fish at the bobber, reeling in, and the catch.</summary>
sealed class FishingFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        // Kept in a variable because the game state step below passes the listed slots straight to
        // this instance.
        var fishing = game.Service(new FishingService());
        var catches = game.Service(new CatchFlow());
        game.Service(new CastRules());
        game.Service(new LureInventoryChecker());
        // Each run of this step replaces the whole list of fish, because SetFishingSlotData
        // doesn't merge.
        game.GameState(GameStateStep.FishingSlots, state => fishing.SetFishingSlotData(state.FishingSlot));
        // The same method runs again whenever casting starts, so a catch still open at login is
        // not offered at login alone.
        game.AfterLogin("PendingCatch", catches.OfferCatchAsync);

        AddControls(game);
        AddViews(game);

        // In this order, a system sees what those before it did in the same frame.
        game.System<SpawnFishingFeatureSystem>();
        // Fish come before the cast and the cast before the presentation, so cameras, animations
        // and floating texts work with the state that the fish and the rod reached in this frame.
        AddFish(game);
        AddCast(game);
        AddPresentation(game);
    }

    static void AddControls(GameSetup game)
    {
        // Each map needs both steps: registered on its own, it would have no BlockedByDialogs to
        // go with it.
        foreach (var map in (InputMap[])[FishingInput.Fishing, FishingInput.Casting, FishingInput.Reeling])
        {
            game.InputMap(map);
            game.Add(new BlockedByDialogs(map));
        }
        game.System<HandleCurrentFishingInputSystem>();

        game.HudOverlay(() => new FishingHud());
        game.Scene("fishing/hud-sailing", () => Controls(TidewoodFlag.Fishing));
        game.Scene("fishing/hud-casting", () => Controls(TidewoodFlag.Casting));
        game.Scene("fishing/lures", () => new FishingLureSelectionDialog());

        // Both HUD scenes build the same node at the same size and differ only in the mode passed
        // to Show.
        static UiNode Controls(TidewoodFlag mode) => new FishingControls { Width = 1200, Height = 660 }.Show(mode);
    }

    static void AddViews(GameSetup game)
    {
        game.Models(FishermanModels.AddTo);
        MarketShipView.AddTo(game);
        CastingViews.AddTo(game);
        WaterEffects.AddTo(game);
        // One view is registered per shadow key. The loop variable is new in each round, so each
        // factory keeps its own key.
        foreach (var shadow in FishShadows.Keys) game.View(shadow, () => new FishView(shadow));
        // The stage is read when the callback runs, once setup is complete, and not while views
        // are still being registered.
        game.WhenComplete(() => game.Stage.Root.Add(new ReleaseFishEffectsPlayerBehaviour()));
    }

    static void AddFish(GameSetup game)
    {
        game.System<SetMovementVelocitySystem>();
        // The group adds its own systems at this point, so they run after the movement velocity
        // and before the lock on the bobber.
        FishingStateSystemGroup.AddTo(game);
        game.System<HandleFishLockOnBobberSystem>();
        game.System<RotateFishTowardsBobberSystem>();
        game.System<FishNibbleSystem>();
        game.System<FishFleeSystem>();
        game.System<SetFleeingFishMovementSpeedSystem>();
        game.System<HandleFishRespawnSystem>();
    }

    static void AddCast(GameSetup game)
    {
        game.System<FishermanIdleAnimationSystem>();
        game.System<FishermanTidewoodFishingAnimationState>();
        game.System<FishermanWaitingToCastAnimationSystem>();
        game.System<FishermanReelingAnimationStateSystem>();

        // Reeling is handled before casting, so the aim and cast systems below see a line that was
        // reeled in or a fish that was caught in this same frame.
        game.System<AttachFishToBobberSystem>();
        game.System<OnStartReelingSystem>();
        game.System<FishCaughtSystem>();
        game.System<ReelInBobberSystem>();
        game.System<SendCatchFishableCommandSystem>();

        // The aim comes before the input that casts, and the input before the system that casts
        // the line, so a press can take effect in its own frame.
        game.System<CastAimSystem>();
        game.System<HandleCastFishingLineInputSystem>();
        game.System<CancelPlannedBobberPositionSystem>();
        game.System<CastFishingLineSystem>();
        game.System<HandleBobberActivationSystem>();
        game.System<SetInputDelayForCastingSystem>();
    }

    static void AddPresentation(GameSetup game)
    {
        game.System<HandleFishingCameraFollowTargetSystem>();
        game.System<SetFishingCameraFollowSystem>();
        game.System<SetCastingCameraFollowSystem>();

        game.System<HandleFishermanAnimationsSystem>();
        game.System<RotateFishermanToBobberSystem>();
        game.System<ResetFishermanRotationSystem>();
        game.System<HandleFishingRodActivationSystem>();

        game.System<SpawnAndDespawnFishingLineRendererSystem>();
        game.System<CreateFishingLinePointsSystem>();
        game.System<SpawnAndDespawnFishingRangeLineRendererSystem>();
        game.System<HandleFishingBobberAnimatorStatesSystem>();
        game.System<HandleFishingBobberEffectsSystem>();
        game.System<HandleFishParticleEffectsSystem>();

        // These react to states that count as changed for one frame only, so they have to run
        // after the fish systems that change them.
        game.System<ShowFloatingTextIfFishBitesSystem>();
        game.System<ShowFloatingTextIfStartedReelingSystem>();
        game.System<ShowFloatingTextIfFishStartledSystem>();
        game.System<ShowFloatingTextIfReeledTooEarlySystem>();
        game.System<ShowFloatingTextIfReelingTooLateSystem>();
        game.System<SendFishFailTrackingEventSystem>();
        FishingAudioTriggerSystemGroup.AddTo(game);
    }
}
