using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Network.Ui;

/// <summary>Says what keeps the player from the island, above everything else, and offers the one thing to do about it.</summary>
sealed class TroubleDialog : View<bool>
{
    /// <param name="texts">Key of its title; "KEY.text" and "KEY.button" say the rest.</param>
    public TroubleDialog(string icon, string texts, params LocalizerParams[] details)
    {
        Name = texts;
        Children =
        [
            new Panel
            {
                Style = Plates.Dialog, Width = 840, Align = Align.Center, Padding = new(60, 48),
                Children =
                [
                    new Column
                    {
                        Spacing = 27,
                        Children =
                        [
                            new IconView(icon, 150) { AlignX = Align.Center },
                            new Localizer(texts) { Style = TextStyles.Heading },
                            new Localizer($"{texts}.text", details),
                            new Button
                            {
                                Width = 360, Height = 96, AlignX = Align.Center, Colors = Palette.Orange, ActionAsync = PressAsync,
                                Children = [new Localizer($"{texts}.button") { Style = TextStyles.On(Palette.Orange, 36), Align = Align.Center }],
                            },
                        ],
                    },
                ],
            },
        ];
    }

    /// <summary>Whether a press has overcome the trouble. If not, the dialog stays.</summary>
    public Func<Task<bool>> IsOver { get; init; } = () => Task.FromResult(true);

    public override UiStackingCategory StackingCategory => UiStackingCategory.Connection;

    public override bool ClosesOnBackgroundTap => false;

    async Task PressAsync()
    {
        if (await IsOver()) Complete(true);
    }
}
