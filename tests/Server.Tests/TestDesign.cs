using Kestrel.Tidewood.Design;

namespace Kestrel.Tidewood.Server.Tests;

/// <summary>A small game whose numbers no designer changes.</summary>
static class TestDesign
{
    public const int StartCoins = 100;
    public static readonly ItemId Coins = new(1, 1), Gems = new(1, 2);

    public static DesignData Data { get; } = new()
    {
        Start = new() { Items = [new(Coins, StartCoins), new(Gems, 10)] },
    };

    public static AddItemsCheatRequest AddCoins(int amount) => new()
    {
        Item = { new ItemParam { InventoryGroupId = Coins.Group.Value, BalancingId = Coins.Id, Amount = amount } },
    };

    /// <summary>A good 200 kilobytes.</summary>
    public static IEnumerable<KeyValueParam> LongPairs =>
        Enumerable.Range(0, 50).Select(i => new KeyValueParam { Key = $"{i}", Value = new string('x', 4000) });
}
