/*
 * Supplies the research unlocking case on a design of its own, in which four one-level researches
 * differ just enough for each refusal to have a single cause.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using static Kestrel.Tidewood.Protocol.StatusCode;
using static Kestrel.Tidewood.Server.Tests.TestDesign;

namespace Kestrel.Tidewood.Server.Tests.Changing;

sealed class ResearchCommands : ChangingCommands
{
    const int Cheap = 1, Dear = 2, Late = 3, Finished = 4;

    /// <summary>
    /// Built once per instance. Dear costs one coin more than StartCoins, so it can't be paid for,
    /// and Late asks for level 2.
    /// </summary>
    protected override DesignData Design { get; } = With(new()
    {
        Researches = [Line(Cheap, 10), Line(Dear, StartCoins + 1), Line(Late, 10, playerLevel: 2), Line(Finished, 10)],
    });

    protected override ChangingCommand[] Cases =>
    [
        new(Unlock(Cheap))
        {
            // Takes Finished to its only level, so a second unlock gives MaxLevelReached. It also
            // spends 10 coins, and the rest must still cover Cheap.
            Before = [Unlock(Finished)],
            Refused =
            {
                { Unlock(Dear), NotEnoughResources },
                { Unlock(Late), PlayerLevelTooLow },
                { Unlock(Finished), MaxLevelReached },
                { Unlock(99), InvalidResearchId },
            },
        },
    ];

    static UnlockResearchLevelRequest Unlock(int research) => new() { ResearchId = research };

    static ResearchType Line(int id, int coins, int playerLevel = 1) => new()
    {
        Id = new(id),
        Requirements = new() { MinPlayerLevel = playerLevel },
        ResearchLevel = [new() { Id = 1, Cost = [new(Coins, coins)], EffectBuffId = [new(1)] }],
    };
}
