/*
 * Keeps letters in the inbox table of the SQLite database, with title and body as protocol bytes
 * and attachments as JSON. Add inserts a letter and then trims that player's inbox, while Titles
 * and Find read rows back through ReadTitle and ReadLetter. The methods that change a letter go by
 * its id alone, so the caller must first make sure that it belongs to the player.
 */
using System.Text.Json;
using Google.Protobuf;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Disk;
using Microsoft.Data.Sqlite;

namespace Kestrel.Tidewood.Server.Inbox;

/// <summary>
/// Add ignores the title's MessageId and IsRead: the database assigns the id, and a new letter
/// starts unread.
/// </summary>
sealed record StoredLetter(InboxMessageTitleParam Title, ByteString Body, IReadOnlyList<ItemTransaction> Attachments);

/// <summary>The letters of all players.</summary>
sealed class InboxTable(Database database)
{
    /// <summary>Past this, the oldest letters go, but never one with unclaimed attachments.</summary>
    public const int MaxLetters = 100;

    const int Unclaimed = (int)InboxMessageAttachmentStateType.ContainsAttachments;

    /// <summary>Simulated people never claim anything, so their letters would pile up without end.</summary>
    public bool ReadsLetters(long player) => database.Read($"""
        SELECT 1 FROM player WHERE id = {player} AND NOT EXISTS (
            SELECT 1 FROM player_state
            WHERE player = {player} AND domain = 'profile' AND document ->> 'Neighbour' IS NOT NULL)
        """, _ => true).Count > 0;

    /// <summary>
    /// Sorts by the first column, the message id. ReadTitle reads by position, so the column order
    /// here must match it.
    /// </summary>
    public List<InboxMessageTitleParam> Titles(long player) => database.Read(
        $"SELECT message, type, time, title, attachment_state, is_read FROM inbox WHERE player = {player} ORDER BY 1",
        ReadTitle);

    /// <summary>
    /// The first six columns are those of Titles, since ReadLetter passes the row on to ReadTitle.
    /// Null if the letter belongs to another player.
    /// </summary>
    public StoredLetter? Find(long player, long message) => database.Read($"""
        SELECT message, type, time, title, attachment_state, is_read, body, attachments
        FROM inbox WHERE message = {message} AND player = {player}
        """, ReadLetter).FirstOrDefault();

    /// <summary>Returns the new letter's id.</summary>
    public long Add(long player, StoredLetter letter)
    {
        var title = letter.Title;
        database.Change($"""
            INSERT INTO inbox (player, type, time, title, body, attachments, attachment_state, is_read)
            VALUES (
                {player}, {(int)title.MessageType}, {title.CreationTime}, {title.TitleProtoMessage.ToByteArray()},
                {letter.Body.ToByteArray()}, {JsonSerializer.Serialize(letter.Attachments, StoredJson.Options)},
                {(int)title.AttachmentState}, FALSE)
            """);
        // Must directly follow the insert, because another insert on the connection would change
        // the result.
        var message = database.Read($"SELECT last_insert_rowid()", row => row.GetInt64(0))[0];
        // With 103 letters the limit is 3, so the three oldest without unclaimed attachments go;
        // if just one qualifies, 102 stay. The max matters because SQLite takes a negative limit
        // as no limit, which would empty a small inbox of such letters. The new letter is left
        // out, or it could be the one to go when the rest are unclaimed.
        database.Change($"""
            DELETE FROM inbox WHERE message IN (
                SELECT message FROM inbox
                WHERE player = {player} AND attachment_state != {Unclaimed} AND message != {message}
                ORDER BY message
                LIMIT max(0, (SELECT count(*) FROM inbox WHERE player = {player}) - {MaxLetters}))
            """);
        return message;
    }

    public void MarkRead(long message) => database.Change($"UPDATE inbox SET is_read = TRUE WHERE message = {message}");

    /// <summary>
    /// The letter stays readable, but from now on it can be deleted or trimmed.
    /// </summary>
    public void MarkClaimed(long message)
    {
        const int Claimed = (int)InboxMessageAttachmentStateType.CollectedAttachments;
        database.Change($"UPDATE inbox SET attachment_state = {Claimed} WHERE message = {message}");
    }

    public void Delete(long message) => database.Change($"DELETE FROM inbox WHERE message = {message}");

    static InboxMessageTitleParam ReadTitle(SqliteDataReader row) => new()
    {
        MessageId = row.GetInt64(0),
        MessageType = (InboxMessageType)row.GetInt32(1),
        CreationTime = row.GetInt32(2),
        TitleProtoMessage = ByteString.CopyFrom(row.GetFieldValue<byte[]>(3)),
        AttachmentState = (InboxMessageAttachmentStateType)row.GetInt32(4),
        IsRead = row.GetBoolean(5),
    };

    /// <summary>
    /// Attachments must be read with the same JSON options that Add writes them with.
    /// </summary>
    static StoredLetter ReadLetter(SqliteDataReader row) => new(
        ReadTitle(row),
        ByteString.CopyFrom(row.GetFieldValue<byte[]>(6)),
        JsonSerializer.Deserialize<List<ItemTransaction>>(row.GetString(7), StoredJson.Options)!);
}
