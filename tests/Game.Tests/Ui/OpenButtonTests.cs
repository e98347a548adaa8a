/*
 * Tests the buttons that open web pages or the shop. Two tests press buttons inside a TestIsland
 * and watch the recorded addresses and the dialogs; the other two call the static AddressOf and
 * ChooseTab directly with small made-up data, so they need no island.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Ui.Scenes;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Profile;
using Kestrel.Tidewood.Game.Shop;
using Kestrel.Tidewood.Game.Ui.Buttons;
using Kestrel.Tidewood.Game.Ui.Dialogs;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Tests.Ui;

public sealed class OpenButtonTests
{
    [Fact]
    public void Only_an_https_page_opens_and_in_the_players_language()
    {
        var opened = new List<string>();
        // The link opener is replaced by one that records its last argument and reports success,
        // so the list shows what would have been opened.
        using var island = new TestIsland(configure: options => options with
        {
            Links = new((_, arguments) =>
            {
                opened.Add(arguments[^1]);
                return Task.FromResult(true);
            }),
        });
        island.Get<ILocalizationService>().TrySetLanguage("de-DE");
        Press(new OpenLocalizedUrl("gallery.sampleUrl"));
        Press(new OpenCommunityPage());
        // The community page has raised no dialog by now, and the final list shows that it opened
        // nothing either; the http address that follows does raise one.
        Assert.Null(island.Player.Find<SingleButtonDialog>());
        Press(new OpenLocalizedUrl("http://localhost/"));
        Assert.NotNull(island.Player.Find<SingleButtonDialog>());
        Assert.Equal(["https://example.org/de/"], opened);

        void Press(Button button)
        {
            island.Player.Click(island.Player.Ui[UiStackingCategory.Hud].Add(button));
            island.Player.RunFor(1);
            button.Destroy();
        }
    }

    [Theory]
    [InlineData("https://example.org/me", "a&b", "https://example.org/me?wid=a%26b")]
    [InlineData("https://example.org/me", "", null)]
    [InlineData("", "7", null)]
    public void The_community_page_needs_an_endpoint_and_an_id(string endpoint, string pageId, string? address) =>
        Assert.Equal(address, OpenCommunityPage.AddressOf(endpoint, pageId));

    [Theory]
    [InlineData(1, 0, 0, "DailyDeals")]
    [InlineData(1, 2, 0, "HotDeals")]
    [InlineData(1, 2, 2, "DailyDeals")]
    [InlineData(9, 2, 0, "DailyDeals")]
    public void The_hot_deals_open_if_only_they_still_sell_the_present(
        int npc, int boughtDaily, int boughtHot, string tab)
    {
        var present = new NpcPresentType { Id = new(1), Name = "shell", NpcIds = [new(1)] };
        // Ids 3 and 4 tie the two deals to the purchase records passed to ChooseTab.
        var design = new DesignData
        {
            NpcPresents = [present],
            DailyDeals = [new() { Id = new(3), Name = "daily", Reward = new(present.Item, 1) }],
            HotDeals = [new() { Id = new(4), Name = "hot", Reward = new(present.Item, 1) }],
        };
        // Daily deals win while they have stock. With 2 of 2 bought there and 0 of 2 in the hot
        // deals the choice is HotDeals; with 2 of 2 in both it falls back to DailyDeals. Npc 9 is
        // not in NpcIds, so it gets DailyDeals although only the hot deal is left.
        var chosen = OpenDealsFromPresents.ChooseTab(design, new(npc),
            [new() { DailyDealContainerId = 3, TempPurchaseAmount = boughtDaily, TempMaxPurchaseAmount = 2 }],
            [new() { HotDealContainerId = 4, TempPurchaseAmount = boughtHot, TempMaxPurchaseAmount = 2 }]);
        Assert.Equal(tab, chosen.TabName);
    }

    [Fact]
    public void The_dialogs_about_presents_make_way_for_the_shop()
    {
        using var island = new TestIsland();
        var owner = island.Finish(island.Get<Gallery>().ShowAsync("links/present deals"));
        var parent = new ConfirmDialog("navigation.exit");
        var button = owner.Find<OpenDealsFromPresents>()!;
        button.SetParentAndCurrentCompletionSource(owner, parent);
        island.Player.Click(button);
        // The wait is the check: both dialogs have to end after one click.
        island.Finish(Task.WhenAll(owner.Ended, parent.Ended));
    }
}
