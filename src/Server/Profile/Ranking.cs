using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Server.Disk;

namespace Kestrel.Tidewood.Server.Profile;

/// <summary>
/// Everybody of one kind in order of experience, in the whole world and in each region. A page costs the same however
/// many there are.
/// </summary>
sealed class Ranking
{
    const int MaxSuggestions = 20;

    /// <summary>Of two with the same experience, the one who came first is ahead.</summary>
    static readonly Comparer<HighscoreRow> Order = Comparer<HighscoreRow>.Create((one, other) =>
        one.Xp != other.Xp ? other.Xp.CompareTo(one.Xp) : one.Id.CompareTo(other.Id));

    readonly Dictionary<CountryRegion, List<HighscoreRow>> boards =
        Enum.GetValues<CountryRegion>().ToDictionary(region => region, _ => new List<HighscoreRow>());

    readonly Dictionary<long, HighscoreRow> byId = [];
    readonly Dictionary<string, HighscoreRow> byName = new(StringComparer.OrdinalIgnoreCase);
    readonly Dictionary<string, CountryRegion> regions;

    public Ranking(IEnumerable<CountryType> countries, IEnumerable<HighscoreRow> rows)
    {
        regions = countries.ToDictionary(country => country.Name, country => country.Region);
        foreach (var row in rows.Order(Order))
            Add(row);
    }

    public int Count(CountryRegion region) => boards[region].Count;

    /// <param name="first">The rank to begin with, from 1 on.</param>
    public List<HighscoreRow> List(CountryRegion region, int first, int count) =>
        [.. boards[region].Skip(first - 1).Take(count).Select((row, index) => row with { Pos = first + index })];

    /// <summary>Null if nobody of that name is on this board.</summary>
    public int? RankOf(CountryRegion region, string name) =>
        byName.TryGetValue(name, out var row) && boards[region].BinarySearch(row, Order) is >= 0 and var index
            ? index + 1
            : null;

    /// <summary>Names that contain the text, those first that begin with it.</summary>
    public List<string> Suggest(CountryRegion region, string text)
    {
        var part = SearchText.Of(text);
        return
        [
            .. boards[region].Where(row => row.SearchText.Contains(part, StringComparison.Ordinal))
                .OrderBy(row => !row.SearchText.StartsWith(part, StringComparison.Ordinal))
                .ThenBy(row => row.SearchText, StringComparer.Ordinal).Take(MaxSuggestions).Select(row => row.Name),
        ];
    }

    /// <param name="row">Null for one who is gone.</param>
    public void Replace(long id, HighscoreRow? row)
    {
        if (byId.Remove(id, out var old))
        {
            // Somebody else may have taken the name meanwhile.
            if (byName.GetValueOrDefault(old.Name) == old)
                byName.Remove(old.Name);
            foreach (var board in BoardsOf(old))
                board.RemoveAt(board.BinarySearch(old, Order));
        }
        if (row != null)
            Add(row);
    }

    void Add(HighscoreRow row)
    {
        byId[row.Id] = byName[row.Name] = row;
        foreach (var board in BoardsOf(row))
            board.Insert(~board.BinarySearch(row, Order), row);
    }

    List<HighscoreRow>[] BoardsOf(HighscoreRow row) =>
        regions.GetValueOrDefault(row.Cc) is var region and not CountryRegion.INT
            ? [boards[CountryRegion.INT], boards[region]]
            : [boards[CountryRegion.INT]];
}
