using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Game.Core;

namespace Kestrel.Tidewood.Game.Shop;

/// <summary>A tab of the shop, by the name that offers and tracking know it by.</summary>
public sealed record ShopTabIdentifier(string TabName)
{
    public static readonly ShopTabIdentifier
        SpecialOffers = new("SpecialOffers"), HardCurrency = new("HardCurrency"), SoftCurrency = new("SoftCurrency"),
        DailyDeals = new("DailyDeals"), HotDeals = new("HotDeals"), ThemedEvent = new("ThemedEvent"),
        SkinMerchant = new("SkinMerchant"), FishingMerchant = new("FishingMerchant"),
        MysteryIsland = new("MysteryIsland"), GuildFunds = new("GuildFunds");
}

/// <summary>
/// What the shop shows under an identifier. It is listed while an offer names it, or while
/// <see cref="IsListed"/> says so. Its texts are "shop.tabs.NAME" and, for what Pim says there, "shop.pim.NAME".
/// </summary>
/// <param name="ContentReference">Builds its page, anew each time it is chosen.</param>
public sealed record ShopTab(ShopTabIdentifier Identifier, string Icon, int SortOrder, Func<UiNode> ContentReference)
{
    const string OrderTestGroup = "shop_tab_order";

    public int SortOrder { get; private set; } = SortOrder;

    /// <summary>
    /// Like all that depends on deals and offers, it is asked for each time: test groups have their own.
    /// </summary>
    public Func<int> UnlockLevel { get; init; } = () => 0;

    /// <summary>Its place for the test group that sees another order.</summary>
    public int SortOrderAbTest { get; set; } = SortOrder;

    /// <summary>The counters above the shop while it is chosen; four at most.</summary>
    public Func<IReadOnlyList<RestrictedDisplayResources>> RestrictedDisplayResources { get; init; } = () => [];

    /// <summary>A tab of offers that is there even while it has none.</summary>
    public bool IsPermanent { get; init; }

    public Func<bool> IsListed { get; init; } = () => false;

    /// <summary>Lies over its button, below a <see cref="Ui.ShopTabOfferProvider"/>.</summary>
    public Func<UiNode>? Badge { get; init; }

    public string TabTextKey => $"shop.tabs.{Identifier.TabName}";

    public void UpdateSortOrder(int sortOrder) => SortOrder = sortOrder;

    public void UpdateAbTestSortOrder(int sortOrder) => SortOrderAbTest = sortOrder;

    public int GetSortOrder(string abTestGroup) =>
        OrderTestGroup.Equals(abTestGroup, StringComparison.OrdinalIgnoreCase) ? SortOrderAbTest : SortOrder;
}

/// <summary>A counter that shows while the requirements are met and the resource's event, if any, runs.</summary>
public sealed record RestrictedDisplayResources(InventoryItemData Resource, Requirements? DisplayRequirements = null);

public static class ShopSetup
{
    public static void ShopTab(this GameSetup game, ShopTab tab) => game.Add(tab);

    /// <summary>For what is sold in a dialog of its own: whoever asks for that tab gets the dialog.</summary>
    public static void ShopTabElsewhere(this GameSetup game, ShopTabIdentifier tab, Func<Task> openAsync) =>
        game.Add(new ShopTabElsewhere(tab, openAsync));
}

sealed record ShopTabElsewhere(ShopTabIdentifier Tab, Func<Task> OpenAsync);
