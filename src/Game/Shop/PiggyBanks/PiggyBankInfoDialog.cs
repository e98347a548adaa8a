/*
 * Explains the bank as three illustrated steps joined by arrows: deliver, save and open. The
 * constructor builds the whole tree, and the button completes the view with true, which lets
 * PiggyBankService go on to the sales dialog that it holds back until then.
 */
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Buttons;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Shop.PiggyBanks;

/// <summary>How the bank works, in three pictures.</summary>
sealed class PiggyBankInfoDialog : View<bool>
{
    public PiggyBankInfoDialog() => Add(new DialogFrame
    {
        Icon = PiggyBankPictures.Hungry, Title = new Localizer("piggyBank.title"),
        Children =
        [
            new Row
            {
                Spacing = 9,
                Children =
                [
                    Step("basket", "piggyBank.info.deliver"), Arrow(),
                    Step(PiggyBankPictures.Fed, "piggyBank.info.save"), Arrow(),
                    Step("gems-chest", "piggyBank.info.open"),
                ],
            },
            new Button
            {
                Label = new Localizer("dialogs.ok"), Colors = Palette.Orange, MinWidth = 330, AlignX = Align.Center,
                Action = () => Complete(true), Components = [Shortcut.MainButton()],
            },
        ],
    });

    /// <summary>
    /// The stage has a fixed height and the text a minimum one, so the three cards line up as long
    /// as no text needs more than 108. A longer translation makes its own card grow.
    /// </summary>
    static Card Step(string icon, string textKey) => new()
    {
        Width = 390,
        Children =
            [new CardStage(new IconView(icon, 210)) { Height = 270 }, new Localizer(textKey) { MinHeight = 108 }],
    };

    static SignView Arrow() => new(SignShape.Right, Palette.Orange, 48);
}
