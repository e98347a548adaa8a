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
            new DialogFrame
            {
                Width = 900, Title = new Localizer(texts), CanClose = false,
                Children =
                [
                    new IconView(icon, 165),
                    new Localizer($"{texts}.text", details) { Margin = new(60, 15) },
                    new Button
                    {
                        Label = new Localizer($"{texts}.button"), Colors = Palette.Orange, Width = 360, AlignX = Align.Center,
                        ActionAsync = PressAsync,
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
