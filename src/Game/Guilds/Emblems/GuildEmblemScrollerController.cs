/*
 * Offers the options of one inventory group in a snapping list and tracks which one is chosen.
 * ShowEmblemOptions fills the list; before that, nothing is selected. Arrows and pressed cells
 * scroll first and select once the jump succeeds, while the list itself selects through its
 * Snapped callback. Both ways end in SetSelectedIndex, which refreshes the cells and raises
 * SelectionUpdated.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

using static Kestrel.Tidewood.Game.Ui.Localization.LocalizerParams;

namespace Kestrel.Tidewood.Game.Guilds.Emblems;

/// <summary>The options for one part of an emblem. The one in the middle is chosen.</summary>
sealed class GuildEmblemScrollerController : Row
{
    const float AutomaticScrollSeconds = .22f;

    readonly Id<InventoryGroupType> group;
    readonly RecyclingList<GuildEmblemCellViewData> list;
    readonly Localizer position = new() { Style = TextStyles.Soft with { EvenDigits = true } };

    /// <summary>The arrows count from where the list is heading, so that quick presses add up.</summary>
    int selectedIndex = -1, headingFor;

    int colorId;

    /// <param name="lookOf">How an option is shown, by its id and the chosen colour.</param>
    public GuildEmblemScrollerController(
        string title, Id<InventoryGroupType> group, Func<int, int, GuildVisualParam> lookOf)
    {
        this.group = group;
        // The lambdas read selectedIndex and colorId when a cell is filled, so one template serves
        // every choice and colour.
        var cell = new CellTemplate<GuildEmblemCellViewData>(() => new GuildEmblemCellView(
            Choose, index => index == selectedIndex, id => lookOf(id, colorId)));
        list = new()
        {
            Direction = Axis.Horizontal, Template = _ => cell, Snaps = true, Snapped = SetSelectedIndex, Spacing = 6,
        };
        Height = 162;
        Spacing = 12;
        Children =
        [
            new Column { Width = 150, Gather = Align.Center, Children = [new Localizer(title), position] },
            new SignButton(SignShape.Left, Palette.Blue) { AlignY = Align.Center, Action = () => Step(-1) },
            new Panel { Style = Plates.Tray, Width = 804, Children = [list] },
            new SignButton(SignShape.Right, Palette.Blue) { AlignY = Align.Center, Action = () => Step(1) },
        ];
    }

    public event Action? SelectionUpdated;

    /// <summary>Null if there are no options.</summary>
    public GuildEmblemCellViewData? Selected => list.Items.ElementAtOrDefault(selectedIndex);

    public bool TryGetSelectedEmblemResourceId(out int resourceId)
    {
        resourceId = Selected?.ResourceId ?? -1;
        return Selected is not null;
    }

    /// <summary>An id that isn't among the options selects the first.</summary>
    public void ShowEmblemOptions(int selectedId, int selectedColorId)
    {
        var design = Get<IBalancingDataService>().Current;
        // This is only logged: the options still appear, and emblems draw an unknown colour in
        // white.
        if (!design.TryGetColorForId(selectedColorId, out _))
            Log.Error<GuildEmblemScrollerController>($"Did not find color for resourceId {selectedColorId}");
        // Set before the items, because the cells are tinted with it as they are filled.
        colorId = selectedColorId;
        var owned = Get<IGuildInventoryService>();
        // An option is open if it is one of the guild's default items or at least one is owned.
        list.Items =
        [
            .. design.InventoryItems(group).Select(item => new GuildEmblemCellViewData(
                item.Id, IsLocked: !design.Guild.GuildEmblemDefaultItem.Contains(item) && owned.GetAmount(item) < 1)),
        ];
        // Without a match FirstOrDefault yields an empty pair, whose index is 0. If the list is
        // empty, index 0 is set as well, but Selected stays null.
        SetSelectedIndex(list.Items.Index().FirstOrDefault(option => option.Item.ResourceId == selectedId).Index);
        InBackground(() => list.JumpToAsync(selectedIndex, at: .5f));
    }

    void Step(int by)
    {
        // Adding the count keeps the remainder from being negative: with 8 options, a step back
        // from 0 gives (0 - 1 + 8) % 8 = 7.
        if (list.Items.Count > 0) Choose((headingFor + by + list.Items.Count) % list.Items.Count);
    }

    void Choose(int index) => InBackground(() => SelectEmblemOptionAsync(index));

    async Task SelectEmblemOptionAsync(int index)
    {
        headingFor = index;
        // If the jump fails, the heading falls back to the selection, but only if no later call
        // has set another heading in the meantime.
        if (await list.JumpToAsync(index, AutomaticScrollSeconds, at: .5f)) SetSelectedIndex(index);
        else if (headingFor == index) headingFor = selectedIndex;
    }

    void SetSelectedIndex(int index)
    {
        headingFor = index;
        // An unchanged index ends here, so listeners hear only of real changes. The heading is
        // updated even then, as the list may have come back to where it was.
        if (index == selectedIndex) return;
        selectedIndex = index;
        list.Refresh();
        position.Shows = CreateText("guildDialog.divider", index + 1, list.Items.Count);
        SelectionUpdated?.Invoke();
    }
}
