using Kestrel.Tidewood.Server.Disk;
using static Kestrel.Tidewood.Design.TimeUnits;

namespace Kestrel.Tidewood.Server.Guilds.Chat;

/// <param name="Time">In milliseconds.</param>
sealed record StoredMessage(long Id, long Sender, long Time, string Text);

/// <summary>The latest messages of every room.</summary>
sealed class ChatTable(Database database)
{
    public const int MessagesPerRoom = 100;

    /// <summary>
    /// What somebody has written beyond that within ten minutes leaves first, so that nobody wipes a room. Friends who
    /// talk all evening write less.
    /// </summary>
    const int FairShare = 20, TenMinutes = 10 * Minute * 1000;

    /// <summary>The oldest first.</summary>
    public List<StoredMessage> Messages(ChatRoom room) => database.Read(
        $"SELECT message, sender, time, text FROM chat_message WHERE room = {room.Id} ORDER BY message",
        row => new StoredMessage(row.GetInt64(0), row.GetInt64(1), row.GetInt64(2), row.GetString(3)));

    /// <summary>0 in an empty room.</summary>
    public long LatestTime(ChatRoom room) => database.Read(
        $"SELECT time FROM chat_message WHERE room = {room.Id} ORDER BY message DESC LIMIT 1",
        row => row.GetInt64(0)).FirstOrDefault();

    /// <summary>To whom the player has written.</summary>
    public HashSet<long> PartnersOf(long player) => [.. database.Read(
        $"SELECT DISTINCT receiver FROM chat_message WHERE sender = {player} AND receiver IS NOT NULL",
        row => row.GetInt64(0))];

    /// <summary>When the first of a sender's latest messages was written; 0 if there are fewer.</summary>
    public long StartOfLatest(long sender, int count) => database.Read(
        $"SELECT time FROM chat_message WHERE sender = {sender} ORDER BY time DESC LIMIT 1 OFFSET {count - 1}",
        row => row.GetInt64(0)).FirstOrDefault();

    /// <summary>No two messages of a room have the same time, so that a read mark can lie between them.</summary>
    public StoredMessage Add(ChatRoom room, long sender, long now, string text)
    {
        var time = Math.Max(now, LatestTime(room) + 1);
        database.Change($"""
            INSERT INTO chat_message (room, sender, receiver, guild, time, text)
            VALUES ({room.Id}, {sender}, {room.Partner}, {room.Guild}, {time}, {text})
            """);
        var id = database.Read($"SELECT last_insert_rowid()", row => row.GetInt64(0))[0];
        database.Change($"""
            DELETE FROM chat_message WHERE message IN (
                SELECT message FROM chat_message WHERE room = {room.Id}
                ORDER BY
                    row_number() OVER (PARTITION BY sender, time / {TenMinutes} ORDER BY message DESC) > {FairShare},
                    message DESC
                LIMIT -1 OFFSET {MessagesPerRoom})
            """);
        return new(id, sender, time, text);
    }

    public void Clear(ChatRoom room) => database.Change($"DELETE FROM chat_message WHERE room = {room.Id}");
}
