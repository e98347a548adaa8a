using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Behaviours;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Energy;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Ui.Displays;

namespace Kestrel.Tidewood.Game.Data.Pellets;

/// <summary>A panel that shows a gain arriving: the item, its amount and, where there is a limit, a bar.</summary>
sealed class ItemStorageDisplay : Panel
{
    public const float PanelWidth = 285, PanelHeight = 66;

    /// <summary>From the panel's left edge to the middle of its icon.</summary>
    public const float IconMiddle = 18;

    const float IconSize = 78;

    readonly IconView icon = new(size: IconSize)
    {
        AlignX = Align.Start, Margin = new(IconMiddle - IconSize / 2, 0, 0, 0),
    };
    readonly LocalizerNumberAnimator amount = new() { Style = null, MaxLines = 1, Seconds = .5f };
    readonly ProgressBar bar;
    readonly FlashTrigger flash;

    public ItemStorageDisplay()
    {
        Style = Plates.Pill;
        (Width, Height) = (PanelWidth, PanelHeight);
        BlocksPointer = false;
        bar = new()
        {
            Height = 39, Margin = new(63, 0, 15, 0), Seconds = .5f, Ease = Ease.Linear, Children = [amount],
            TextStyle = TextStyles.On(Palette.Ink, 27) with { EvenDigits = true },
        };
        Children = [bar, icon];
        flash = Add(new FlashTrigger { ScaleTarget = icon });
    }

    /// <summary>How many flights use it.</summary>
    public int UsedCount { get; set; }

    /// <summary>It is sliding out.</summary>
    public bool IsAnimating { get; set; }

    public bool IsFree => UsedCount < 1 && !IsAnimating;

    public void SetIcon(string name) => icon.Icon = name;

    /// <summary>A second flight of the same item changes nothing, so that the panel never counts backwards.</summary>
    public void UpdateDisplayToPreviousAmount(InventoryChange change)
    {
        if (UsedCount > 1) return;
        change = WithPool(change);
        var limit = LimitOf(change.Item);
        bar.SetValueWithoutAnimation(Share(change.PreviousAmount, limit));
        if (limit > 0) amount.SetTwoValuesWithoutAnimation(change.PreviousAmount, limit);
        else amount.SetValueWithoutAnimation(change.PreviousAmount);
    }

    /// <summary>Ends when the bar has arrived, or the next gain has taken it over.</summary>
    public Task UpdateDisplayToCurrentAmountAsync(InventoryChange change)
    {
        change = WithPool(change);
        var limit = LimitOf(change.Item);
        bar.SetValueWithoutAnimation(Share(change.PreviousAmount, limit));
        if (limit > 0) amount.SetProportionalValue(change.CurrentAmount, limit);
        else amount.SetValue(change.CurrentAmount);
        flash.StartFlashAnimation();
        return Task.WhenAny(bar.FillAsync(Share(change.CurrentAmount, limit)));
    }

    static float Share(long held, long limit) => limit > 0 ? (float)((double)held / limit) : 0;

    InventoryChange WithPool(InventoryChange change)
    {
        if (Get<IEnergyService>().GetAmountInPool(change.Item) is not { } inPool) return change;
        var held = Get<IPlayerInventoryService>().GetAmount(change.Item) + inPool;
        return new(change.Item, held - change.Difference, held);
    }

    long LimitOf(InventoryItemData item) => Get<IPlayerInventoryService>().Limit(item.Group).Current ?? 0;
}
