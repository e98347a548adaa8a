/*
 * Shows the amount of one item and keeps it up to date through a single subscription, held in
 * watch. Follow starts it: it ends the old one, sets icon and number without animation, and
 * subscribes to the inventory that InventoryType picks. Later amounts go through UpdateDisplay,
 * where a subclass may change the icon before the number moves, and a rise also flashes the icon.
 * Disabling ends the subscription.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Audio;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Behaviours;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Pellets;
using Kestrel.Tidewood.Game.Ui.Displays;
using Kestrel.Tidewood.Game.Ui.Tooltips;

namespace Kestrel.Tidewood.Game.Data.Displays;

/// <summary>How much there is of an item. A loss shows at once, a gain when it has flown here.</summary>
public class InventoryDisplay : UiNode
{
    readonly ItemIcon icon = new(size: 69) { AlignX = Align.Start, Margin = new(-12, 0, 0, 0) };
    readonly LocalizerNumberAnimator number = new()
    {
        Margin = new(57, 0, 12, 0), MaxLines = 1, SmallestScale = .6f, ScaleShakeAmount = -.06f,
    };

    readonly FlashTrigger flash;
    readonly FlyingRewardPelletRegisterer target;
    /// <summary>
    /// Null until the first Follow. A disposed one stays here after disabling and is disposed again
    /// by the next Follow, so it has to bear that.
    /// </summary>
    IDisposable? watch;
    InventoryItemData item;

    public InventoryDisplay(InventoryItemData item)
    {
        this.item = item;
        (Width, Height) = (162, 63);
        Children = [new Panel { Style = Plates.Pill }, icon, number];
        // Reads the field, not the parameter of the same name, so the tooltip keeps up with
        // UpdateDisplayedResource. InventoryType is read late too, as it is set after the
        // constructor has run.
        Add(new TooltipController(() => new ItemTooltip(this.item, InventoryType)));
        target = icon.Add(new FlyingRewardPelletRegisterer(item));
        flash = icon.Add(new FlashTrigger());
    }

    public InventoryTypes InventoryType { get; init; }

    /// <summary>Puts a plus beside the number.</summary>
    public Func<Task>? AddAsync
    {
        init
        {
            if (value is null) return;
            // Makes room for the button: the number had 162 - 57 - 12 = 93 to itself and now has
            // 231 - 57 - 60 = 114.
            Width = 231;
            number.Margin = new(57, 0, 60, 0);
            Add(new SignButton(SignShape.Plus, Palette.Green, 51)
            {
                AlignX = Align.End, AlignY = Align.Center, Margin = new(0, 0, 6, 0), ActionAsync = value,
            });
        }
    }

    public void UpdateDisplayedResource(InventoryItemData resource)
    {
        // Has to come before Follow, which reads the field.
        item = resource;
        target.UpdateInventoryItem(item);
        if (IsEnabled) Follow();
    }

    public void UpdateDisplay(long amount)
    {
        UpdateIcon(amount);
        number.SetValue(amount);
    }

    public void UpdateIcon(string name) => icon.ShowIcon(name);

    public void TriggerIconFlash() => flash.StartFlashAnimation();

    /// <summary>The item's own icon stays, whatever the amount.</summary>
    protected virtual void UpdateIcon(long amount) { }

    /// <summary>The HUD stands before the player's test group is known, which may have another icon.</summary>
    protected override void OnEnabled() => Watch(Get<IBalancingDataService>(), _ => Follow());

    protected override void OnDisabled() => watch?.Dispose();

    void Follow()
    {
        // Without this the old item's changes would go on writing to the same number.
        watch?.Dispose();
        icon.Item = item;
        icon.InventoryType = InventoryType;
        var shown = InventoryType.ServiceOn(Stage).Shown(item);
        // Kept by the lambda between calls. From 10 to 15 flashes; a fall to 12 doesn't, but
        // lowers the mark, so 13 flashes again.
        var before = shown.Current;
        number.SetValueWithoutAnimation(before);
        watch = shown.Watch(amount =>
        {
            UpdateDisplay(amount);
            if (amount > before) TriggerIconFlash();
            before = amount;
        });
    }
}

/// <summary>Its icon changes with the amount.</summary>
public sealed class InventoryValueBasedDisplay(InventoryItemData item, ValueBasedAssetReferencesSelector icons)
    : InventoryDisplay(item)
{
    /// <summary>
    /// The inner call passes an icon name and so reaches the string overload, not this method
    /// again.
    /// </summary>
    protected override void UpdateIcon(long amount) => UpdateIcon(icons.GetSceneObjectReference(amount));
}
