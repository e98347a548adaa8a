using Kestrel.Tidewood.Design;

namespace Kestrel.Tidewood.Game.Tests.Play;

/// <summary>Where experience, coins and gems come from and go to, by habit.</summary>
sealed class Ledger(Islander player)
{
    readonly SortedDictionary<string, (int Times, long[] Change)> lines = [];
    long[]? before;

    InventoryItemData[] Watched =>
    [
        player.Design.Constants.Experience, player.Design.Constants.SoftCurrency, player.Design.Constants.HardCurrency,
    ];

    /// <summary>Those that have done something.</summary>
    public IReadOnlyCollection<string> Habits => lines.Keys;

    public void Note(IHabit? habit)
    {
        long[] now = [.. Watched.Select(player.Has)];
        if (habit is not null)
        {
            var (times, change) = lines.GetValueOrDefault(habit.GetType().Name, (0, new long[now.Length]));
            lines[habit.GetType().Name] =
                (times + 1, [.. change.Select((sum, i) => sum + now[i] - (before ?? now)[i])]);
        }
        before = now;
    }

    public override string ToString() => string.Join('\n', lines.Select(line =>
        $"  {line.Key,-18}{line.Value.Times,7} times {line.Value.Change[0],9} experience "
        + $"{line.Value.Change[1],9} coins {line.Value.Change[2],6} gems"));
}
