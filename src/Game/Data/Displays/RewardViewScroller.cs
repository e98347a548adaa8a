using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Scrolling;

namespace Kestrel.Tidewood.Game.Data.Displays;

/// <summary>What the player gets, side by side. More than there is room for can be scrolled.</summary>
public sealed class RewardViewScroller : RecyclingList<ItemTransaction>
{
    public RewardViewScroller(params IReadOnlyList<ItemTransaction> rewards)
    {
        var cell = new CellTemplate<ItemTransaction>(() => new Cell());
        Template = _ => cell;
        Direction = Axis.Horizontal;
        Gather = Align.Center;
        Spacing = 12;
        Height = Cell.Length;
        Items = rewards;
    }

    /// <summary>Sold out, or claimed before.</summary>
    public bool IsGone { set => Tint = value ? Tint.Grey : Tint.None; }

    sealed class Cell : ListCell<ItemTransaction>
    {
        public const float Length = 126;

        readonly ItemDisplay display = new();

        public Cell()
        {
            Width = Length;
            Children = [display];
        }

        protected override void Fill(ItemTransaction item) => display.Shows = item;
    }
}
