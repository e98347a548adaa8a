/*
 * Checks that an idle game sends no events and paints nothing, at several window sizes and
 * interface scales. The constructor subscribes to the concrete, non-generic event types of two
 * assemblies by reflection, and each event received leaves its type name in the sent list, so a
 * failure names the culprit.
 */
using System.Reflection;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Window;
using Kestrel.Tidewood.Game.Core;

namespace Kestrel.Tidewood.Game.Tests.Ui;

public sealed class RestTests : IDisposable
{
    readonly TestIsland island = new(isDrawn: true);
    readonly List<string> sent = [];

    public RestTests()
    {
        // AddListener needs the event type at compile time, so Listen is closed over each type
        // found. Renaming is covered by nameof, but making Listen public or static would break
        // this lookup.
        var listen = GetType().GetMethod(nameof(Listen), BindingFlags.NonPublic | BindingFlags.Instance)!;
        foreach (var type in new[] { typeof(IGameEvent), typeof(GameSetup) }.SelectMany(any => any.Assembly.GetTypes()))
            if (type.IsAssignableTo(typeof(IGameEvent)) && type is { IsInterface: false, IsGenericType: false })
                listen.MakeGenericMethod(type).Invoke(this, null);
    }

    public void Dispose() => island.Dispose();

    /// <summary>Whatever listens to an event that comes in each frame would never come to rest itself.</summary>
    [Theory]
    [InlineData(1920, 1009, 1)]
    [InlineData(1920, 1080, 1.2f)]
    [InlineData(1367, 741, .9f)]
    [InlineData(1081, 1919, 1)]
    [InlineData(3440, 1441, 1.5f)]
    public void While_nothing_happens_no_event_is_sent_and_nothing_is_painted(int width, int height, float size)
    {
        ((NoScreen)island.Get<IScreen>()).Size = new(width, height);
        island.Get<UiRoot>().PlayersFactor = size;
        // Five seconds let the start and the new size settle; only what comes after the list is
        // cleared counts.
        island.Player.RunFor(5);
        sent.Clear();
        var painted = island.Pictures.Painted;
        island.Player.RunFor(3);
        Assert.Empty(sent);
        Assert.Equal(painted, island.Pictures.Painted);
    }

    void Listen<T>() where T : IGameEvent => island.Events.AddListener<T>(_ => sent.Add(typeof(T).Name));
}
