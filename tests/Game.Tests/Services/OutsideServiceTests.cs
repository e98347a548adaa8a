using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Progression.Levels;
using Kestrel.Tidewood.Game.Progression.Unlocks;
using Kestrel.Tidewood.Game.Services;
using Kestrel.Tidewood.Game.Services.Adverts;
using Kestrel.Tidewood.Game.Services.Attribution;
using Kestrel.Tidewood.Game.Services.Cloud;
using Kestrel.Tidewood.Game.Services.Consent;
using Kestrel.Tidewood.Game.Services.Offerwall;
using Kestrel.Tidewood.Game.Services.Shell;
using Kestrel.Tidewood.Game.Services.Support;
using Kestrel.Tidewood.Game.Services.Support.Ui;
using Kestrel.Tidewood.Game.Shop;
using Kestrel.Tidewood.Game.Shop.Billing;
using Kestrel.Tidewood.Game.Ui.Elements;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Tests.Services;

public sealed class OutsideServiceTests
{
    /// <summary>
    /// An empty set of values, as opposed to null: the support test reports the same event with
    /// both and only this one may raise the badge.
    /// </summary>
    static readonly Dictionary<string, object> NoValues = [];

    [Theory]
    [InlineData(nameof(LayerFault.ReportsError))]
    [InlineData(nameof(LayerFault.Throws))]
    [InlineData(nameof(LayerFault.NeverAnswers))]
    public void The_game_starts_and_goes_on_whatever_the_services_do(string fault)
    {
        using var island = new TestIsland(connects: false);
        island.Get<LocalConsentPlatform>().Choices.SetConsentStatus(ConsentCategory.Attribution, true);
        // All three services get the same fault at once, so the start has to survive them
        // together.
        island.Get<LocalAttribution>().Fault = island.Get<LocalSupportDesk>().Fault =
            island.Get<LocalCloudProvider>().DependencyFault = Enum.Parse<LayerFault>(fault);
        island.Connect();
        island.Events.SendEvent(new PlayerLevelUpEvent(1));

        // Must finish with false even if the desk never answers, so the check cannot simply wait
        // for the desk.
        Assert.False(island.Finish(island.Get<ISupportDeskService>().CheckForUnreadSupportMessagesAsync()));
        Assert.Contains(island.Lines, line => line.Contains("not sending token to server"));
        Assert.DoesNotContain(island.Errors, error => error.StartsWith("[GameStart]"));
        island.Errors.Clear();
    }

    /// <summary>
    /// Counts 1 and 25 have an event of their own, padded to two digits as in n01. Counts 21 and 55
    /// have none, so null stands for no such event.
    /// </summary>
    [Theory]
    [InlineData(1, "attr_purchase_n01")]
    [InlineData(25, "attr_purchase_n25")]
    [InlineData(21, null)]
    [InlineData(55, null)]
    public void A_purchase_is_attributed_with_its_count_and_price_point(int count, string? counted)
    {
        using var island = new TestIsland();
        island.Allow(ConsentCategory.Attribution);
        var product = new PaymentPackage("gems_small_199") { PriceFormatted = "1,99 €", CurrencyCode = "EUR" };
        island.Events.SendEvent(new OfferPurchaseValidatedEvent(new(new(product, "1", "1"), "7"), 9, count));

        string?[] expected = ["attr_purchase", counted, "attr_purchase_9_199"];
        // OfType drops the null. With count 25 three names are expected, with count 21 only
        // attr_purchase and attr_purchase_9_199.
        Assert.Equal(expected.OfType<string>(), island.Recorded("attribution", "name"));
        Assert.Contains("\"customer\":\"1-72-251-1\"", island.Records("attribution")[0]);
        // The price is shown with a decimal comma and a currency sign, "1,99 €", but has to be
        // recorded as the plain number 1.99.
        Assert.Contains("\"attr_revenue\":\"1.99\"", island.Records("attribution")[0]);
    }

