using Kestrel.Tidewood.Game.Core;

namespace Kestrel.Tidewood.Game.Quests;

/// <summary>What the player is asked to do.</summary>
sealed class QuestFeature : IFeature
{
    public void AddTo(GameSetup game) => game.Service(new NoQuests());
}
