using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using static Kestrel.Tidewood.Protocol.StatusCode;
using static Kestrel.Tidewood.Server.Tests.TestDesign;

namespace Kestrel.Tidewood.Server.Tests.Changing;

sealed class ShrineCommands : ChangingCommands
{
    const int Free = 1, Placed = 2, Dear = 3;

    protected override DesignData Design { get; } = With(
        new() { Runes = [Rune(Free, 1), Rune(Placed, 1), Rune(Dear, StartCoins + 1)] },
        Game.Constants with { RuneSlotLimit = 2 },
        Game.Start with { Features = [FeatureUnlockType.Shrine] });

    protected override ChangingCommand[] Cases =>
    [
        new(Place(Free))
        {
            Before = [Place(Placed)],
            Refused =
            {
                { Place(Placed), RuneAlreadyActive },
                { Place(Dear), NotEnoughResources },
                { Place(99), InvalidRuneId },
            },
        },
        new(new SetRuneRemainingTimeCheatRequest { BalancingId = Placed, RemainingSeconds = 5 })
        {
            Before = [Place(Placed), Place(Free)],
            Refused = { { Place(Dear), NoFreeRuneSlot } },
        },
    ];

    static ActivateRuneRequest Place(int rune) => new() { BalancingId = rune };

    static RuneType Rune(int id, int coins) => new() { Id = new(id), RunTime = 600, Cost = new(Coins, coins) };
}
