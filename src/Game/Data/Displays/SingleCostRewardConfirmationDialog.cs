using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Data.Displays;

/// <summary>Shows what one price buys, and asks whether to pay it. It pays nothing itself.</summary>
/// <param name="cost">Null for what is free.</param>
public sealed class SingleCostRewardConfirmationDialog(
    string titleKey, ItemTransaction? cost, string rewardIcon, LocalizerParams rewardText) : View<bool>
{
    readonly InventoryItemData? rewardItem;

    /// <summary>For a reward that is an item, which a tooltip explains.</summary>
    public SingleCostRewardConfirmationDialog(
        string titleKey, ItemTransaction? cost, string rewardIcon, ItemTransaction reward)
        : this(titleKey, cost, rewardIcon, reward.Amount) => rewardItem = reward.Item;

    protected override void OnCreated()
    {
        var picture = new ItemIcon(rewardItem, 180);
        var amount = new Localizer
        {
            Shows = rewardText, Style = TextStyles.On(Palette.Ink, 48), AlignY = Align.End, MaxLines = 1,
        };
        var price = cost is { Amount: > 0 } ? cost : null;
        var pay = new CostButton
        {
            Cost = price, Text = price is null ? null : LocalizerParams.CreateText("dialogs.buy"),
            Height = 90, MinWidth = 360, AlignX = Align.Center, Action = () => Complete(true),
        };
        var stage = new CardStage(new SunRays(258) { Align = Align.Center })
        {
            Width = 420, Height = 276, AlignX = Align.Center, Children = [picture, amount],
        };
        Add(new DialogFrame
        {
            MinWidth = 780, Title = new Localizer(titleKey),
            Children = [stage, new Localizer(price is null ? "dialogs.takeQuestion" : "dialogs.spendQuestion"), pay],
        });
        picture.ShowIcon(rewardIcon);
    }
}
