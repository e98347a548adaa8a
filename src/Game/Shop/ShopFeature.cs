using Kestrel.Tidewood.Game.Core;

namespace Kestrel.Tidewood.Game.Shop;

/// <summary>Deals, exchanges and offers.</summary>
sealed class ShopFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        game.Service(new ClosedShop());
        game.Scene("links/present deals", () =>
        {
            var button = new OpenDealsFromPresents { Icon = "gift" };
            button.Setup(new(1));
            return button;
        });
    }
}
