using Kestrel.Tidewood.Game.Core;

namespace Kestrel.Tidewood.Game.Island.NameSigns;

/// <summary>The signs that say what the islands are called.</summary>
sealed class IslandNameSignsFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        game.Service(new IslandNameSigns());
        game.View(IslandNameSigns.Template, IslandNameSigns.CreateView);
    }
}
