using System.Text.Json;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Disk;

namespace Kestrel.Tidewood.Server.Guilds;

/// <summary>What has happened in a guild, for its members to read. Only so many entries are kept.</summary>
sealed class GuildLog(Database database, Clock clock, GuildRoster roster) : Feature
{
    public const int PageSize = 20, Capacity = 500;

    /// <summary>
    /// Entries that one player has caused. Of those who have more, the oldest leave first, so that nobody pushes out
    /// what the others did.
    /// </summary>
    const int FairShare = Capacity / 10;

    /// <summary>Stores an entry and pushes it to all members.</summary>
    /// <param name="author">Null if nobody has caused it alone.</param>
    /// <param name="parameters">As <see cref="GuildLogType"/> lists them.</param>
    public void Write(Guild guild, long? author, GuildLogType type, params long[] parameters)
    {
        database.Change($"""
            INSERT INTO guild_log (guild, author, time, type, parameters)
            VALUES ({guild.Id}, {author}, {clock.Now}, {(int)type}, {JsonSerializer.Serialize(parameters)})
            """);
        database.Change($"""
            DELETE FROM guild_log WHERE entry IN (
                SELECT entry FROM guild_log WHERE guild = {guild.Id}
                ORDER BY count(*) OVER (PARTITION BY coalesce(author, -entry)) > {FairShare}, entry DESC
                LIMIT -1 OFFSET {Capacity})
            """);
        roster.Push(guild, new GuildLogNotification { Logs = { Read(guild, before: long.MaxValue, count: 1) } });
    }

    /// <summary>The newest first.</summary>
    public List<GuildLogParam> Latest(Guild guild) => Read(guild, before: long.MaxValue, PageSize);

    [Command(CommandCode.GuildLogInfo)]
    GuildLogInfoResponse List(Player player, GuildLogInfoRequest request)
    {
        var before = request.LastMessageId > 0 ? request.LastMessageId : long.MaxValue;
        var entries = Read(roster.Require(player), before, PageSize + 1);
        return new() { Logs = { entries.Take(PageSize) }, IsLastPage = entries.Count <= PageSize };
    }

    /// <summary>The newest first.</summary>
    List<GuildLogParam> Read(Guild guild, long before, int count) => database.Read($"""
        SELECT entry, time, type, parameters FROM guild_log WHERE guild = {guild.Id} AND entry < {before}
        ORDER BY entry DESC LIMIT {count}
        """,
        row => new GuildLogParam
        {
            Id = row.GetInt64(0), Time = row.GetInt32(1), Type = (GuildLogType)row.GetInt32(2),
            Parameters = { JsonSerializer.Deserialize<long[]>(row.GetString(3)) },
        });
}
