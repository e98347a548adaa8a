/*
 * Builds a payout dialog's frame from a header, the caller's content and a button that completes
 * the bool view above it with true. The constructor leaves title and picture blank, so the owner
 * has to call Show to fill them. OnStarted adds the confetti on its own.
 */
using System.Numerics;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Buttons;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Shop.Payments;

/// <summary>What the payout dialogs share: the purchase's picture in the sun, above what each of them adds.</summary>
sealed class PayoutFrame : DialogFrame
{
    readonly Localizer title = new();
    readonly IconView picture = new(size: 330);
    readonly CardStage header;

    public PayoutFrame(UiNode content, string buttonText)
    {
        MinWidth = 900;
        MaxWidth = 1140;
        Title = title;
        Children =
        [
            header = new(new SunRays(342) { Align = Align.Center }) { Height = 360, Children = [picture] },
            content,
            new Button
            {
                Label = new Localizer(buttonText), Colors = Palette.Orange, MinWidth = 330, AlignX = Align.Center,
                Action = () => FindAbove<View<bool>>()?.Complete(true), Components = [Shortcut.MainButton()],
            },
        ];
    }

    /// <param name="icon">Empty leaves the picture out.</param>
    public void Show(string titleKey, string icon, Vector2 offset = default)
    {
        title.Shows = LocalizerParams.CreateText(titleKey);
        picture.Icon = icon;
        // Opposite margins cancel out, so the picture moves without changing size: an offset of
        // (10, -5) gives 10, -5, -10, 5.
        picture.Margin = new(offset.X, offset.Y, -offset.X, -offset.Y);
        // Without a picture the rays go too, as they belong to the header.
        header.Active = icon.Length > 0;
    }

    protected override void OnStarted()
    {
        var view = FindAbove<View>()!;
        InBackground(async () =>
        {
            // Confetti added sooner could play before the view is on screen.
            await view.Shown;
            await view.Add(new Confetti()).PopAsync();
        });
    }
}
