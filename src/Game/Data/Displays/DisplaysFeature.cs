/*
 * Registers the sample scenes of DisplayScenes, and one dialog for skipping a timer, by name.
 */
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Game.Core;

namespace Kestrel.Tidewood.Game.Data.Displays;

sealed class DisplaysFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        // The eight scenes below share this instance. They are passed as methods, not as finished
        // nodes.
        var scenes = new DisplayScenes(game);
        game.Scene("displays/items", scenes.Items);
        game.Scene("displays/rewards", scenes.Rewards);
        game.Scene("displays/times", scenes.Times);
        game.Scene("displays/costs", scenes.Costs);
        game.Scene("displays/slider", scenes.Slider);
        game.Scene("displays/tooltips", scenes.ItemTooltips);
        game.Scene("displays/building tooltips", scenes.BuildingTooltips);
        game.Scene("displays/text tooltips", scenes.TextTooltips);
        // Being a lambda, it works out the end time when the dialog is built.
        game.Scene("dialogs/skip", () => new SkipTimerConfirmationDialog(
            SkipTimerType.Construction, game.Get<ITimeService>().CurrentUtcTimestampInt + 700));
    }
}
