/*
 * Registers the services and systems that turn taps into a selection and show it, with the
 * services ahead of the systems that look them up.
 */
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Island.Taps;

namespace Kestrel.Tidewood.Game.Island.Selection;

/// <summary>Taps on the island, and what they select or open.</summary>
sealed class SelectionFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        game.Service(new IslandPicker());
        // Systems ask for it both as IBuildingSelection and by its class, because Refresh isn't
        // part of the interface.
        game.Service(new BuildingSelection());
        game.System<InputInteractableSystem>();
        game.System<InteractableForwardingTapSystem>();
        game.System<HandCursorSystem>();
        game.System<BuildingTapSystem>();
        game.System<OpenViewOnTapSystem>();
        game.System<SelectInteractableByTapSystem>();
        game.System<DeselectWhenTimerFinishedSystem>();
        game.System<HandleInteractableSelectionSystem>();
        game.System<FocusCameraOnSelectionSystem>();
        game.System<ActivateInputByBuildingSelectedFlagSystem>();
        game.System<HighlightSystem>();
    }
}
