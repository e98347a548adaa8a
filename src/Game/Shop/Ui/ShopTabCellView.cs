/*
 * Draws one tab of the shop's row and passes taps on. A cell can be filled again with another
 * tab's data, so Fill has to bring all that it shows up to date. The inner TabButton shows icon,
 * name and padlock, while the cell decides from its current Item what a tap or a refusal leads to.
 * ShopTabOfferProvider holds the tab's offer id and announces changes of it, for the badge.
 */
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Shop.Ui;

/// <summary>A tab with its icon above its name. A locked one is grey, and says when it opens.</summary>
sealed class ShopTabCellView : ListCell<ShopTabData>
{
    readonly TabButton button = new();
    readonly UiNode badge = new() { Margin = new(0, -9, -9, 0) };
    readonly ShopTabOfferProvider offerProvider;
    /// <summary>
    /// The tab whose badge is in place; null until the first Fill. It spares rebuilding the badge
    /// when the same tab is filled in again.
    /// </summary>
    ShopTab? badged;

    public ShopTabCellView(Action<ShopTab> select)
    {
        Width = 156;
        Children = [button, badge];
        offerProvider = Add(new ShopTabOfferProvider());
        button.Action = () =>
        {
            // Item is read at the tap, so the handler follows the cell to new data. A tap on the
            // open tab does nothing.
            if (!Item.IsSelected) select(Item.Tab);
        };
        button.Refused = () => Get<IFloatingTextService>().ShowText(button, Item.FloatingTextParams);
    }

    protected override object IdentityOf(ShopTabData data) => data.Tab;

    protected override void Fill(ShopTabData data)
    {
        button.Show(data);
        // Comes before the early return, because the offer can change while the tab, and so its
        // badge, stays the same.
        offerProvider.SetOfferId(data.OptionalBadgeRelatedOfferId);
        if (badged == data.Tab) return;
        badged = data.Tab;
        badge.DestroyChildren();
        if (data.Tab.Badge is { } create) badge.Add(create());
    }

    sealed class TabButton : PressArea
    {
        static readonly PlateStyle Open = Plates.Button(Palette.Orange, 33);

        readonly IconView icon = new(size: 60) { AlignY = Align.Start };
        readonly IconView padlock = new("lock", 36) { AlignX = Align.End, AlignY = Align.Start };
        readonly Localizer name = new() { AlignY = Align.End, MaxLines = 1 };
        bool isSelected;

        public TabButton()
        {
            Sound = "tab";
            Padding = new(9, 9, 9, 12);
            Children = [icon, name, padlock];
        }

        public void Show(ShopTabData data)
        {
            // Comes first, since the name's style below depends on isSelected, as does Look.
            SetLook(ref isSelected, data.IsSelected);
            icon.Icon = data.Tab.Icon;
            name.Shows = LocalizerParams.CreateText(data.Tab.TabTextKey);
            name.Style = isSelected ? TextStyles.On(Palette.Orange, 25) : TextStyles.Soft with { Size = 25 };
            padlock.Active = data.IsLocked;
            IsAvailable = !data.IsLocked;
        }

        protected override Picture Look(int width, int height) =>
            new Plate(width, height, isSelected ? Open : Plates.Tab);
    }
}

/// <summary>Tells the badge of a tab which growth fund the tab sells.</summary>
public sealed class ShopTabOfferProvider : Component
{
    /// <summary>With the previous id and the new one.</summary>
    public event Action<int, int>? OfferIdUpdated;

    /// <summary>0 = none.</summary>
    public int OfferId { get; private set; }

    public void SetOfferId(int offerId)
    {
        // The property already holds the new id when the event is raised. Going from 0 to 7 raises
        // it with 0 and 7; setting 7 again raises nothing.
        var previous = OfferId;
        OfferId = offerId;
        if (previous != offerId) OfferIdUpdated?.Invoke(previous, offerId);
    }
}
