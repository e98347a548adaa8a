/*
 * Gives the fishing systems common queries, questions about the state of the fish, and shortcuts
 * for texts and animations. The questions read the world afresh at each call and keep no result,
 * so their answers depend on where the asking system stands in the frame.
 */
using System.Numerics;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Game.Fishing.Casting;
using Kestrel.Tidewood.Game.Fishing.Controls;
using Kestrel.Tidewood.Game.Fishing.Crew;
using Kestrel.Tidewood.Game.Fishing.Fish;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Game.World.Modes;

namespace Kestrel.Tidewood.Game.Fishing;

/// <summary>What the systems of fishing share.</summary>
abstract class FishingSystem : GameSystem
{
    /// <summary>
    /// Looked up at first use and then kept. Without one among the stage's tools, a generator with
    /// the fixed seed 0 steps in, which yields the same sequence in each run.
    /// </summary>
    protected Random Random => field ??= Stage.Tools.Find<Random>() ?? new(0);
    protected IFishingService Fishing => Get<IFishingService>();
    protected FishingShipConfigData ShipConfig => Fishing.FishingConfig.FishingShipConfigData;
    protected double Now => Get<ITimeService>().CurrentUtcTimestampDouble;
    protected Vector2 WindowCenter => Get<WorldCamera>().WindowSize / 2;

    protected Query AllFish => World.With<CurrentFishState>();
    protected Query Bobbers => World.With<FishingBobberTag>();
    protected Query ActiveBobbers => Bobbers.With<BobberActiveTag>();
    protected bool IsReeling => !World.With<TidewoodFlagReelingTag>().IsEmpty;

    /// <summary>By a dialog, or a lost connection. What the player can't answer doesn't go on either.</summary>
    protected bool IsPlayerKeptFromRod => Get<IInputService>()
        .IsInputActionBlocked(IsReeling ? FishingInput.ReelFish : FishingInput.ToggleFishingLine);

    /// <summary>
    /// The wanted state is passed as an argument, so the lambda can be static and captures nothing
    /// when called each frame.
    /// </summary>
    protected bool DoesAnyFishBite => AnyFish(FishState.Bite, static (state, bite) => state.CurrentState == bite);

    /// <summary>In this frame.</summary>
    protected bool HasAnyFishBitten =>
        AnyFish(FishState.Bite, static (state, bite) => state.StateChanged && state.CurrentState == bite);

    /// <summary>In this frame.</summary>
    protected bool HasAnyFishFled(FishSubState reason) =>
        AnyFish(reason, static (state, wanted) => state.StateChanged && state.SubState == wanted);

    /// <summary>The count of a fish that has nibbled since this system's last update.</summary>
    protected NibbleAmount? NewNibble()
    {
        // Returns the first changed fish with a count above 0. A count set back to 0 is skipped,
        // and further fish that nibbled in the same update are not reported.
        foreach (var fish in World.With<NibbleAmount>().Changed<NibbleAmount>())
            if (fish.Get<NibbleAmount>() is { CurrentNibbles: > 0 } amount) return amount;
        return null;
    }

    protected void ShowText(string key, Vector2 windowPoint) =>
        Get<IFloatingTextService>().ShowText(windowPoint, LocalizerParams.CreateText(key));

    /// <summary>
    /// The state is one component on the ship, so a later call in the same frame overwrites an
    /// earlier one.
    /// </summary>
    protected void Animate(FishermanAnimationState state) =>
        World.FishingShip.Set(new FishermanAnimationStateComponent(state));

    /// <summary>
    /// Stops at the first match and is false when there are no fish.
    /// </summary>
    bool AnyFish<T>(T wanted, Func<CurrentFishState, T, bool> matches)
    {
        foreach (var fish in AllFish)
            if (matches(fish.Get<CurrentFishState>(), wanted)) return true;
        return false;
    }
}
