/*
 * Lays the looks out in a horizontal list that grows with its entries up to a limit, with one
 * template for looks and another for the information entry.
 */
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Scrolling;

namespace Kestrel.Tidewood.Game.Island.Ui.Skins;

sealed class SkinSelectScrollerController : RecyclingList<SkinSelectCellViewData>
{
    public const float CellWidth = 285;

    /// <summary>Part of a cell at the edge shows that the list goes on.</summary>
    const float MostCellsInSight = 5.4f, Gap = 21;

    public SkinSelectScrollerController(
        IReadOnlyList<SkinSelectCellViewData> entries, Func<SkinType?, bool> isSelected, Action<SkinType?> choose)
    {
        var look = new CellTemplate<SkinSelectCellViewData>(() => new SkinSelectCellView(isSelected, choose));
        var information = new CellTemplate<SkinSelectCellViewData>(() => new SkinInfoCellView());
        Direction = Axis.Horizontal;
        Padding = Gap;
        Spacing = Gap;
        // Each cell counts with one gap, plus a gap at the far end: two entries give 2 * 306 + 21
        // = 633, and from six on the width stays at 5.4 * 306 + 21 = 1673.4.
        Width = MathF.Min(entries.Count, MostCellsInSight) * (CellWidth + Gap) + Gap;
        Height = 405;
        AlignX = Align.Center;
        Template = entry => entry.ShouldDisplayInfo ? information : look;
        Items = entries;
    }
}
