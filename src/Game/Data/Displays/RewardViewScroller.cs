using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Scrolling;

namespace Kestrel.Tidewood.Game.Data.Displays;

/// <summary>
/// What the player gets, side by side; four things stand in two rows. More than there is room for can be scrolled.
/// </summary>
public sealed class RewardViewScroller : UiNode
{
    const float Length = 126, SizeInSquare = 69;

    readonly RecyclingList<ItemTransaction, Cell> list;
    readonly ItemDisplay[] square = [.. Enumerable.Range(0, 4).Select(_ => new ItemDisplay(size: SizeInSquare))];
    readonly Grid squareHolder;

    public RewardViewScroller(float spacing = 12)
    {
        list = new() { Direction = Axis.Horizontal, Gather = Align.Center, Spacing = spacing, Height = Length };
        squareHolder = new() { Spacing = new(45, 0), Align = Align.Center, Active = false, Children = square };
        Children = [list, squareHolder];
    }

    /// <summary>Where there is room for it, four things stand in line, too.</summary>
    public bool IsAlwaysInLine { get; init; }

    public IReadOnlyList<ItemTransaction> Items
    {
        set
        {
            var isSquare = value.Count == square.Length && !IsAlwaysInLine;
            squareHolder.Active = isSquare;
            list.Active = !isSquare;
            list.Items = value;
            list.Scroll = 0;
            if (!isSquare) return;
            foreach (var (display, reward) in square.Zip(value)) display.Shows = reward;
        }
    }

    /// <summary>Sold out, or claimed before.</summary>
    public bool IsGone { set => Tint = value ? Tint.Grey : Tint.None; }

    sealed class Cell : ListCell<ItemTransaction>
    {
        readonly ItemDisplay display = new();

        public Cell()
        {
            Width = Length;
            Children = [display];
        }

        protected override void Fill(ItemTransaction item) => display.Shows = item;
    }
}
