/*
 * Adds the tooltip service and the sample scenes to the game. The scenes are handed over as
 * methods, so nothing is built until one of them is called.
 */
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Ui.Tooltips;

namespace Kestrel.Tidewood.Game.Ui.Displays;

sealed class DisplaysFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        game.Service(new TooltipService());
        var scenes = new DisplayScenes(game);
        game.Scene("displays/items", scenes.Items);
        game.Scene("displays/rewards", scenes.Rewards);
        game.Scene("displays/times", scenes.Times);
        game.Scene("displays/tooltips", scenes.Tooltips);
    }
}
