using System.Globalization;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Game.Data.Inventories;

namespace Kestrel.Tidewood.Game.Tests.Play;

/// <summary>Two visits of twenty minutes a day, and what came of them.</summary>
sealed class Diary(Islander player)
{
    static readonly TimeSpan Visit = TimeSpan.FromMinutes(20);

    /// <summary>Hours from the end of a visit to the next.</summary>
    static readonly double[] Pauses = [9, 14 + 1 / 3d];

    public List<Day> Days { get; } = [];

    /// <summary>When each level was reached, in minutes of play.</summary>
    public SortedDictionary<int, (int Day, double Minutes)> Levels { get; } = [];

    public void Play(int days, Action<Day>? ended = null)
    {
        for (var day = 0; day < days; day++)
        {
            var idle = 0;
            foreach (var pause in Pauses)
            {
                var before = player.Pauses;
                player.Visit(Visit, () => Levels.TryAdd(player.Level, (Days.Count + 1, player.Played.TotalMinutes)));
                idle += player.Pauses - before;
                player.Hand.Sleep(TimeSpan.FromHours(pause));
            }
            Days.Add(Today(idle));
            ended?.Invoke(Days[^1]);
        }
    }

    Day Today(int idle)
    {
        var constants = player.Design.Constants;
        var inventory = player.Get<IPlayerInventoryService>();
        var limit = inventory.Limit(InventoryGroupType.Goods).Current ?? 1;
        var goods = player.Design.Resources.Where(good => good.Item.Group == InventoryGroupType.Goods)
            .Select(good => player.Has(good.Item)).Where(amount => amount > 0).ToList();
        return new(Days.Count + 1, player.Level, player.Has(constants.SoftCurrency), player.Has(constants.HardCurrency),
            goods.Count, goods.Count(amount => amount >= limit), idle);
    }
}

/// <param name="Goods">How many kinds lie in the storage.</param>
/// <param name="Full">How many of them fill their shelf.</param>
/// <param name="Idle">Half minutes in which there was nothing to do.</param>
sealed record Day(int Number, int Level, long Coins, long Gems, int Goods, int Full, int Idle)
{
    public override string ToString() => string.Create(CultureInfo.InvariantCulture,
        $"day {Number,2}: level {Level,2}, {Coins,8:N0} coins, {Gems,5:N0} gems, {Goods,2} goods, {Full,2} full, idle {Idle / 2d,4:0.0} min");
}
