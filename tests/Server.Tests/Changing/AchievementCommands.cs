/*
 * Tests claiming an achievement and the cheat that advances one. Three equal goals are brought to
 * different states, so that one setup serves the successful claim and its refusals. The start is
 * extended by the achievements feature, and the steps in Before run in order ahead of the request
 * under test.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using static Kestrel.Tidewood.Protocol.StatusCode;
using static Kestrel.Tidewood.Server.Tests.TestDesign;

namespace Kestrel.Tidewood.Server.Tests.Changing;

sealed class AchievementCommands : ChangingCommands
{
    const int Near = 1, Far = 2, Claimed = 3;

    protected override DesignData Design { get; } = With(
        new() { Achievements = [Goal(Near), Goal(Far), Goal(Claimed)] },
        start: Game.Start with { Features = [FeatureUnlockType.Achievements] });

    protected override ChangingCommand[] Cases =>
    [
        new(Claim(Near))
        {
            // A goal needs 3. Near has 3 and can be claimed, Far stops at 2, and Claimed has 3 but
            // its reward is taken by the last step, which must follow its progress.
            Before = [Advance(Near, 3), Advance(Far, 2), Advance(Claimed, 3), Claim(Claimed)],
            Refused =
            {
                { Claim(Far), NotEnoughProgress },
                { Claim(Claimed), AlreadyClaimed },
                { Claim(99), InvalidAchievementId },
            },
        },
        new(Advance(Far, 1)) { Refused = { { Advance(Far, -1), InvalidData } } },
    ];

    static ClaimAchievementRequest Claim(int id) => new() { AchievementId = id };

    static AddAchievementProgressCheatRequest Advance(int id, int by) => new() { BalancingId = id, Amount = by };

    /// <summary>
    /// One stage only: progress of 3 earns 2 gems.
    /// </summary>
    static AchievementType Goal(int id) => new()
    {
        Id = new(id), AchievementLevel = [new() { AchievementStage = 1, Amount = 3, Rewards = [new(Gems, 2)] }],
    };
}
