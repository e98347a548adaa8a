/*
 * Two horizontal lists that recycle their cells: one with two lanes for single rewards, one with a
 * single row for bundles and the season pass. Each picks a cell template by the type of the entry,
 * and reports a cell's tracking info to the shop tracking service when the cell is shown.
 */
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Scrolling;

namespace Kestrel.Tidewood.Game.Shop.Ui.Cards;

/// <summary>Two rows of cards. Each card that comes into sight is tracked.</summary>
sealed class SingleRewardOfferPairScroller : RecyclingList<ASingleRewardOfferViewDataEntry>
{
    static readonly CellTemplate<ASingleRewardOfferViewDataEntry>
        Offer = new(() => new SingleRewardOfferView()),
        Offerwall = new(() => new OfferwallEntryPointCellView()) { FillsLine = true };

    public SingleRewardOfferPairScroller()
    {
        Template = TemplateOf;
        Direction = Axis.Horizontal;
        // SortListHorizontally pairs its entries for two lanes, so a change here must be made
        // there as well.
        Lanes = 2;
        Gather = Align.Center;
        Padding = 18;
        Spacing = 10;
        CellShown = cell => Get<IShopTrackingService>().LoadGamePackage(cell.Item.TrackingInfo);
    }

    /// <summary>
    /// Set by the object initializer, after the constructor has run, which is why TemplateOf reads
    /// it for each entry.
    /// </summary>
    public bool HasOfferwallEntryPoint { get; init; }

    /// <summary>
    /// Entries that can't be shown are logged and still get the offer template, since the list
    /// needs one. SingleRewardOfferView treats an entry that isn't an offer as a ghost, so the
    /// place stays empty instead of breaking the list.
    /// </summary>
    CellTemplate<ASingleRewardOfferViewDataEntry> TemplateOf(ASingleRewardOfferViewDataEntry entry)
    {
        if (entry is SingleRewardOfferViewData) return Offer;
        if (entry is OfferwallEntryPointData && HasOfferwallEntryPoint) return Offerwall;
        Log.Error<SingleRewardOfferPairScroller>(entry is OfferwallEntryPointData
            ? "Tried to get offerwall entry point cell view, but scroller has _hasOfferwallEntryPoint set to false"
            : $"Tried to get cell view for unhandled data entry type {entry.GetType().Name}");
        return Offer;
    }
}

/// <summary>One row of tall cards. Each card that comes into sight is tracked.</summary>
sealed class SpecialRewardOfferScroller : RecyclingList<ASpecialRewardOfferViewData>
{
    static readonly CellTemplate<ASpecialRewardOfferViewData>
        Bundle = new(() => new Cell<SpecialRewardOfferView>()),
        SeasonPass = new(() => new Cell<SeasonPassSpecialOfferView>());

    public SpecialRewardOfferScroller()
    {
        // Whatever isn't a season pass gets the bundle cell, whose view logs data of a type it
        // can't show.
        Template = entry => entry is SeasonPassSpecialOfferViewData ? SeasonPass : Bundle;
        Direction = Axis.Horizontal;
        Gather = Align.Center;
        Padding = 18;
        Spacing = 10;
        CellShown = cell => Get<IShopTrackingService>().LoadGamePackage(cell.Item.TrackingInfo);
    }

    /// <summary>
    /// The views are cards and not list cells, so this wraps one and passes the data on. The new()
    /// constraint asks each view for a public constructor without parameters.
    /// </summary>
    sealed class Cell<TView> : ListCell<ASpecialRewardOfferViewData> where TView : ASpecialOfferView, new()
    {
        readonly TView view = new();

        public Cell()
        {
            Width = 417;
            Children = [view];
        }

        protected override void Fill(ASpecialRewardOfferViewData data) => view.SetData(data);
    }
}
