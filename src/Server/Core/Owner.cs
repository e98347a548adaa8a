using Kestrel.Tidewood.Server.Disk;

namespace Kestrel.Tidewood.Server.Core;

/// <summary>
/// Has documents and items: a player, a guild or the world. Features change them freely, and the <see cref="Ledger"/>
/// saves or undoes the changes. Nobody keeps an owner or its documents beyond the turn.
/// </summary>
abstract class Owner(OwnerRows rows, Ledger ledger)
{
    readonly Dictionary<Type, object> documents = [];

    public long Id => rows.Id;

    public Inventory Inventory => field ??= new(rows, ledger, OnItemFact);

    protected T GetDocument<T>() where T : class, IState, new()
    {
        if (!documents.TryGetValue(typeof(T), out var document))
            documents[typeof(T)] = document = new Document<T>(rows, ledger);
        return ((Document<T>)document).Value;
    }

    protected virtual void OnItemFact(Fact fact) { }
}

sealed class Guild(OwnerRows rows, Ledger ledger) : Owner(rows, ledger)
{
    public GuildProfile Profile => Get<GuildProfile>();

    public GuildMembers Members => Get<GuildMembers>();

    public T Get<T>() where T : class, IGuildState, new() => GetDocument<T>();
}

/// <summary>Owns what is the same for everybody, such as the calendar.</summary>
sealed class World(Database database, Ledger ledger) : Owner(new(database, OwnerTables.World, 1), ledger)
{
    public T Get<T>() where T : class, IWorldState, new() => GetDocument<T>();
}
