/*
 * Checks values that the game remembers in two places: with the server, through
 * IRemoteKeyValueStorageService, and on disk, through SaveService. A remote value counts locally
 * as soon as it is set and is sent by SavePendingChangesAsync; the tests then ask the server
 * directly with KeyValueInfoRequest to see what it holds.
 */
using Kestrel.Tidewood.Design.Shop;
using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Network.KeyValues;
using Kestrel.Tidewood.Game.Services;

namespace Kestrel.Tidewood.Game.Tests.Services;

public sealed class RememberedValuesTests
{
    /// <summary>
    /// A setting is a key with a default. The defaults differ from the values set below, so a lost
    /// value shows.
    /// </summary>
    static readonly Setting<float> Half = new("half", 0);
    static readonly Setting<string> Text = new("text", "nothing");

    [Fact]
    public void Values_count_at_once_and_are_there_after_the_next_login()
    {
        using var island = new TestIsland();
        var values = island.Get<IRemoteKeyValueStorageService>();
        values.Set(RemoteKeys.QuestBookSeenKey, true);
        values.Set(Half, .5f);
        values.Set(Text, "first");
        values.Set(Text, "second");
        Assert.Equal(
            (true, .5f, "second"), (values.Get(RemoteKeys.QuestBookSeenKey), values.Get(Half), values.Get(Text)));

        // The wire is cut before the save, so the save has to end without an answer and the values
        // must survive until the new login.
        island.Wire.Cut();
        island.Finish(values.SavePendingChangesAsync());
        island.Connect();
        Assert.Equal(
            (true, .5f, "second"), (values.Get(RemoteKeys.QuestBookSeenKey), values.Get(Half), values.Get(Text)));
        Assert.Single(island.Ask(new KeyValueInfoRequest()).KeyValue, pair => pair.Key == Text.Key);
        // The same key read as a number: "second" is none, so the default 7 is returned instead of
        // an exception.
        Assert.Equal(7, values.Get(new Setting<int>("text", 7)));
    }

    [Fact]
    public void A_value_that_the_server_refuses_is_taken_back_and_the_others_are_saved()
    {
        using var island = new TestIsland();
        var values = island.Get<IRemoteKeyValueStorageService>();
        // Long enough to be refused. Half waits in the same save and must not be lost with it.
        values.Set(Text, new string('x', 100_000));
        values.Set(Half, .5f);
        Assert.Throws<NetworkException>(() => island.Finish(values.SavePendingChangesAsync()));
        // Text falls back to its default, since no earlier value was stored.
        Assert.Equal(("nothing", .5f), (values.Get(Text), values.Get(Half)));
        Assert.Equal(
            [RemoteKeys.BuildingIdsSeenKey.Key, Half.Key],
            island.Ask(new KeyValueInfoRequest()).KeyValue.Select(pair => pair.Key));
        Assert.Contains("KeyValueTooLong", Assert.Single(island.Errors));
        island.Errors.Clear();
    }

    [Fact]
    public void A_changed_setting_reaches_the_disk_while_the_game_runs()
    {
        var path = Path.Combine(Directory.CreateTempSubdirectory().FullName, "settings.json");
        using (var island = new TestIsland(configure: options => options with { Settings = new SaveService(path) }))
        {
            // A new SaveService on the same path reads the file itself, not what the running game
            // holds in memory.
            Assert.Equal("Id: 1", new SaveService(path).Get(SaveKeys.LastShownLoadingId));
            island.Get<ISaveService>().Set(Half, .5f);
            // Gives the delayed write time to happen. The check stands inside the using block, so
            // saving only on disposal would not pass.
            island.Player.RunFor(1.1);
            Assert.Equal(.5f, new SaveService(path).Get(Half));
        }
        Directory.Delete(Path.GetDirectoryName(path)!, recursive: true);
    }

    /// <summary>
    /// The spelling is part of stored data. Correcting it would make the game look under a new key
    /// and miss the values saved under the old one.
    /// </summary>
    [Fact]
    public void The_key_of_the_mystery_islands_deals_keeps_its_stored_spelling() => Assert.Equal(
        "LAST_KNOWN_DAILY_DEAL_TIME_FRAME_MISTERYISLAND",
        RemoteKeys.LastKnownDailyDealTimeFrameKey(DailyDealGroup.MysteryIsland).Key);
}
