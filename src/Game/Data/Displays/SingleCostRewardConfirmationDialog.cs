using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Data.Displays;

/// <summary>Shows what one price buys, and asks whether to pay it. It pays nothing itself.</summary>
public sealed class SingleCostRewardConfirmationDialog(
    string titleKey, ItemTransaction cost, string rewardIcon, LocalizerParams rewardText) : View<bool>
{
    protected override void OnCreated()
    {
        var design = Get<IBalancingDataService>().Current;
        var reward = new CardStage(new IconView(rewardIcon, 150) { Align = Align.Center })
        {
            Width = 300, AlignX = Align.Center, Children = [new Badge(new Localizer { Shows = rewardText })],
        };
        var pay = new Button
        {
            Colors = cost.Item == design.Constants.HardCurrency ? Palette.Violet : Palette.Green,
            Icon = design.IconOf(design.Items[cost.Item]), Label = new Localizer { Shows = cost.Amount },
            MinWidth = 300, AlignX = Align.Center, Action = () => Complete(true),
        };
        Add(new DialogFrame
        {
            Width = 720, Title = new Localizer(titleKey),
            Children = [reward, new Localizer("dialogs.spendQuestion"), pay],
        });
    }
}
