using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Fishing.Ship;
using Kestrel.Tidewood.Game.Island.Slots;
using Kestrel.Tidewood.Game.Island.Taps;
using Kestrel.Tidewood.Game.Progression.Unlocks;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.World.Modes;
using static Kestrel.Tidewood.Game.Ui.Localization.LocalizerParams;

namespace Kestrel.Tidewood.Game.Fishing.Boatyard;

/// <summary>At sea, a tap on the boatyard opens it, says which level it needs, or sends the ship there first.</summary>
sealed class FishingBoatyardTappedSystem : GameSystem
{
    readonly BackgroundTask opening = new();

    Query Tapped => World.With<InteractableInput>().With<FishingBoatyardTag>();

    protected override void OnCreated() => Require(Tapped);

    protected override void Update(float delta)
    {
        if (!Get<ITidewoodGlobalsService>().ActiveFlags.IsAnySet(TidewoodFlag.Fishing)) return;
        if (Tapped.With<FishingInteractableObjectActiveTag>().IsEmpty) ShipApproach.SendShipTo(Tapped.First!.Value);
        else if (!Get<IFeatureUnlockService>().IsFeatureUnlocked(FeatureUnlockType.Boatyard)) ShowRequiredLevel();
        else opening.StartUnlessRunning(Get<IFishingService>().OpenBoatyardDialogAsync);
    }

    void ShowRequiredLevel()
    {
        var feature = Get<IBalancingDataService>().Current.FeatureUnlocks[FeatureUnlockType.Boatyard];
        Get<IFloatingTextService>().ShowText(
            Get<IInputService>().PointerPosition,
            CreateText(FishingTexts.LevelXRequiredLocaKey, feature.Requirements?.MinPlayerLevel ?? 0));
    }
}
