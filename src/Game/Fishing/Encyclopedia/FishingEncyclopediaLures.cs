/*
 * Shows up to four favourite lures of a fish in a fixed row of cells. Setup asks the service for
 * the list, in which null marks a lure not yet discovered, and resolves each id through the design
 * data to the item that is displayed. Each cell then picks its look and its tooltip by whether it
 * was given an item.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Fishing;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Ui.Tooltips;
using static Kestrel.Tidewood.Game.Ui.Localization.LocalizerParams;

namespace Kestrel.Tidewood.Game.Fishing.Encyclopedia;

/// <summary>The lures that a fish likes best. Each is a question mark until it has caught that fish.</summary>
sealed class FishingEncyclopediaLures : Row
{
    readonly FishingEncyclopediaLureCellView[] cells = [new(), new(), new(), new()];

    public FishingEncyclopediaLures()
    {
        Spacing = 9;
        Gather = Align.Center;
        Children = cells;
    }

    public void Setup(Id<FishableType> fish)
    {
        var design = Get<IBalancingDataService>().Current;
        // The result can be ignored: on failure the list is empty, and the loop then hides all the
        // cells.
        Get<IFishingEncyclopediaService>().TryGetLureIds(fish, out var lures);
        foreach (var (index, cell) in cells.Index())
        {
            // With three lures, the cells 0 to 2 are shown and cell 3 is hidden. A fifth lure
            // would have no cell.
            cell.Active = index < lures.Count;
            cell.Setup(design.Resources.Find(design.FishingLures.Find(lures.ElementAtOrDefault(index))?.LureId));
        }
    }
}

sealed class FishingEncyclopediaLureCellView : Panel
{
    readonly IconView icon = new(size: 48);
    readonly Label unknown = new() { Text = "?", Style = TextStyles.Soft with { Size = 38 } };
    ResourceType? lure;

    public FishingEncyclopediaLureCellView()
    {
        Width = 66;
        Height = 66;
        Children = [icon, unknown];
        // Passes the method and not its result, since no lure is set yet. Explain reads the field
        // when it is called.
        Add(new TooltipController(Explain));
    }

    /// <param name="discovered">Null while it is undiscovered.</param>
    public void Setup(ResourceType? discovered)
    {
        lure = discovered;
        icon.Icon = lure?.Icon ?? "";
        unknown.Active = lure is null;
        Style = lure is null ? Plates.LockedCard : Plates.Card;
    }

    TooltipTitleDescAndIcon Explain() => lure is null
        ? new(CreateText("encyclopedia.unknownLure"), CreateText("encyclopedia.unknownLure.description"), "hook")
        : new(CreateText(lure.NameKey()), CreateText(lure.DescriptionKey()), lure.Icon);
}
