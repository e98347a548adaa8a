/*
 * Shows the filled slots against the capacity, read afresh from the FishingInventory when it is
 * enabled and on each FishingInventoryUpdatedEvent.
 */
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Localization;
using static Kestrel.Tidewood.Game.Ui.Localization.LocalizerParams;

namespace Kestrel.Tidewood.Game.Fishing.Storage;

/// <summary>How many fish the hold has, and has room for. When it is full it turns red and throbs.</summary>
public sealed class FishingInventoryLimitDisplay : Panel
{
    readonly Localizer status = new() { AlignY = Align.Center };
    /// <summary>
    /// Null while the hold has room. It is kept so that the next Show can stop it.
    /// </summary>
    Tween? throbbing;

    public FishingInventoryLimitDisplay()
    {
        Height = 54;
        Padding = new(18, 0, 24, 0);
        Align = Align.Center;
        BlocksPointer = false;
        Children = [new Row { Spacing = 9, Children = [new IconView("bucket", 42), status] }];
    }

    protected override void OnEnabled()
    {
        Listen<FishingInventoryUpdatedEvent>(_ => Show());
        Show();
    }

    void Show()
    {
        var hold = Get<FishingInventory>();
        // Full means at or above the capacity, so 8 fish in a hold that has shrunk to 6 also raise
        // the alarm.
        var isFull = hold.IsFishingStorageFull;
        status.Shows = CreateText("displays.pair", hold.GetFilledFishingStorageSlotCount(), hold.MaxStoredAmount);
        status.Style = isFull ? TextStyles.On(Palette.Red, 31) : TextStyles.Number;
        Style = isFull ? Plates.Alert : Plates.Groove;
        // The old tween must end before the scale is reset. It may stop anywhere between 1 and
        // 1.08, and without the reset the panel would keep that size, or a new tween would start
        // from it.
        throbbing?.Kill();
        Scale = new(1);
        throbbing = isFull ? Tween.Scale(this, 1.08f, .5f, Ease.InOutSine).Repeat(backAndForth: true) : null;
    }
}
