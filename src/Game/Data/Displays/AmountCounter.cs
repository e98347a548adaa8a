using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Behaviours;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Checks;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Data.Pellets;
using Kestrel.Tidewood.Game.Ui.Displays;
using Kestrel.Tidewood.Game.Ui.Tooltips;

namespace Kestrel.Tidewood.Game.Data.Displays;

/// <summary>How much the player has of an item. It counts up and down, and rewards fly to it.</summary>
public sealed class AmountCounter : UiNode
{
    readonly ItemId item;
    readonly ItemIcon icon;
    readonly FlashTrigger flash;
    readonly LocalizerNumberAnimator number;

    public AmountCounter(ItemId item)
    {
        this.item = item;
        icon = new(item, 69) { AlignX = Align.Start, Margin = new(-21, 0, 0, 0) };
        icon.Add(new FlyingRewardPelletRegisterer(item));
        number = new() { Margin = new(42, 0, 12, 0), MaxLines = 1, ScaleShakeAmount = -.06f };
        (Width, Height) = (162, 63);
        Children = [new Panel { Style = Plates.Pill }, icon, number];
        Add(new TooltipController(() => new ItemTooltip(item)));
        flash = icon.Add(new FlashTrigger());
    }

    /// <summary>How much more the button beside the number offers; without it there is none.</summary>
    public long More
    {
        init
        {
            (Width, number.Margin) = (231, new(42, 0, 51, 0));
            Add(new SignButton(SignShape.Plus, Palette.Green, 51)
            {
                AlignX = Align.End, AlignY = Align.Center, Margin = new(0, 0, 6, 0),
                ActionAsync = () => Get<IUiStackingService>().AskAsync(
                    new MissingResourcesDialog([new(item, value)]) { IsWish = true }),
            });
        }
    }

    protected override void OnEnabled()
    {
        Watch(Get<IPlayerInventoryService>().Shown(item), amount => number.SetValue(amount));
        Listen<InventoryDisplayUpdateEvent>(update =>
        {
            if (update.Change.Item == item && update.Change.Difference > 0) flash.StartFlashAnimation();
        });
    }
}
