using System.Runtime.CompilerServices;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Server.Disk;

namespace Kestrel.Tidewood.Server.Core;

/// <summary>The tables of one kind of owner. Only the name of their first column differs by kind.</summary>
sealed record OwnerTables(string Owner, string States, string Items)
{
    public static readonly OwnerTables Player = new("player", "player_state", "item");
    public static readonly OwnerTables Guild = new("guild", "guild_state", "guild_item");
    public static readonly OwnerTables World = new("world", "world_state", "world_item");
}

/// <summary>Reads and writes the rows of one owner.</summary>
sealed class OwnerRows(Database database, OwnerTables tables, long id)
{
    public long Id => id;

    public bool Exists() => database.Read(Sql($"SELECT 1 FROM {tables.Owner} WHERE id = {{0}}"), _ => true).Count > 0;

    public static OwnerRows Insert(Database database, OwnerTables tables)
    {
        database.Change(FormattableStringFactory.Create($"INSERT INTO {tables.Owner} DEFAULT VALUES"));
        return new(database, tables, database.Read($"SELECT last_insert_rowid()", row => row.GetInt64(0))[0]);
    }

    /// <summary>Every row that refers to the owner goes with it.</summary>
    public void Delete() => Change(Sql($"DELETE FROM {tables.Owner} WHERE id = {{0}}"));

    public byte[]? ReadDocument(string domain) => database.Read(
        Sql($"SELECT document FROM {tables.States} WHERE {tables.Owner} = {{0}} AND domain = {{1}}", domain),
        row => row.GetFieldValue<byte[]>(0)).FirstOrDefault();

    /// <summary>Updates the row where it is: replacing it would write the pages of its key as well.</summary>
    public void WriteDocument(string domain, byte[] json) => Change(Sql($$"""
        INSERT INTO {{tables.States}} VALUES ({0}, {1}, CAST({2} AS TEXT))
        ON CONFLICT ({{tables.Owner}}, domain) DO UPDATE SET document = excluded.document
        """, domain, json));

    public List<ItemTransaction> ReadItems() => database.Read(
        Sql($"SELECT inventory_group, id, amount FROM {tables.Items} WHERE {tables.Owner} = {{0}}"),
        row => new ItemTransaction(new(row.GetInt32(0), row.GetInt32(1)), row.GetInt64(2)));

    public void WriteItem(InventoryItemData item, long amount) => Change(
        Sql($"INSERT OR REPLACE INTO {tables.Items} VALUES ({{0}}, {{1}}, {{2}}, {{3}})",
            item.Group.Value, item.Id, amount));

    void Change(FormattableString statement)
    {
        database.Change(statement);
        database.OwnerChanged?.Invoke(tables.Owner, id);
    }

    /// <summary>Table names can't be parameters, so they are part of the text. Parameter 0 is the owner's id.</summary>
    FormattableString Sql(string text, params object[] values) =>
        FormattableStringFactory.Create(text, [id, .. values]);
}
