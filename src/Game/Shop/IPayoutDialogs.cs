using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Shop;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;

namespace Kestrel.Tidewood.Game.Shop;

/// <summary>Shows what a purchase has brought. The goods are claimed when it closes, in whatever way.</summary>
public abstract class AShopPayoutDialog : View<bool>
{
    public abstract void ShowPayoutInfo(OfferType offer, int specificationId, IReadOnlyList<ItemTransaction> rewards);
}

public interface IPayoutDialogs
{
    /// <summary>The dialog that the offer names as its own, or the usual one.</summary>
    AShopPayoutDialog Create(OfferType offer);
}

public static class PayoutSetup
{
    /// <param name="name">As offers write it in their <see cref="OfferType.CustomPayoutDialog"/>.</param>
    public static void PayoutDialog(this GameSetup game, string name, Func<AShopPayoutDialog> create) =>
        game.Add(new CustomPayoutDialog(name, create));
}

sealed record CustomPayoutDialog(string Name, Func<AShopPayoutDialog> Create);
