using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Shop;
using Kestrel.Tidewood.Game.Data.Celebrations;
using Kestrel.Tidewood.Game.Shop.Payments;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Shop.PiggyBanks;

/// <summary>Celebrates what was in the bank, piece by piece, and then shows the empty pig.</summary>
sealed class PiggyBankPayoutDialog : AShopPayoutDialog
{
    RewardCelebrationData[] celebrated = [];

    public PiggyBankPayoutDialog() =>
        Add(new PayoutFrame(new Localizer("piggyBank.payout") { Margin = new(45, 9) }, "dialogs.ok"))
            .Show("piggyBank.title", PiggyBankPictures.Hungry);

    public override void ShowPayoutInfo(OfferType offer, int specificationId, IReadOnlyList<ItemTransaction> rewards) =>
        celebrated = [.. rewards];

    protected override void OnStarted()
    {
        InBackground(Get<IPiggyBankService>().GetPiggyBankInfoAsync);
        // The goods aren't the player's yet: they fly when this closes and their letter is claimed.
        InBackground(() => Get<IRewardCelebrationService>()
            .ShowRewardCelebrationWithoutPelletDropsAsync(celebrated, new()
            {
                SourceIcon = PiggyBankPictures.Full, SourceName = LocalizerParams.CreateText("piggyBank.title"),
            }));
    }
}
