using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Game.Network.KeyValues;
using Kestrel.Tidewood.Game.Services;

namespace Kestrel.Tidewood.Game.Tests.Services;

public sealed class RememberedValuesTests
{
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
        Assert.Equal((true, .5f, "second"), (values.Get(RemoteKeys.QuestBookSeenKey), values.Get(Half), values.Get(Text)));

        island.Wire.Cut();
        island.Finish(values.SavePendingChangesAsync());
        island.Connect();
        Assert.Equal((true, .5f, "second"), (values.Get(RemoteKeys.QuestBookSeenKey), values.Get(Half), values.Get(Text)));
        Assert.Equal(3, island.Ask(new KeyValueInfoRequest()).KeyValue.Count);
        Assert.Equal(7, values.Get(new Setting<int>("text", 7)));
    }

    [Fact]
    public void A_value_that_the_server_refuses_doesnt_take_others_with_it()
    {
        using var island = new TestIsland();
        var values = island.Get<IRemoteKeyValueStorageService>();
        values.Set(Text, new string('x', 100_000));
        values.Set(Half, .5f);
        island.Finish(values.SavePendingChangesAsync());
        Assert.Equal("half", Assert.Single(island.Ask(new KeyValueInfoRequest()).KeyValue).Key);
        Assert.True(island.Errors.TryDequeue(out var error));
        Assert.Contains("text isn't saved", error);
    }
}
