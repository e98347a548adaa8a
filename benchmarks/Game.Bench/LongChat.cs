/*
 * Compares the cost of a frame in a chat room of 100 messages with one of 10,000. Run calls Show
 * for each size, and Show fills the room, opens its panel, scrolls, lets messages arrive and
 * closes the panel, giving back three times in milliseconds. Both sizes use the same island and
 * room id, so a pass has to wait until its panel is destroyed before the next may begin.
 */
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Game.Guilds.Chat;
using Kestrel.Tidewood.Game.Tests;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Bench;

/// <summary>Scrolls through a room of 10,000 messages, against one of 100.</summary>
static class LongChat
{
    const int Short = 100, Long = 10_000, Frames = 300, Arrivals = 20;
    const string Room = "guild";

    public static void Run()
    {
        using var island = new TestIsland(sample: 7);
        Show(island, Short); // The first time compiles it.
        var (few, many) = (Show(island, Short), Show(island, Long));

        Figures.Title($"A chat of {Long:N0} lines");
        Figures.Print("a frame while it scrolls", many.Scrolling, "ms");
        Figures.Print($"against one of {Short} lines", many.Scrolling / few.Scrolling, "×", atMost: 1.2);
        Figures.Print("the frame in which a message arrives", many.Arrival, "ms", atMost: 16);
        Figures.Print("opening it", many.Opening, "ms");
    }

    static (double Opening, double Scrolling, double Arrival) Show(TestIsland island, int lines)
    {
        var chat = island.Get<IChatService>();
        var room = new ChatRoomParam { ChatRoomId = Room, Messages = { Enumerable.Range(0, lines).Select(Line) } };
        chat.UpdateChatInfo(new() { ChatRoom = { room } });
        var opening = Frame(() => Guard.InBackground(() => chat.OpenChatPanelAsync(Room)));
        var panel = island.Player.Wait<ChatPanel>();
        var list = panel.All<ScrollView>().Single(each => each.IsEnabled);

        var scrolling = Measure.Median(Enumerable.Range(0, Frames).Select(_ => Frame(() => list.Scroll += 25)));
        // Numbers go on where the room ends: with 100 lines the arrivals are 100 to 119, so no
        // message id comes twice.
        var arrival = Measure.Median(Enumerable.Range(lines, Arrivals).Select(number =>
            Frame(() => chat.UpdateChatRoomWithNewMessage(Room, ChatRoomType.Guild, Line(number)))));

        room.LastReadMillis = long.MaxValue; // The server doesn't know this room.
        panel.CompleteWithDefault();
        island.Player.Until(() => panel.IsDestroyed);
        return (opening, scrolling, arrival);

        // Times the change together with a sixtieth of a second of play, so that work which the
        // change leaves to that step is counted too.
        double Frame(Action change) => Measure.Once(() =>
        {
            change();
            island.Player.RunFor(1 / 60d);
        });
    }

    /// <summary>
    /// Lengths and senders vary by the number: 7 gives four repeats of the text and player 3, since
    /// 7 % 5 / 2 is 1.
    /// </summary>
    static ChatMessageParam Line(int number) => new()
    {
        MessageId = $"{number}", CreationTimeMillis = 1_900_000_000_000 + number * 60_000L,
        PlayerInfo = new() { PlayerId = 2 + number % 5 / 2, PlayerName = "Marit" },
        Message = $"{number}: {string.Concat(Enumerable.Repeat("more planks, please. ", 1 + number % 4))}",
    };
}
