using Kestrel.Tidewood.Design;

namespace Kestrel.Tidewood.Game.Tests.Play;

/// <summary>Where experience, coins and gems come from and go to, by habit.</summary>
sealed class Ledger(Islander player)
{
    const string Gifts = "(by itself)";

    readonly SortedDictionary<string, (int Times, long[] Change)> lines = [];
    long[]? before;

    InventoryItemData[] Watched =>
    [
        player.Design.Constants.Experience, player.Design.Constants.SoftCurrency, player.Design.Constants.HardCurrency,
    ];

    /// <summary>Those that have done something.</summary>
    public IEnumerable<string> Habits => lines.Keys.Where(line => line != Gifts);

    public void Note(IHabit? habit) => Note(habit?.GetType().Name ?? Gifts);

    /// <summary>What has come by itself: new levels, prizes, letters.</summary>
    public void NoteGifts() => Note(Gifts);

    void Note(string line)
    {
        long[] now = [.. Watched.Select(player.Has)];
        var (times, change) = lines.GetValueOrDefault(line, (0, new long[now.Length]));
        lines[line] = (times + 1, [.. change.Select((sum, i) => sum + now[i] - (before ?? now)[i])]);
        before = now;
    }

    public override string ToString() => string.Join('\n', lines.Select(line =>
        $"  {line.Key,-18}{line.Value.Times,7} times {line.Value.Change[0],9} experience "
        + $"{line.Value.Change[1],9} coins {line.Value.Change[2],6} gems"));
}
