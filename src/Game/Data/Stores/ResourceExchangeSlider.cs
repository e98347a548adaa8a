/*
 * Lets the player pick an amount between two item displays and confirm it with the button below.
 * SetExchangeSliderValues has to be called before use: it puts a fresh slider into the track, and
 * each change of that slider updates both displays through Show.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Data.Stores;

/// <summary>Chooses how much of one item to give, and shows what that brings of another.</summary>
public sealed class ResourceExchangeSlider : Column
{
    readonly ItemDisplay left = new(), right = new();
    readonly UiNode track = new() { Grow = 1 };

    public ResourceExchangeSlider()
    {
        Spacing = 12;
        Children = [new Row { Spacing = 24, Children = [left, track, right] }, Confirm];
    }

    public Button Confirm { get; } = new()
    {
        Label = new Localizer("displays.sell"), Colors = Palette.Green, MinWidth = 300, AlignX = Align.Center,
    };

    /// <param name="rate">Of the right item for one of the left; the sum is rounded up.</param>
    public void SetExchangeSliderValues(
        InventoryItemData leftItem, InventoryItemData rightItem, double rate, long min, long max, long start,
        Func<long, Task> confirmAsync)
    {
        // Otherwise a second call would leave the earlier slider beside the new one.
        track.DestroyChildren();
        var slider = track.Add(new Slider { Min = min, Max = max, Step = 1, Changed = Show });
        // Setting the start this way doesn't report a change, hence the call of Show below.
        slider.SetSilently(start);
        Confirm.ActionAsync = () => confirmAsync((long)slider.Value);
        Show(slider.Value);

        void Show(double value)
        {
            // Decimal keeps rounding noise out of the ceiling: 100 at 0.07 gives 7, where double
            // gives slightly more and would show 8.
            var price = (long)Math.Ceiling((long)value * (decimal)rate);
            left.Setup(new(leftItem, (long)value));
            right.Setup(rightItem, LocalizerParams.CreateText("bonus.more", price));
        }
    }
}
