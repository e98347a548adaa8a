using Kestrel.Tidewood.Game.Core;

namespace Kestrel.Tidewood.Game.World.Ground;

/// <summary>The water, and the fixed coasts of all grounds.</summary>
sealed class SeaFeature : IFeature
{
    public void AddTo(GameSetup game) => game.Service<ISeaService>(new SeaService());
}
