/*
 * Turns the presents in the player's inventory into sorted rows and shows each row in a cell of a
 * recycled list. Held reads the inventory once, so its rows don't follow later changes. Fill
 * overwrites whatever the cell showed before. A tap passes on the cell itself, so the receiver can
 * read both its current item and its place in the window.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Quests.Friendships.Dialogs;

/// <param name="IsAvailable">Whether the resident wants it.</param>
sealed record NpcPresentInventoryCellViewData(NpcPresentType Present, long StoredAmount, bool IsAvailable)
{
    public static IReadOnlyList<NpcPresentInventoryCellViewData> Held(
        DesignData design, IInventoryService inventory, Id<NpcType> npc)
    {
        List<NpcPresentInventoryCellViewData> cells = [];
        // An item that the design data doesn't know as a present is logged and left out, so one
        // bad entry doesn't cost the player the rest of the list.
        foreach (var (item, amount) in inventory.AllOf(InventoryGroupType.NpcPresents))
            if (design.Items.Find(item) is NpcPresentType present)
                cells.Add(new(present, amount, present.IsWantedBy(npc)));
            else
                Log.Error<NpcPresentInventoryCellViewData>(
                    $"Skipped npc present item with id {item.Id} because it is not defined in balancing");
        // The id breaks ties, so the order doesn't depend on the inventory's: two presents of 5
        // points with ids 9 and 4 come as 4, then 9.
        return [.. cells.OrderBy(cell => cell.Present.Points).ThenBy(cell => cell.Present.Id.Value)];
    }
}

/// <summary>One kind of present. An unwanted one is grey, but can still be looked at.</summary>
sealed class NpcPresentInventoryCellView : ListCell<NpcPresentInventoryCellViewData>
{
    readonly IconView icon = new(size: 117);
    readonly Localizer amount = new() { Style = TextStyles.Number };
    readonly Card card;

    public NpcPresentInventoryCellView(Action<NpcPresentInventoryCellView> clicked)
    {
        Height = 198;
        card = new() { Spacing = 3, Gather = Align.Center, BlocksPointer = false, Children = [icon, amount] };
        Add(new PressArea { Action = () => clicked(this), Children = [card] });
    }

    /// <summary>
    /// The amount and the grey state are no part of the identity, so a row with a new amount still
    /// counts as the same present.
    /// </summary>
    protected override object IdentityOf(NpcPresentInventoryCellViewData item) => item.Present;

    protected override void Fill(NpcPresentInventoryCellViewData item)
    {
        icon.Icon = item.Present.Icon;
        amount.Shows = item.StoredAmount;
        // Both cases are set because cells are reused: one that was grey for its last item would
        // otherwise stay grey.
        card.Tint = item.IsAvailable ? Tint.None : Tint.Grey;
    }
}
