using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Disk;

namespace Kestrel.Tidewood.Server.Core;

/// <summary>All owners of one kind. Those in use stay in memory, each as one object.</summary>
abstract class Owners<T>(Database database, Ledger ledger, OwnerTables tables, StatusCode unknown) where T : Owner
{
    readonly Dictionary<long, T> loaded = [];

    public T this[long id] => Find(id) ?? throw new Refused(unknown);

    public virtual T? Find(long id) => Load(id);

    public bool Exists(long id) => Load(id) != null;

    public T Create() => this[Insert()];

    public virtual void Delete(long id)
    {
        ledger.Flush(); // Nothing of the owner may be left to write afterwards.
        new OwnerRows(database, tables, id).Delete();
        if (loaded.Remove(id, out var owner))
            ledger.OnUndo(() => loaded[id] = owner);
    }

    /// <summary>Frees memory. Only in a turn of its own, when nobody holds an owner.</summary>
    public void Unload(Func<long, bool> isIdle)
    {
        foreach (var id in loaded.Keys.Where(isIdle))
            loaded.Remove(id);
    }

    protected long Insert() => OwnerRows.Insert(database, tables).Id;

    protected abstract T Construct(OwnerRows rows);

    T? Load(long id)
    {
        if (loaded.TryGetValue(id, out var owner))
            return owner;
        var rows = new OwnerRows(database, tables, id);
        if (!rows.Exists())
            return null;
        ledger.OnUndo(() => loaded.Remove(id));
        return loaded[id] = Construct(rows);
    }
}

sealed class GuildStore(Database database, Ledger ledger)
    : Owners<Guild>(database, ledger, OwnerTables.Guild, StatusCode.InvalidGuildId)
{
    readonly Ledger ledger = ledger;

    /// <summary>The guild that the player is a member of.</summary>
    public Guild? Of(Player player) => player.Profile.GuildId is { } id ? Find(id) : null;

    protected override Guild Construct(OwnerRows rows) => new(rows, ledger);
}
