using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Game.Core;

namespace Kestrel.Tidewood.Game.Data.Displays;

sealed class DisplaysFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        game.Service(new PassingCounters());
        var scenes = new DisplayScenes(game);
        game.Scene("displays/items", scenes.Items);
        game.Scene("displays/rewards", scenes.Rewards);
        game.Scene("displays/times", scenes.Times);
        game.Scene("displays/tooltips", scenes.Tooltips);
        game.Scene("dialogs/skip", () =>
            new SkipTimerDialog(SkipTimerType.Construction, game.Get<ITimeService>().CurrentUtcTimestampInt + 700));
    }
}
