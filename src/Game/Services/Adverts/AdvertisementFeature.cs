using Kestrel.Tidewood.Game.Core;

namespace Kestrel.Tidewood.Game.Services.Adverts;

/// <summary>Rewarded videos.</summary>
sealed class AdvertisementFeature : IFeature
{
    public void AddTo(GameSetup game) => game.Service(new EmptyAdvertisementService());
}
