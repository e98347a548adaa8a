using System.Security.Cryptography;
using Google.Protobuf;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Disk;

namespace Kestrel.Tidewood.Server.Network;

/// <summary>
/// Remembers what changing requests were answered. A client that never got its answer asks again with the same key: it
/// gets the answer, and pays once.
/// </summary>
sealed class AnswerStore(Database database, Clock clock)
{
    const int KeptAtLeast = 256, KeptAtMost = 2048, SecondsAtLeast = 3600;

    /// <summary>By player: the answers remembered since the last pruning.</summary>
    readonly Dictionary<long, int> added = [];

    /// <summary>The answer to an earlier sending of this request.</summary>
    public ByteString? Find(Player player, Request request)
    {
        if (!IsRemembered(request))
            return null;
        var known = database.Read($"""
            SELECT request_hash, response FROM answer
            WHERE player = {player.Id} AND request_key = {request.RequestKey}
            """, row => (Hash: row.GetFieldValue<byte[]>(0), Response: row.GetFieldValue<byte[]>(1)));
        if (known is not [var answer])
            return null;
        return answer.Hash.AsSpan().SequenceEqual(Hash(request))
            ? ByteString.CopyFrom(answer.Response)
            : throw new Refused(StatusCode.InvalidData);
    }

    public void Remember(Player player, Request request, ByteString response)
    {
        if (!IsRemembered(request))
            return;
        database.Change($"""
            INSERT INTO answer VALUES
            ({player.Id}, {request.RequestKey}, {Hash(request)}, {response.ToByteArray()}, {clock.Now})
            """);
        if ((added[player.Id] = added.GetValueOrDefault(player.Id) + 1) >= KeptAtLeast)
            Prune(player);
    }

    /// <summary>Leaves the latest answers, and within a limit all that a client may still ask for.</summary>
    public void Prune(Player player)
    {
        added.Remove(player.Id);
        Delete(player, kept: KeptAtLeast, olderThan: clock.Now - SecondsAtLeast);
        Delete(player, kept: KeptAtMost, olderThan: int.MaxValue);
    }

    /// <summary>
    /// A login is judged anew each time: the player may have been banned since. A look at an island changes nothing that
    /// has to happen once, and its answer is large.
    /// </summary>
    static bool IsRemembered(Request request) => request.HasRequestKey && (CommandCode)request.CommandId
        is not (CommandCode.Login or CommandCode.PlayerGameState or CommandCode.OtherPlayerGameState);

    void Delete(Player player, int kept, int olderThan) => database.Change($"""
        DELETE FROM answer WHERE player = {player.Id} AND time < {olderThan} AND rowid <=
            (SELECT rowid FROM answer WHERE player = {player.Id} ORDER BY rowid DESC LIMIT 1 OFFSET {kept})
        """);

    static byte[] Hash(Request request)
    {
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        hash.AppendData(BitConverter.GetBytes(request.CommandId));
        hash.AppendData(request.Data.Span);
        return hash.GetHashAndReset();
    }
}
