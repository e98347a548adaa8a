using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Disk;
using Kestrel.Tidewood.Server.Network;

namespace Kestrel.Tidewood.Server.Core;

/// <summary>All players. Those in use stay in memory.</summary>
sealed class Players(Database database, News news, Sessions sessions)
{
    readonly Dictionary<long, Player> known = [];

    /// <summary>Those whose state was looked at, and may have changed, since something was kept last.</summary>
    readonly HashSet<Player> used = [];

    public Player this[long id] => Find(id) ?? throw new Refused(StatusCode.InvalidPlayerId);

    public Player? Find(long id)
    {
        if (known.TryGetValue(id, out var player))
            return player;
        var exists = database.Read($"SELECT 1 FROM player WHERE id = {id}", _ => true).Count > 0;
        return exists ? known[id] = Load(id) : null;
    }

    public Player Create()
    {
        database.Change($"INSERT INTO player DEFAULT VALUES");
        return this[database.Read($"SELECT last_insert_rowid()", row => row.GetInt64(0))[0]];
    }

    /// <summary>Whatever the database knows of the player goes along.</summary>
    public void Delete(Player player)
    {
        database.Change($"DELETE FROM player WHERE id = {player.Id}");
        known.Remove(player.Id);
        used.Remove(player);
        news.Add(() => sessions.Close(player.Id, "player deleted"));
    }

    public void Use(Player player) => used.Add(player);

    public void Push(long player, IPush message) => news.Add(() => sessions.Push(player, message));

    public void Save()
    {
        foreach (var player in used)
            player.Save(database);
    }

    /// <summary>Takes whatever was looked at as unchanged.</summary>
    public void Overlook()
    {
        foreach (var player in used)
            player.Overlook();
        used.Clear();
    }

    /// <summary>What they changed is forgotten with them: they are read again when needed.</summary>
    public void ForgetUsed()
    {
        foreach (var player in used)
            known.Remove(player.Id);
        used.Clear();
    }

    public void ForgetAll()
    {
        known.Clear();
        used.Clear();
    }

    /// <summary>Keeps memory for those who play.</summary>
    public void ForgetAbsent()
    {
        foreach (var id in known.Keys.Where(id => !sessions.IsConnected(id)))
            known.Remove(id);
    }

    Player Load(long id)
    {
        var items = database.Read($"SELECT inventory_group, id, amount FROM item WHERE player = {id}",
            row => new ItemAmount(new(row.GetInt32(0), row.GetInt32(1)), row.GetInt64(2)));
        var documents = database.Read($"SELECT domain, document FROM player_state WHERE player = {id}",
            row => (Domain: row.GetString(0), Json: row.GetFieldValue<byte[]>(1)));
        return new(id, new(items), documents.ToDictionary(row => row.Domain, row => row.Json), this);
    }
}
