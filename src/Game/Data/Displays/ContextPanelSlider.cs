using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Dialogs;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Game.Ui.Tooltips;

namespace Kestrel.Tidewood.Game.Data.Displays;

/// <summary>What a <see cref="ContextPanelSlider"/> offers.</summary>
/// <param name="LeftResource">The item that is given.</param>
/// <param name="RightResource">The item that is received.</param>
/// <param name="ExchangeRate">How much is received for one that is given; the sum is rounded up.</param>
/// <param name="At">The pressed element, in window pixels.</param>
/// <param name="ConfirmCallback">Gets the chosen amount of the left item.</param>
public sealed record ContextPanelSliderData(
    LocalizerParams Title, LocalizerParams Content, InventoryItemData LeftResource, InventoryItemData RightResource,
    double ExchangeRate, (long Min, long Max) SliderMinMaxValues, Rect At, Action<long> ConfirmCallback)
{
    public bool IsWholeNumbers { get; init; } = true;

    /// <summary>It hangs below the element instead of standing above it, as far as the window has room.</summary>
    public bool ShowFromBottom { get; init; }

    public LocalizerParams ConfirmText { get; init; } = LocalizerParams.CreateText("displays.sell");
}

/// <summary>
/// A panel beside a pressed element: the player chooses how much of one item to give, and sees what it brings. The
/// outcome goes to the callback; the view's own answer is always false.
/// </summary>
public sealed class ContextPanelSlider : View<bool>
{
    readonly ContextPanelSliderData data;
    readonly ItemDisplay given = new(), received = new();
    readonly Slider slider;
    readonly SpeechBubble bubble;

    public ContextPanelSlider(ContextPanelSliderData data)
    {
        this.data = data;
        var (min, max) = data.SliderMinMaxValues;
        slider = new() { Min = Math.Min(min, max), Max = max, Step = data.IsWholeNumbers ? 1 : 0 };
        slider.Changed = _ => ShowAmounts();
        slider.SetSilently(slider.Min);
        ShowAmounts();
        bubble = new()
        {
            Width = 570, BlocksPointer = true,
            Children =
            [
                new Column
                {
                    Spacing = 15,
                    Children =
                    [
                        new Localizer { Shows = data.Title, Style = TextStyles.Heading, Margin = new(42, 0) },
                        new Localizer { Shows = data.Content, Style = TextStyles.Soft },
                        new Row
                        {
                            Spacing = 30, Gather = Align.Center,
                            Children = [given, new SignView(SignShape.Right, Palette.Orange, 48), received],
                        },
                        slider,
                        new Button
                        {
                            Label = new Localizer { Shows = data.ConfirmText }, Colors = Palette.Green,
                            MinWidth = 270, AlignX = Align.Center, Action = Confirm,
                        },
                    ],
                },
                new SignButton(SignShape.Cross, Palette.Red)
                {
                    AlignX = Align.End, AlignY = Align.Start, Margin = new(0, -42, -48, 0),
                    Action = CompleteWithDefault,
                },
            ],
        };
        Children = [new ClickCatcher(CompleteWithDefault), new UiNode { Children = [bubble] }];
    }

    public override DarkenBackgroundType? Darkening => null;
    public override bool HidesDialogsBehind => false;

    long Chosen => (long)slider.Value;

    protected override void OnEnabled() => Listen<UiScaleChangedEvent>(_ => CompleteWithDefault());

    protected override Task ShowAsync()
    {
        bubble.PointAt(data.At, prefersBelow: data.ShowFromBottom);
        Tween.Fade(this, 1, .12f, from: 0);
        return Tween.Scale(bubble, 1, .25f, Ease.OutBack, from: .8f).Ended;
    }

    protected override Task HideAsync() => Tween.Fade(this, 0, .12f).Ended;

    void ShowAmounts()
    {
        given.Setup(new(data.LeftResource, Chosen));

        // In decimal, so that 30 × 0.1 is 3 and isn't rounded up to 4.
        var worth = (long)Math.Ceiling(Chosen * (decimal)data.ExchangeRate);
        received.Setup(data.RightResource, SignedAmount.Of(worth));
    }

    void Confirm()
    {
        data.ConfirmCallback(Chosen);
        CompleteWithDefault();
    }
}