    /// <summary>
    /// A timestamp that is no number is left out, yet the message itself is still tracked as
    /// received and opened. A message that was not opened leaves no record, whatever its timestamp.
    /// </summary>
    [Theory]
    [InlineData(true, "1700", true)]
    [InlineData(true, "abc", false)]
    [InlineData(false, "1700", false)]
    public void Only_an_opened_push_message_is_tracked(bool wasOpened, string timestamp, bool keepsTimestamp)
    {
        using var island = new TestIsland();
        island.Allow(ConsentCategory.Performance);
        island.Get<LocalCloudProvider>().Deliver(
            new(new Dictionary<string, string> { ["categoryId"] = "1", ["deliveryTimestamp"] = timestamp }, wasOpened));
        Assert.Equal(wasOpened ? ["Received", "Opened"] : [], island.Recorded("tracking", "actionType"));
        Assert.Equal(keepsTimestamp, island.Recorded("tracking", "timestamp").Contains("1700"));
    }

    [Theory]
    [InlineData(true, true, "install-7", "advert-8")]
    [InlineData(true, false, "install-7", "")]
    [InlineData(false, true, "", "")]
    public void The_first_login_names_installation_and_machine_only_with_consent(
        bool isAllowed, bool hasAdvertisingId, string installation, string machine)
    {
        using var island = new TestIsland(connects: false);
        island.Get<LocalConsentPlatform>().Choices.SetConsentStatus(ConsentCategory.Attribution, isAllowed);
        island.Get<LocalConsentPlatform>().Choices.SetConsentStatus(ConsentCategory.AdNetwork, isAllowed);
        island.Get<LocalAttribution>().AttributionId = "install-7";
        island.Get<LocalAdvertisingIdClient>().Id = "advert-8";
        // The id stays set while the client throws, so the login must cope with the failure and
        // still carry the installation.
        if (!hasAdvertisingId) island.Get<LocalAdvertisingIdClient>().Fault = LayerFault.Throws;
        LoginRequest? sent = null;
        // The callback keeps the request that is really sent. It has to be added before Connect,
        // or sent would still be null below.
        island.Get<GameSetup>().AddToLogin(login => sent = login);
        island.Connect();
        Assert.Equal((installation, machine), (sent!.AttributionId, sent.AdvertisingId));
    }

    [Fact]
    public void Support_is_reached_from_the_settings_and_its_messages_show_as_a_badge()
    {
        using var island = new TestIsland();
        var (player, desk) = (island.Player, island.Get<LocalSupportDesk>());
        var gear = player.Wait<Button>(button => button.Icon == "gear");
        desk.UnreadMessages = 3;
        desk.Report("agentMessageReceived", null);
        Assert.Null(gear.Find<CountBadge>());
        desk.Report("agentMessageReceived", NoValues);
        Assert.NotNull(gear.Find<CountBadge>());

        player.Click(gear);
        player.Click(player.Wait<OpenSupportButton>());
        player.Click(player.Wait<SupportDialog>().FindControl("support.copy")!);
        player.Until(() => island.Get<IClipboard>().ReadAsync().Result == "Version 1.2.3, player 1");
        Assert.Equal("ALWAYS", desk.Configuration!["enableContactUs"]);

        // From here on the desk never answers, so the first check is still open when the second
        // begins. Both have to end with false, and the counter may rise by one only: the second
        // check joins the first instead of asking again.
        desk.Fault = LayerFault.NeverAnswers;
        var (support, before) = (island.Get<ISupportDeskService>(), desk.CountRequests);
        var both = island.Start(() =>
            Task.WhenAll(support.CheckForUnreadSupportMessagesAsync(), support.CheckForUnreadSupportMessagesAsync()));
        Assert.Equal([false, false], island.Finish(both));
        Assert.Equal(before + 1, desk.CountRequests);
    }

