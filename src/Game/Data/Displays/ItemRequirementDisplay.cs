using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Text;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Data.Displays;

/// <summary>
/// An item that is asked for, and how much of it is there: red while some is lacking, ticked when all is there.
/// </summary>
public sealed class ItemRequirementDisplay : ItemDisplay
{
    [Flags]
    public enum Options
    {
        Nothing = 0,

        /// <summary>Only what is needed is shown, not what is owned.</summary>
        HideAmount = 1,

        /// <summary>The text looks the same whether enough is there or not.</summary>
        NotSetTextMaterial = 2,
        AlwaysHideCheckmark = 4,
        All = -1,
    }

    readonly Panel checkmark;
    readonly TextStyle neutral, met, notMet;
    long? givenAmount;

    public ItemRequirementDisplay(ItemTransaction? needs = null, float size = 96) : base(size: size)
    {
        checkmark = Add(new Panel
        {
            Style = Plates.Pill with { Colors = Palette.Green, Shadow = 3 }, BlocksPointer = false, Active = false,
            Width = size * .42f, Height = size * .42f, AlignX = Align.End, AlignY = Align.Start,
            Children = [new SignView(SignShape.Tick, Palette.Green, size * .26f)],
        });
        neutral = TextStyles.On(Palette.Ink, size * .32f);
        met = TextStyles.On(Palette.Green, size * .32f);
        notMet = TextStyles.Lacking(size * .32f);
        Needs = needs;
    }

    /// <summary>It is compared with the inventory of <see cref="ItemDisplay.InventoryType"/>, and follows it.</summary>
    public ItemTransaction? Needs
    {
        get;
        set
        {
            field = value;
            givenAmount = null;
            Picture.Item = value?.Item;
            if (IsEnabled) Show();
        }
    }

    public Options Shown { get; set; }

    /// <summary>Items whose owned amount is never shown. By default coins and gems, which the HUD shows.</summary>
    public IReadOnlyCollection<InventoryItemData>? DoNotShowInventoryValueResources { get; init; }

    /// <summary>As of when it was last shown.</summary>
    public bool IsRequirementMet { get; private set; }

    public override void Setup(ItemTransaction shown) => Setup(shown, InventoryType, Shown);

    public void Setup(ItemTransaction required, InventoryTypes inventory, Options options = Options.Nothing)
    {
        InventoryType = inventory;
        Shown = options;
        Needs = required;
        Active = true;
    }

    /// <summary>For amounts that no inventory holds, such as what has been delivered so far.</summary>
    public void Setup(ItemTransaction required, long currentAmount, Options options = Options.Nothing)
    {
        Setup(required, InventoryType, options);
        givenAmount = currentAmount;
        IsRequirementMet = currentAmount >= required.Amount;
        if (IsEnabled) Show();
    }

    protected override void OnEnabled()
    {
        Listen<InventoryChangedEvent>(_ => Show());
        Show();
    }

    void Show()
    {
        if (Needs is not { } needed) return;
        var owned = givenAmount ?? InventoryType.ServiceOn(Stage).GetAmount(needed.Item);
        IsRequirementMet = owned >= needed.Amount;
        checkmark.Active = IsRequirementMet && !Shown.HasFlag(Options.AlwaysHideCheckmark);
        Amount.Style = Shown.HasFlag(Options.NotSetTextMaterial) ? neutral : IsRequirementMet ? met : notMet;
        Amount.Shows = !Shown.HasFlag(Options.HideAmount) && ShouldShowInventoryValue(needed.Item)
            ? Compare(owned, needed.Amount)
            : needed.Amount;
    }

    /// <summary>Two of four are "2/4".</summary>
    public static LocalizerParams Compare(long owned, long needed) =>
        LocalizerParams.CreateText("displays.need", owned, needed);

    bool ShouldShowInventoryValue(InventoryItemData item)
    {
        var constants = Get<IBalancingDataService>().Current.Constants;
        return !(DoNotShowInventoryValueResources ?? [constants.SoftCurrency, constants.HardCurrency]).Contains(item);
    }
}
