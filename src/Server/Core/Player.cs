using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Data;
using Kestrel.Tidewood.Server.Disk;
using Kestrel.Tidewood.Server.Profile;

namespace Kestrel.Tidewood.Server.Core;

/// <summary>
/// Somebody with an island, connected or not. Features change a player freely: what a turn has changed is saved at its
/// end. Nobody keeps a player beyond the turn.
/// </summary>
sealed class Player(long id, Inventory inventory, Dictionary<string, byte[]> saved, Players players)
{
    readonly Dictionary<Type, Document> documents = [];
    readonly HashSet<Document> used = [];

    public long Id => id;
    public PlayerProfile Profile => Get<PlayerProfile>();

    public Inventory Inventory
    {
        get
        {
            players.Use(this);
            return inventory;
        }
    }

    /// <summary>The part of the state that a feature owns. It begins as a new object.</summary>
    public T Get<T>() where T : class, IPlayerState<T>, new()
    {
        if (!documents.TryGetValue(typeof(T), out var document))
            documents[typeof(T)] = document = new Document<T>(saved.GetValueOrDefault(T.Domain));
        used.Add(document);
        players.Use(this);
        return ((Document<T>)document).Value;
    }

    /// <summary>Tells the player's client, if it is there, after the answer to what is being done.</summary>
    public void Push(IPush message) => players.Push(id, message);

    /// <summary>Takes what was looked at as unchanged, which saves the comparing.</summary>
    public void Overlook() => used.Clear();

    /// <summary>Writes what differs from the last time.</summary>
    public void Save(Database database)
    {
        foreach (var (item, amount) in inventory.TakeUnsaved())
            database.Change($"INSERT OR REPLACE INTO item VALUES ({id}, {item.Group.Value}, {item.Id}, {amount})");

        foreach (var document in used)
            if (document.TakeChange() is { } json)
                database.Change(
                    $"INSERT OR REPLACE INTO player_state VALUES ({id}, {document.Domain}, CAST({json} AS TEXT))");
        used.Clear();
    }
}
