using System.Numerics;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Guilds.Bank;

/// <param name="OnOfferPurchasedAsync">Gets the cell's middle in the window.</param>
/// <param name="Obstacle">Why the player can't donate yet; null once they can.</param>
readonly record struct GuildBankCellData(
    string RewardIconRef, ItemTransaction Reward, ItemTransaction Cost, Func<Vector2, Task> OnOfferPurchasedAsync,
    Func<LocalizerParams?> Obstacle);

/// <summary>One donation: what the guild gets, and what it costs the player.</summary>
sealed class GuildBankCellView : PressArea
{
    readonly IconView rewardIcon = new(size: 156);
    readonly ItemAmountDisplay reward = new() { TextStyle = TextStyles.Heading };
    readonly DonateButton button = new();

    public GuildBankCellView()
    {
        Width = 276;
        ActionAsync = button.PressAsync;
        Add(new Card { Children = [new CardStage(rewardIcon), reward, button] });
    }

    public void Setup(GuildBankCellData data)
    {
        rewardIcon.Icon = data.RewardIconRef;
        reward.Setup(data.Reward);
        button.Cost = data.Cost;
        button.ActionAsync = () => data.OnOfferPurchasedAsync(WindowBounds.Center);
        button.IsAvailable = data.Obstacle() is null;
        button.Refused = () =>
        {
            if (data.Obstacle() is { } reason) Get<IFloatingTextService>().ShowText(this, reason);
        };
    }

    sealed class DonateButton : CostButton
    {
        protected override bool SpendsAtOnce => false;
    }
}
