/*
 * Puts the doghouse on the island, hangs a sign over it and answers taps. AddTo registers the view
 * under the key by which the spawned entity refers to it, along with both systems.
 * SpawnDoghouseSystem creates two entities at one place: the house, and a sign that points back to
 * it. DoghouseTapSystem finds the house by its DoghouseTag and asks ILuckyTreatService whether to
 * open the dialog or name a level.
 */
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Audio;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Selection;
using Kestrel.Tidewood.Game.Island.Signs;
using Kestrel.Tidewood.Game.Island.Slots;
using Kestrel.Tidewood.Game.Island.Taps;
using Kestrel.Tidewood.Game.Progression.Unlocks;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Game.World.Modes;
using Kestrel.Tidewood.Game.World.SeamlessZoom;

namespace Kestrel.Tidewood.Game.Events.LuckyTreats;

/// <summary>
/// Carries no data; it only tells the doghouse from other things that can be tapped.
/// </summary>
public readonly record struct DoghouseTag;

/// <summary>The doghouse on the island.</summary>
static class LuckyTreatSystemGroup
{
    public static void AddTo(GameSetup game)
    {
        game.View(DoghouseView.Key, () => new DoghouseView());
        game.System<SpawnDoghouseSystem>();
        game.System<DoghouseTapSystem>();
    }
}

/// <summary>Sleeps until Parrot Key is open, and puts the doghouse there once.</summary>
sealed class SpawnDoghouseSystem : GameSystem
{
    /// <summary>
    /// The sign is disabled in these modes. The house doesn't carry this rule and stays.
    /// </summary>
    const TidewoodFlag Busy =
        TidewoodFlag.EditMode | TidewoodFlag.PlacementMode | TidewoodFlag.AtSea | TidewoodFlag.Visiting;

    IDisposable? waiting;

    protected override void Update(float delta)
    {
        // Off by default after each run. While the island is closed, the watch below switches the
        // system on again once it opens; after Spawn nothing here does, so there is one doghouse.
        IsOn = false;
        // The old watch has to go before spawning: left alive, it could wake the system again and
        // a second doghouse would appear.
        waiting?.Dispose();
        var features = Get<IFeatureUnlockService>();
        var isIslandOpen = features.FeatureUnlockedCondition(features.TropicalIslandFeatureUnlockAsset.Id);
        if (isIslandOpen.Current) Spawn();
        else waiting = isIslandOpen.Watch(isOpen => IsOn = isOpen);
    }

    void Spawn()
    {
        var treats = Get<ILuckyTreatService>();
        var place = Get<IBalancingDataService>().Current.WorldSlots[treats.DoghouseWorldSlotId].Position.ToVector3();
        var doghouse = World.Create().Set<DoghouseTag>().Set<PlayerOwnedTag>().Set<IgnoreSelectionByTapTag>()
            .Set(new ViewAssetReference(treats.DoghouseReference))
            .Set(new UsedWorldSlotId(treats.DoghouseWorldSlotId.Value))
            .Set(new WorldPosition(place)).Set<WorldRotation>().Set<WorldScale>().Set<DisabledByType>();
        // The sign is an entity of its own, so it can be disabled while the doghouse is locked.
        // The house stands there regardless and answers a tap with the level it needs.
        World.Create().Set(new WorldPosition(place)).Set(new InteractionForward(doghouse))
            .Set(new DisabledWhenFeatureIsLocked(treats.DoghouseUnlockAsset.Id))
            .Set(new DisableOnTidewoodFlag(Busy)).Set<DisableOnZoomTag>().Set<DisabledByType>()
            .HangSign(new LuckyTreatIndicatorIconHandler(), DoghouseView.Height);
    }
}

/// <summary>A tap opens the dog's dialog, or says when it will.</summary>
sealed class DoghouseTapSystem : GameSystem
{
    Query Tapped => World.With<InteractableInput>().With<DoghouseTag>();

    protected override void OnCreated()
    {
        // Update relies on this: it runs only while a tapped doghouse exists, so Tapped.First()
        // finds one.
        Require(Tapped);
        Require<TidewoodFlagNoneTag>();
    }

    protected override void Update(float delta)
    {
        var treats = Get<ILuckyTreatService>();
        Get<IAudioService>().Play(DogModels.Bark);
        if (treats.IsDoghouseUnlocked())
        {
            Guard.InBackground(treats.OpenDoghouseDialogAsync);
            return;
        }
        // Without requirements, or without a level among them, the text names level 1.
        var level = treats.DoghouseUnlockAsset.Requirements?.MinPlayerLevel ?? 1;
        Get<IFloatingTextService>().ShowText(
            Tapped.First().Get<InteractableInput>().Point, LocalizerParams.CreateText(treats.UnlocksAtLevelKey, level));
    }
}
