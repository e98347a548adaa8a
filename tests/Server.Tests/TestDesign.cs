using Kestrel.Tidewood.Design;

namespace Kestrel.Tidewood.Server.Tests;

/// <summary>A small game whose numbers no designer changes.</summary>
static class TestDesign
{
    public static readonly ItemId Coins = new(1, 1), Gems = new(1, 2);

    public static DesignData Data { get; } = new()
    {
        Start = new() { Items = [new(Coins, 100), new(Gems, 10)] },
    };
}
