using System.Text.Json.Nodes;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Core.Application;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Services;
using Kestrel.Tidewood.Game.Services.Consent;
using Kestrel.Tidewood.Game.Services.Tracking;
using Kestrel.Tidewood.Game.Services.Tracking.Records;

namespace Kestrel.Tidewood.Game.Tests.Services;

public sealed class TrackingTests : IDisposable
{
    readonly TestIsland island = new(connects: false, frame: 1 / 60d);

    public TrackingTests()
    {
        island.Get<LocalConsentPlatform>().Choices.SetConsentStatus(ConsentCategory.Performance, true);
        island.Connect();
    }

    ITrackingHelper Tracking => island.Get<ITrackingHelper>();

    public void Dispose() => island.Dispose();

    [Fact]
    public void Start_dialogs_and_play_time_are_recorded_and_the_device_id_is_not()
    {
        island.Player.Click(island.Player.Wait<Button>(button => button.Icon == "gear"));
        island.Player.RunFor(1);
        island.Player.Click(island.Player.Wait<DialogFrame>().CloseButton);
        Tracking.ClientFunnelStart("Connect_4_login");
        island.Player.Sleep(TimeSpan.FromSeconds(60));
        island.Player.RunFor(12);

        var steps = island.Recorded("tracking", "gamestate_name");
        Assert.Equal(["CONNECT_4_LOGIN_START", "CONNECT_4_LOGIN_END"], steps.Where(step => step.Contains("LOGIN")));
        Assert.Contains(steps, step => step.StartsWith("ONLINE_") && step.EndsWith("_PENDINGCATCH_END"));
        Assert.Equal("PLAY_TIME_1_MINUTES", steps[^1]);
        Assert.Equal(steps.Select((_, at) => $"{at + 1}"), island.Recorded("tracking", "gamestate_count_session"));
        Assert.Equal(["Hud", "", ""], island.Recorded("tracking", "entryPoint"));
        Assert.Equal(["Open", "CloseWithButton", "Close"], island.Recorded("tracking", "actionType"));
        Assert.Equal(["PLAY_TIME_1_MINUTES#1"], island.Recorded("tracking", "client_trigger_name"));
        Assert.Equal(["60"], island.Recorded("tracking", "fps_average"));
        Assert.Equal([""], island.Recorded("tracking", "device_unique_id"));
        Assert.DoesNotContain(island.Get<IDeviceInfoService>().UniqueId, string.Concat(island.Records("tracking")));
    }

    [Fact]
    public void A_step_of_the_login_that_fails_reports_no_end()
    {
        island.Get<GameSetup>().AtLogin("Broken", () => throw new InvalidOperationException("Broken"));
        island.Wire.Cut();
        island.Player.Until(() => island.Errors.Count > 0 && island.Get<INetworkService>().IsConnected.Current);
        island.Errors.Clear();
        var steps = island.Recorded("tracking", "gamestate_name");
        Assert.EndsWith("_START", Assert.Single(steps, step => step.Contains("BROKEN")));
    }

    [Fact]
    public void A_record_has_its_keys_in_order_and_never_a_null()
    {
        Tracking.SendFishing(7, WexoTrackingFishingActionType.Throwback, null!, rarity: 2, silver: 30, weight: 400, 5);

        var record = island.Records("tracking")[^1];
        Assert.Equal(
            """{"eventId":1313,"gameId":1,"networkId":72,"instanceId":251,"zoneId":900,"playerId":"1","timestamp":"""
            + JsonNode.Parse(record)!["timestamp"]
            + ""","playerLevel":1,"fishableId":7,"fishGroupId":5,"weight":400,"rarity":2,"lure":"","""
            + "\"action\":\"throwback\",\"silver\":30}",
            record);
    }

    [Fact]
    public void Every_record_has_the_keys_that_it_requires_and_names_the_missing_ones()
    {
        var kinds = typeof(WexoTrackingEvent).Assembly.GetTypes().Where(typeof(WexoTrackingEvent).IsAssignableFrom);
        foreach (var kind in kinds.Where(kind => !kind.IsAbstract))
        {
            var record = (IWexoTrackingEvent)Activator.CreateInstance(kind)!;
            Assert.False(record.Validate(out var missing));
            Assert.All(missing!.Split(", "), key => Assert.Contains($"\"{key}\":", record.ToJson()));
        }

        var header = new WexoTrackingHeader(1, 1, 1, 1, "");
        new WexoTrackingEventFishing { Header = header, Action = "catch", Timestamp = 1 }.Validate(out var names);
        Assert.Equal("playerLevel, fishableId", names);
        Assert.True(new WexoTrackingEventFishing { Header = header, Action = "fail", Timestamp = 1, PlayerLevel = 1 }
            .Validate(out _));
    }

    [Fact]
    public void A_record_is_tried_for_55_seconds_and_its_text_stays_out_of_the_log()
    {
        var endpoint = island.Get<LocalTrackingEndpoint>();
        endpoint.Fault = LayerFault.ReportsError;
        Tracking.SendFeedback("lost words", WexoTrackingFeedbackSource.IngameFeedback);
        Wait(50);
        Assert.Empty(island.Errors);

        Tracking.SendFeedback("late words", WexoTrackingFeedbackSource.IngameFeedback);
        Wait(1);
        endpoint.Fault = LayerFault.None;
        Wait(7);
        Assert.Equal(["late words"], island.Recorded("tracking", "feedback_data"));
        Assert.EndsWith("after 10 retries, event lost: 123", Assert.Single(island.Errors));
        island.Errors.Clear();
    }

    [Fact]
    public void The_queue_keeps_the_newest_records_and_none_after_a_withdrawal()
    {
        var endpoint = island.Get<LocalTrackingEndpoint>();
        endpoint.Fault = LayerFault.ReportsError;
        for (var step = 1; step <= 600; step++) Tracking.ShopFunnel("step", step, 1);
        Wait(.5);
        endpoint.Fault = LayerFault.None;
        Wait(2);
        Assert.Equal(
            [.. Enumerable.Range(1, 5), .. Enumerable.Range(101, 500)],
            island.Recorded("tracking", "shop_step_count_session").Select(int.Parse).Order());

        endpoint.Fault = LayerFault.ReportsError;
        for (var step = 1; step <= 9; step++) Tracking.ShopFunnel("step", step, 2);
        Wait(.5);
        island.Allow();
        island.Allow(ConsentCategory.Performance);
        endpoint.Fault = LayerFault.None;
        Wait(10);
        Assert.Empty(island.Records("tracking"));
    }

    void Wait(double seconds)
    {
        for (var left = seconds; left > 0; left -= .1) island.Player.Sleep(TimeSpan.FromSeconds(.1));
    }
}
