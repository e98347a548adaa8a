using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Progression.Research;

sealed class ResearchFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        var research = game.Service(new ResearchService());
        game.AtLogin("loading.research", research.RequestResearchInfoAsync);
        game.Received<PlayerLevelUpResponse>(answer => research.SetResearchCategoryParams(answer.Category));
    }
}
