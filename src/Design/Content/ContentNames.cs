/*
 * Keeps three tables filled from the heads of records: ids by list and name, names by list and id,
 * and items by name alone. Gather must have seen the files before their records are read, because
 * the readers then use Id, Has and Item to resolve what is written. Lookups are exact in case.
 */
using System.Text.Json;

namespace Kestrel.Tidewood.Design.Content;

/// <summary>The names that content files write instead of ids, gathered before any record is read.</summary>
sealed class ContentNames(Action<ContentProblem> report)
{
    readonly Dictionary<string, Dictionary<string, int>> ids = [];
    readonly Dictionary<(string List, int Id), string> taken = [];
    /// <summary>
    /// One table for all lists, since amounts name an item without its list; two lists therefore
    /// can't both have an item "wood".
    /// </summary>
    readonly Dictionary<string, InventoryItemData> items = [];

    public int? Id(string list, string name) =>
        ids.TryGetValue(list, out var known) && known.TryGetValue(name, out var id) ? id : null;

    public bool Has(string list, int id) => taken.ContainsKey((list, id));
    public InventoryItemData? Item(string name) => items.TryGetValue(name, out var item) ? item : null;

    public void Gather(ContentList list, ContentFile file)
    {
        var known = ids.TryGetValue(list.Name, out var earlier) ? earlier : ids[list.Name] = [];
        var json = file.Open();
        while (json.Read() && json.TokenType == JsonTokenType.StartObject)
        {
            var start = json.TokenStartIndex;
            var (id, name, group) = ReadHead(ref json);
            // An id stays 0 if it is missing, no number or too large for an int. A patch that
            // repeats a known name with its id needs no new entry. If bread is 7, a patch with
            // bread as 7 is skipped, rolls as 7 is a duplicate id, and bread as an unused 8 is a
            // taken name.
            if (id == 0 || name is null)
                report(file.Problem(start, "every record needs an id above 0 and a name"));
            else if (file.IsPatch && known.GetValueOrDefault(name) == id)
                continue;
            else if (!taken.TryAdd((list.Name, id), name))
                report(file.Problem(start,
                    $"Duplicated id values found: Id: {id}, Name: {name} and {taken[(list.Name, id)]}"));
            else if (!known.TryAdd(name, id))
                report(file.Problem(start, $"the name \"{name}\" is already taken"));
            else if (list.ItemGroup is { } usual
                && !items.TryAdd(name, new(group is null ? usual : new(Id("inventoryGroups", group) ?? 0), id)))
                report(file.Problem(start, $"there is already another item \"{name}\""));
        }
    }

    /// <summary>
    /// Reads up to the record's closing brace, so that the caller's next Read finds the following
    /// record or the end of the list. Skip jumps over nested parts, whose own "id" or "name" must
    /// not be taken for the record's.
    /// </summary>
    static (int Id, string? Name, string? Group) ReadHead(ref Utf8JsonReader json)
    {
        var id = 0;
        string? name = null;
        string? group = null;
        while (json.Read() && json.TokenType == JsonTokenType.PropertyName)
        {
            var property = json.GetString();
            json.Read();
            if (property == "id" && json.TokenType == JsonTokenType.Number)
                json.TryGetInt32(out id);
            else if (property == "name" && json.TokenType == JsonTokenType.String)
                name = json.GetString();
            else if (property is "inventoryGroup" or "inventoryGroupId" && json.TokenType == JsonTokenType.String)
                group = json.GetString();
            else
                json.Skip();
        }
        return (id, name, group);
    }
}
