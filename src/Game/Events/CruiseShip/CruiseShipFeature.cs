/*
 * Adds the cruise ship to the game: its services and conditions, the button on the HUD, models,
 * systems, quest guidance and scenes. The mission service is created first, because the conditions
 * are built on it and the button's visibility is built on the conditions.
 */
using Kestrel.Tidewood.Engine.Conditions;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Events.CruiseShip.Scenery;
using Kestrel.Tidewood.Game.Events.CruiseShip.Ui;
using Kestrel.Tidewood.Game.Guilds;
using Kestrel.Tidewood.Game.Quests;
using Kestrel.Tidewood.Game.Ui.Hud;

namespace Kestrel.Tidewood.Game.Events.CruiseShip;

/// <summary>The cruise ship: a guild shares its guests' wishes as missions, and earns points with them.</summary>
sealed class CruiseShipFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        var cruise = game.Service(new CruiseShipService());
        game.Service(new CruiseShipQuestsImpl());
        var conditions = game.Service(new CruiseShipConditions(cruise, game.Stage.Events));
        // A completed quest is enough by itself to show the button, even without an open event or
        // a guild. Otherwise three things must hold together: the event is open, the player is in
        // a guild, and the probation there is over.
        game.Hud(HudPlace.LeftRail, 50, () => new CruiseShipMissionHudButton(), () => ConditionList.Any(
            conditions.HasCompletedCruiseShipQuestCondition(),
            ConditionList.All(
                game.Get<EventConditions>().IsEventOpenCondition(cruise.CruiseShipTournamentEventBalancingAsset),
                game.Get<GuildConditions>().PlayerInGuildCondition(),
                game.Get<GuildConditions>().PlayerInProbationCondition(hasToBeInProbation: false))));
        CruiseShipModels.AddTo(game);
        CruiseShipSystemGroup.AddTo(game);
        game.QuestGuidance(CruiseShipGuidance.ShowShip);
        new CruiseShipScenes(game).AddAll();
    }
}
