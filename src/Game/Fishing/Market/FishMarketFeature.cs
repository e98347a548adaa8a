/*
 * Registers the mission service, hands it the missions from the game state, and adds the market
 * ship's systems and three scenes for its dialogs and menu.
 */
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Fishing.Missions;

namespace Kestrel.Tidewood.Game.Fishing.Market;

/// <summary>The market ship buys fish, and has wishes.</summary>
sealed class FishMarketFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        // Kept in a local, because the game state step below fills this same instance.
        var missions = game.Service(new FishingMissionService());
        game.GameState(GameStateStep.FishingMissions, state => missions.SetFishingMissionData(state.FishingMission));

        game.System<FishingMarketShipHandleSelectableSystem>();
        game.System<HandleFishingMarketShipInteractableSystem>();
        game.System<FishingMarketShipTappedSystem>();
        game.System<FishingMarketShipContextMenuSpawnDespawnSystem>();

        var design = game.Options.Design;
        // The boat is looked up when the scene is made, so the design data needs at least one boat
        // by then.
        game.Scene("fish market/dialog", () => new FishMarketDialog(design.FishingMissionBoats[0].Id.Value));
        game.Scene("fish market/buy slot", () => new BuyMissionSlotDialog(new(design.Constants.Fishing.Silver, 150)));
        game.Scene("fish market/menu", () =>
            new FishingMarketBoatContextMenuBehaviour(design.FishingMissionBoats[0].Id.Value) { Align = Align.Center });
    }
}
