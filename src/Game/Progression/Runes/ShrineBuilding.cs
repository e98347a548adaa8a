/*
 * Ties the shrine in the world to the game's rune state. A system answers a tap on the building
 * with the dialog or, while the feature is locked, with a floating text. The building's view puts
 * the stones of the running runes on its pedestals and updates them at each
 * ShrineActiveRunesUpdatedEvent.
 */
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Island;
using Kestrel.Tidewood.Game.Island.Taps;
using Kestrel.Tidewood.Game.Progression.Unlocks;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.World.Modes;
using static Kestrel.Tidewood.Game.Ui.Localization.LocalizerParams;

namespace Kestrel.Tidewood.Game.Progression.Runes;

public readonly record struct ShrineBuildingTag;

/// <summary>Opens the shrine's dialog, or says at which level that will be possible.</summary>
sealed class ShrineBuildingTapSystem : GameSystem
{
    bool tapInProgress;

    /// <summary>
    /// Update looks at no entity itself, so this query is what binds it to the shrine and its
    /// input.
    /// </summary>
    protected override void OnCreated() => Require(World.With<InteractableInput>().With<ShrineBuildingTag>());

    protected override void Update(float delta)
    {
        // Update comes again while a dialog or text is open; the flag keeps it from starting a
        // second one.
        if (!tapInProgress && Get<ITidewoodGlobalsService>().ActiveFlags == TidewoodFlag.None)
            Guard.InBackground(HandleShrineTapAsync);
    }

    async Task HandleShrineTapAsync()
    {
        tapInProgress = true;
        try
        {
            var features = Get<IFeatureUnlockService>();
            var feature = features.ShrineFeatureUnlockAsset;
            if (features.IsFeatureUnlocked(feature.Id)) await Get<IUiStackingService>().AskAsync(new ShrineDialog());
            else await Get<IFloatingTextService>().ShowTextAsync(
                Get<IInputService>().PointerPosition,
                CreateText(Get<IShrineService>().ShrineNotActiveLocaKey, feature.Requirements?.MinPlayerLevel ?? 0));
        }
        finally
        {
            // Also runs after a failure, or the shrine would take no more taps.
            tapInProgress = false;
        }
    }
}

/// <summary>Shows a rune over each of the shrine's pedestals, as far as runes are running.</summary>
sealed class ShrineBuildingRuneHandler : SceneObject
{
    readonly ModelObject[] places = [.. ShrineModels.RunePlaces.Select(place => new ModelObject { Position = place })];

    public ShrineBuildingRuneHandler()
    {
        Children = [new ModelObject { Key = ShrineModels.Shrine }, .. places];
        Add(BoxCollider.Around(new(new(-2.4f, 0, -2.4f), new(2.4f, 3, 2.4f)), IslandLayers.Interactable));
    }

    protected override void OnEnabled()
    {
        // Catches up with changes made while nothing was listening.
        SetActiveRunes();
        Listen<ShrineActiveRunesUpdatedEvent>(_ => SetActiveRunes());
    }

    void SetActiveRunes()
    {
        var runes = Get<IShrineService>().GetActiveRunes();
        var design = Get<IBalancingDataService>().Current;
        // With one rune and three pedestals, the first gets a stone and the others lose theirs.
        // Runes beyond the last pedestal aren't shown.
        for (var i = 0; i < places.Length; i++)
            places[i].Key = i < runes.Count ? design.Runes[runes[i]].ShrineRuneReference : "";
    }
}