    [Fact]
    public void Without_a_desk_support_is_the_servers_help_page()
    {
        var opened = "";
        // Opens nothing: the delegate keeps the last argument, which holds the address, and the
        // test reads it from opened.
        var links = new Links((_, arguments) => Task.FromResult((opened = arguments[^1]) != ""));
        using var island = new TestIsland(connects: false, configure: options => options with { Links = links });
        // Has to be set before Connect, since the start decides whether there is a desk.
        island.Get<LocalSupportDesk>().IsAvailable = false;
        island.Connect();
        island.Get<ISupportDeskService>().ShowSupportPage();

        Assert.Contains("/help?lang=en&n=72&g=1&pid=1&data=1.2.3&i=251&uname=", opened);
        Assert.Contains("no support desk", Assert.Single(island.Errors));
        island.Errors.Clear();
    }

    [Fact]
    public void The_offerwall_needs_its_flag_reconnects_after_a_pause_and_loads_again_when_closed()
    {
        using var island = new TestIsland(sample: 15);
        var (offerwall, network) = (island.Get<OfferwallService>(), island.Get<LocalOfferwall>());
        island.Get<FeatureFlagService>().SetFeatureFlags([new() { IsActive = true }]);
        // The flag alone is not enough; nothing has connected yet.
        Assert.False(offerwall.IsOfferwallAvailable());

        // The fault lasts only for the first attempt inside Start. It is lifted straight away, so
        // the next attempt can succeed.
        network.ConnectFault = LayerFault.ReportsError;
        offerwall.Start();
        network.ConnectFault = LayerFault.None;
        // The two runs enclose the pause: after 1.8 seconds there is no new connection yet, after
        // 2.2 seconds there has to be one.
        island.Player.RunFor(1.8);
        Assert.False(offerwall.IsOfferwallAvailable());
        island.Player.RunFor(.4);
        Assert.True(offerwall.IsOfferwallAvailable());
        Assert.Equal("251-1", network.UserId);
        Assert.False(island.Finish(offerwall.ShowOfferwallAsync()));

        // From now on there is something to show, and it closes at once. The second call succeeds
        // only if closing the first has loaded the offerwall again.
        network.Content = () => Task.CompletedTask;
        Assert.True(island.Finish(offerwall.ShowOfferwallAsync()));
        Assert.True(island.Finish(offerwall.ShowOfferwallAsync()));
        Assert.Equal(2, island.Errors.Count);
        island.Errors.Clear();
    }

    [Fact]
    public void Catalogs_go_at_each_start_and_bundles_once_for_each_cache_id()
    {
        var home = Directory.CreateTempSubdirectory("tidewood");
        var folders = new Folders(home.FullName);
        // Both live through all four starts. The saved values are what lets a later start know
        // which cache id has been dealt with.
        var (cache, saved) = (new LocalContentCache(folders), new SaveService(""));
        string[] files = ["catalogs/catalog_1.json", "catalogs/other", "bundles/trees"];

        // The catalog goes at each start, and catalogs/other stays. Here the cache throws, so the
        // bundle stays and id 1 must not be marked as done. The second start with id 1 therefore
        // drops the bundle, the third leaves it alone, and id 2 drops it again.
        Assert.Equal(files[1..], LeftAfterStart(cacheId: 1, LayerFault.Throws));
        Assert.Equal(files[1..2], LeftAfterStart(cacheId: 1));
        Assert.Equal(files[1..], LeftAfterStart(cacheId: 1));
        Assert.Equal(files[1..2], LeftAfterStart(cacheId: 2));
        home.Delete(recursive: true);

        // Puts all the files back, runs one start and tells what is left. The result is a lazy
        // query that looks at the disk only when Assert.Equal walks through it, so it must be
        // compared before the next call creates the files again.
        IEnumerable<string> LeftAfterStart(int cacheId, LayerFault fault = LayerFault.None)
        {
            foreach (var file in files.Select(file => new FileInfo(Path.Combine(folders.Cache, file))))
            {
                file.Directory!.Create();
                // Disposing closes the handle at once; an open one could keep the file from being
                // deleted.
                file.Create().Dispose();
            }
            cache.Fault = fault;
            // Blocks until the initializer is done, so the disk is not read too early, and an
            // exception that it let through would fail the test.
            new AddressableCacheInitializer(cache, saved, cacheId).InitializeAsync().GetAwaiter().GetResult();
            return files.Where(file => File.Exists(Path.Combine(folders.Cache, file)));
        }
    }
}
