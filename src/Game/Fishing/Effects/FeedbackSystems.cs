/*
 * Tells the player in floating text what to do or what went wrong, and reports fleeing fish to
 * tracking. Each system names in OnCreated what must exist for it to run. Texts tied to a phase
 * are shown from OnStarted, those tied to a moment from a check in Update. The two hints for
 * beginners share a base that retires them, and the two texts for bad timing share one that
 * differs by reason and key.
 */
using System.Numerics;
using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Fishing.Fish;
using Kestrel.Tidewood.Game.Services.Tracking;
using Kestrel.Tidewood.Game.World.Modes;

namespace Kestrel.Tidewood.Game.Fishing.Effects;

/// <summary>A hint that is shown until the first fish is caught.</summary>
abstract class BeginnerHintSystem : FishingSystem
{
    protected void Hint(string key, Vector2 windowPoint)
    {
        // The save is looked up when a hint is due, not at creation. A system whose hint comes due
        // after a catch switches itself off here and shows nothing.
        if (Get<ISaveService>().Get(SaveKeys.HasCaughtFishKey)) IsOn = false;
        else ShowText(key, windowPoint);
    }
}

sealed class ShowFloatingTextIfFishBitesSystem : BeginnerHintSystem
{
    static readonly Vector2 BelowCenter = new(0, 50);

    protected override void OnCreated() => Require(ActiveBobbers);

    protected override void Update(float delta)
    {
        if (HasAnyFishBitten) Hint(FishingTexts.PressNowLocaKey, WindowCenter + BelowCenter);
    }
}

sealed class ShowFloatingTextIfStartedReelingSystem : BeginnerHintSystem
{
    protected override void OnCreated() => Require<TidewoodFlagReelingTag>();

    protected override void OnStarted() => Hint(FishingTexts.PressRepeatedlyLocaKey, WindowCenter);
}

sealed class ShowFloatingTextIfFishStartledSystem : FishingSystem
{
    protected override void OnCreated() => Require<FishStartledTag>();

    protected override void OnStarted() => ShowText(FishingTexts.FishStartledLocaKey, WindowCenter);
}

/// <summary>A dialog takes the line in by itself, and then nobody was too early or too late.</summary>
abstract class FlightTextSystem(FishSubState reason, string key) : FishingSystem
{
    protected override void OnCreated() => Require<TidewoodFlagCastingTag>();

    protected override void Update(float delta)
    {
        if (HasAnyFishFled(reason) && !Get<IUiStackingService>().IsCategoryInUse(UiStackingCategory.Dialog))
            ShowText(key, WindowCenter);
    }
}

sealed class ShowFloatingTextIfReeledTooEarlySystem()
    : FlightTextSystem(FishSubState.ReeledTooEarly, FishingTexts.ReeledTooEarlyLocaKey);

sealed class ShowFloatingTextIfReelingTooLateSystem()
    : FlightTextSystem(FishSubState.ReeledTooLate, FishingTexts.TooSlowLocaKey);

/// <summary>Reports each frame in which fish began to flee, for whatever reason.</summary>
sealed class SendFishFailTrackingEventSystem : FishingSystem
{
    protected override void OnCreated() => Require<FleeOrigin>();

    protected override void Update(float delta)
    {
        // Three fish that flee in the same frame make one event, not three.
        if (!World.With<FleeOrigin>().HasChanged<FleeOrigin>()) return;

        // The lure may not be found, in which case the event goes out with an empty name.
        var lure = Get<IBalancingDataService>().Current.FishingLures.Find(World.FishingCost.LureBalancingId);
        Get<ITrackingHelper>().SendFishing(0, WexoTrackingFishingActionType.Fail, lure?.Name ?? "");
    }
}
