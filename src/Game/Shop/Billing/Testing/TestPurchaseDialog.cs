using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Shop.Billing.Testing;

/// <summary>The test store's own panel, where a real store would ask for money.</summary>
sealed class TestPurchaseDialog : View<TestPurchaseChoice>
{
    /// <param name="name">The key of what is bought.</param>
    public TestPurchaseDialog(TestProduct product, string name) => Add(new DialogFrame
    {
        MinWidth = 960, MaxWidth = 1080, Title = new Localizer("testStore.title"),
        Children =
        [
            new Localizer(name) { Style = TextStyles.Heading },
            new Panel
            {
                Style = Plates.Tray, Padding = new(36, 24),
                Children =
                [
                    new Row
                    {
                        Gather = Align.Center, Spacing = 30,
                        Children =
                        [
                            new IconView("receipt", 132),
                            new Localizer
                            {
                                Shows = LocalizerParams.CreateUnlocalizedPlainText(product.Price),
                                Style = TextStyles.Tinted(Palette.Blue, 66),
                            },
                        ],
                    },
                ],
            },
            new Localizer("testStore.text") { Margin = new(45, 9) },
            new Row
            {
                Gather = Align.Center, Spacing = 24,
                Children =
                [
                    Choice("testStore.cancel", TestPurchaseChoice.Cancel, Palette.Blue),
                    Choice("testStore.fail", TestPurchaseChoice.Fail, Palette.Red),
                    Choice("testStore.buy", TestPurchaseChoice.Buy, Palette.Green),
                ],
            },
        ],
    });

    Button Choice(string text, TestPurchaseChoice choice, Gradient colors) =>
        new() { MinWidth = 270, Label = new Localizer(text), Colors = colors, Action = () => Complete(choice) };
}
