/*
 * Draws a fund's packages as a horizontal row of cards, each with an arrow to the next.
 * ShowGrowthFundPackages has the factory build the data, hands it to the recycling list and may
 * jump to the package that matters most. The list creates cells from one template and fills them
 * through Fill. A press on a cell's button goes through the list's claim callback, with the
 * container id of the data shown at that moment.
 */
using Kestrel.Tidewood.Design.Shop;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Shop.Ui;
using Kestrel.Tidewood.Game.Shop.Ui.Cards;
using Kestrel.Tidewood.Game.Ui.Displays;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Shop.GrowthFunds;

/// <summary>One package of a fund, and the arrow to the next.</summary>
sealed class GrowthFundCellView : ListCell<GrowthFundCellViewData>
{
    const float CardWidth = 216, ArrowSize = 36;

    readonly IconView icon = new(size: 144) { Margin = new(0, 0, 0, 45) };
    readonly Localizer amount = new() { Style = TextStyles.On(Palette.Violet, 42), AlignY = Align.End, MaxLines = 1 };
    readonly Localizer level = new() { Style = TextStyles.Heading, Height = 42, MaxLines = 1 };
    readonly Button collect = new() { Label = new Localizer("growthFund.collect"), Colors = Palette.Green };
    readonly OwnedLabel collected = new("growthFund.collected");
    readonly IconView padlock = new("lock", 57);
    /// <summary>
    /// The right margin of 36 - 9 = 27 leaves out most of the arrow, so the badge sits at the
    /// card's corner and not at the cell's.
    /// </summary>
    readonly AlertBadge badge = new() { Margin = new(0, -9, ArrowSize - 9, 0) };
    readonly SignView arrow = new(SignShape.Right, Palette.Orange, ArrowSize) { AlignX = Align.End };
    readonly TimelinePlayer highlight = new() { Wrap = WrapMode.Loop };
    readonly CardStage stage;
    readonly Card card;

    public GrowthFundCellView(Func<int, Task> claimAsync)
    {
        Width = CardWidth + ArrowSize;
        // Item is read at the press and not here: a recycled cell shows other packages later.
        collect.ActionAsync = () => claimAsync(Item.ResourceContainerId);
        // The refused press runs the same action, so the claim callback also has to handle a
        // package that is ready in a fund that isn't bought.
        collect.Refused = () => InBackground(collect.ActionAsync);
        stage = new(icon) { Grow = 1, Height = null, Children = [amount] };
        card = new()
        {
            Width = CardWidth, AlignX = Align.Start, Padding = 12, Spacing = 6,
            Children = [level, stage, new UiNode { Height = 78, Children = [collect, collected, padlock] }],
        };
        Children = [card, arrow, badge];
        highlight.Timeline = ShopTimelines.Hop(icon, every: 1.5f);
        Add(highlight);
    }

    protected override object IdentityOf(GrowthFundCellViewData data) => data.ResourceContainerId;

    /// <summary>
    /// Cells are reused, so each value is set for both outcomes; one set in a single case would
    /// stay for the next package. The state picks one of the collected label, the button and the
    /// padlock, and Unknown shows none of them.
    /// </summary>
    protected override void Fill(GrowthFundCellViewData data)
    {
        var state = data.GrowthFundPackageState;
        icon.Icon = data.IconReference;
        amount.Shows = data.AmountLocalizerParams;
        level.Shows = data.UnlockInfoLocalizerParams;
        collected.Active = state == GrowthFundPackageState.Collected;
        level.Active = !collected.Active;
        stage.Tint = collected.Active ? Tint.Grey : Tint.None;
        collect.Active = state == GrowthFundPackageState.ReadyToCollect;
        // The button appears once the level is reached, but is available only if the fund is
        // bought, too.
        collect.IsAvailable = data.ShowBadge;
        padlock.Active = state == GrowthFundPackageState.Locked;
        card.IsLocked = padlock.Active;
        // The reward stays in colour: it is what the player grows towards.
        stage.IsLocked = false;
        card.IsChosen = data.IsHighlighted;
        arrow.Active = !data.IsLastEntry;
        badge.Active = data.ShowBadge;
        highlight.PlayWhile(data.IsHighlighted);
    }
}

sealed class GrowthFundScrollerController : RecyclingList<GrowthFundCellViewData>
{
    /// <summary>
    /// Cells read this at the press, so it may be set or replaced after they are created. Without
    /// it a press does nothing.
    /// </summary>
    Func<int, Task>? claimCallback;

    public GrowthFundScrollerController()
    {
        var cell = new CellTemplate<GrowthFundCellViewData>(() =>
            new GrowthFundCellView(id => claimCallback?.Invoke(id) ?? Task.CompletedTask));
        Template = _ => cell;
        Direction = Axis.Horizontal;
        Padding = 18;
    }

    public void SetClaimCallback(Func<int, Task> claimAsync) => claimCallback = claimAsync;

    /// <param name="autoScroll">Jumps to the first package that is ready, or else the first locked one.</param>
    public void ShowGrowthFundPackages(OfferType growthFund, bool autoScroll)
    {
        List<GrowthFundCellViewData> packages = [];
        new GrowthFundCellViewDataFactory(Stage.Tools).FillGrowthFundCellViewData(growthFund, packages);
        Items = packages;
        // FindIndex gives -1 when there is no match. Collected, ready, locked focuses index 1;
        // collected, collected, locked focuses 2; with all collected there is no jump. The index
        // counts the cells shown, not the fund's packages.
        var focus = First(GrowthFundPackageState.ReadyToCollect);
        if (focus < 0) focus = First(GrowthFundPackageState.Locked);
        if (autoScroll && focus >= 0) _ = JumpToAsync(focus, at: .5f, ofCell: 0);

        int First(GrowthFundPackageState state) => packages.FindIndex(each => each.GrowthFundPackageState == state);
    }
}
