using Kestrel.Tidewood.Game.Core;

namespace Kestrel.Tidewood.Game.Fishing.Boatyard;

/// <summary>Where research improves the fishing ship.</summary>
sealed class BoatyardFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        game.Models(BoatyardModels.AddTo);
        game.System<FishingBoatyardTappedSystem>();
        game.Scene("boatyard", () => new BoatyardDialogBehaviour());
    }
}
