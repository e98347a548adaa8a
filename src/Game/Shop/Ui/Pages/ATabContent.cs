using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Shop.Ui.Pages;

/// <summary>A page of the shop: a tray with a list of cards, or with a note on why there are none.</summary>
abstract class ATabContent<TEntry> : Column
{
    readonly RecyclingList<TEntry> list;
    readonly Localizer noteText = new() { Style = TextStyles.Soft with { Size = 32 } };
    readonly IconView noteIcon = new(size: 150);
    readonly Column note;

    protected ATabContent(ShopTabIdentifier tab, RecyclingList<TEntry> list)
    {
        Tab = tab;
        this.list = list;
        Spacing = 9;
        note = new() { Active = false, Align = Align.Center, Spacing = 18, Children = [noteIcon, noteText] };
        Children = [new Panel { Style = Plates.Tray, Grow = 1, Children = [list, note] }, new ScrollBar(list)];
    }

    protected ShopTabIdentifier Tab { get; }

    protected bool HasCards => list.Items.Count > 0;

    /// <summary>The list keeps its place, so that it doesn't jump after a purchase.</summary>
    protected void Show(IReadOnlyList<TEntry> entries)
    {
        note.Active = false;
        list.Items = entries;
        Get<IShopTrackingService>().ViewLoaded(Tab);
    }

    /// <summary>For pages of packages: shows them now, and from their start again whenever they change.</summary>
    protected void FollowPackages(Action refresh)
    {
        Listen<OfferPackageUpdatedEvent>(_ =>
        {
            refresh();
            list.Scroll = 0;
        });
        refresh();
    }

    protected void ShowNote(string icon, string textKey)
    {
        list.Items = [];
        note.Active = true;
        noteIcon.Icon = icon;
        noteText.Shows = LocalizerParams.CreateText(textKey);
    }
}
