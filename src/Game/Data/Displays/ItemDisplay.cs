using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Game.Ui.Tooltips;

namespace Kestrel.Tidewood.Game.Data.Displays;

/// <summary>Lets a list cell show an item without knowing which kind of display it has.</summary>
public interface IItemDisplay
{
    void Setup(ItemTransaction shown);
}

/// <summary>An item and how many of it: a reward, a price, what a box holds.</summary>
public class ItemDisplay : UiNode, IItemDisplay
{
    public ItemDisplay(ItemTransaction? shows = null, float size = 96)
    {
        Picture = new(size: size) { AlignY = Align.Start };
        Amount = new() { Style = TextStyles.On(Palette.Ink, size * .34f), AlignY = Align.End, MaxLines = 1 };
        Align = Align.Center;
        MinWidth = size * 1.2f;
        Height = size * 1.2f;
        Children = [Picture, Amount];
        Shows = shows;
    }

    /// <summary>The item with its bare amount.</summary>
    public ItemTransaction? Shows
    {
        get;
        set
        {
            field = value;
            Picture.Item = value?.Item;
            Amount.Shows = value is { } shown ? LocalizerParams.CreateNumber(shown.Amount) : null;
        }
    }

    public bool HasTooltip { set => Picture.HasTooltip = value; }

    /// <summary>The inventory that the tooltip describes.</summary>
    public InventoryTypes InventoryType { get => Picture.InventoryType; set => Picture.InventoryType = value; }

    /// <summary>The amount's label, for another colour or style.</summary>
    public Localizer Amount { get; }

    protected ItemIcon Picture { get; }

    public virtual void Setup(ItemTransaction shown)
    {
        Shows = shown;
        Active = true;
    }

    public void Setup(InventoryItemData item, LocalizerParams? amountText)
    {
        Picture.Item = item;
        Amount.Shows = amountText;
        Active = true;
    }

    /// <summary>For what isn't an item, such as points: any icon, with a tooltip of its own.</summary>
    public void Setup(string icon, LocalizerParams? amountText, LocalizerParams title, LocalizerParams description)
    {
        Picture.Item = null;
        Picture.ShowIcon(icon, () => new TooltipTitled(title, description));
        Amount.Shows = amountText;
        Active = true;
    }

    /// <summary>An item under another icon, such as a heap of it.</summary>
    public void SetupAsInventoryItem(
        string icon, LocalizerParams amountText, InventoryItemData item, InventoryTypes inventory)
    {
        InventoryType = inventory;
        Setup(item, amountText);
        Picture.ShowIcon(icon);
    }

    public void ClearIcon() => Picture.Item = null;
}
