using Kestrel.Tidewood.Engine.Ui.Views;

namespace Kestrel.Tidewood.Game.Shop;

/// <summary>The shop while it is open, as others find it through <see cref="IUiIdentifierService"/>.</summary>
public interface IShopDialog
{
    static readonly UiIdentifier Identifier = new("ShopDialog");

    void OpenTab(ShopTabIdentifier tab);
}
