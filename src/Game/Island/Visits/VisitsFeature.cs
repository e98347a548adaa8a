/*
 * Registers the visit service, the systems that set the own islands aside and handle the host's,
 * and the overlay whose node adds the visit controls once the Visiting flag is set.
 */
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Ui.Hud;

namespace Kestrel.Tidewood.Game.Island.Visits;

/// <summary>Another player's islands in place of the own ones.</summary>
sealed class VisitsFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        game.Service(new VisitOtherPlayerService());
        game.System<SetOwnIslandAsideSystem>();
        game.System<OnlyAtHomeSystem>();
        game.System<HandleOtherPlayerUnlockedIslandsSystem>();
        game.System<SelectOtherPlayerObjectsByTapSystem>();
        game.System<OtherPlayerGuildLighthouseTapSystem>();
        game.HudOverlay(() => new VisitHudInitializer());
    }
}
