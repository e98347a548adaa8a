/*
 * Shows one gain or loss as an icon with a text. DisplayTransaction keeps the change, and Show
 * turns it into text: at once if the row is enabled, otherwise from OnEnabled, so a change may be
 * given before the row is in use.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Data.Displays;

/// <summary>What something brings or takes, in a line: an icon and "+5 Islanders" or "−2 Happiness".</summary>
public sealed class ItemTransactionDisplay : Row
{
    readonly ItemIcon icon;
    readonly Localizer text = new();
    ItemTransaction? shown;

    public ItemTransactionDisplay(ItemTransaction? change = null, float size = 54)
    {
        icon = new(size: size);
        Spacing = 9;
        Align = Align.Center;
        Children = [icon, text];
        if (change is { } given) DisplayTransaction(given);
    }

    /// <summary>Off where there is only room for "+5".</summary>
    public bool ShowsName { get; init; } = true;

    public InventoryTypes InventoryType { init => icon.InventoryType = value; }

    public void DisplayTransaction(ItemTransaction change)
    {
        shown = change;
        icon.Item = change.Item;
        Active = true;
        if (IsEnabled) Show();
    }

    public void DisableDisplay() => Active = false;

    protected override void OnEnabled() => Show();

    void Show()
    {
        if (shown is not { } change) return;
        var design = Get<IBalancingDataService>().Current;
        var item = design.Items.Find(change.Item);
        // An item that isn't found in the design data hides the icon and clears the text.
        icon.Active = item is not null;
        // The sign lies in the choice of key, so the texts get the bare amount: −2 becomes
        // displays.namedLoss with 2. The name gets the amount as well.
        var amount = Math.Abs(change.Amount);
        text.Shows = item is null ? null
            : !ShowsName ? SignedAmount.Of(change.Amount)
            : LocalizerParams.CreateText(
                change.Amount < 0 ? "displays.namedLoss" : "displays.namedGain",
                LocalizerParams.CreateText(design.NameKey(item), amount), amount);
    }
}
