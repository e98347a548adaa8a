using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Quests.Scenery;

namespace Kestrel.Tidewood.Game.Quests;

/// <summary>What the player is asked to do.</summary>
sealed class QuestFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        game.Service(new NoQuests());
        foreach (var (key, shape) in QuestModels.All) game.Model(key, shape);
    }
}
