using static Kestrel.Tidewood.Server.Tests.TestDesign;

namespace Kestrel.Tidewood.Server.Tests.Changing;

sealed class PlayerCommands : ChangingCommands
{
    protected override ChangingCommand[] Cases =>
    [
        new(new SetKeyValueRequest { KeyValue = { new KeyValueParam { Key = "music", Value = "0" } } })
        {
            Wrong = [new SetKeyValueRequest { KeyValue = { new KeyValueParam { Key = new('x', 1000) } } }],
        },
        new(new SetShiftLevelCheatRequest { ShiftLevel = 3 }),
        new(new ChangePlayerNameRequest { PlayerName = " Ada " })
        {
            Wrong =
            [
                new ChangePlayerNameRequest { PlayerName = "Al" },
                new ChangePlayerNameRequest { PlayerName = "A_da!" },
                new ChangePlayerNameRequest { PlayerName = "TheAdmin" },
            ],
        },
        new(new ChangeIslandNameRequest { BalancingId = Home, Name = "Sunny Cove" })
        {
            Wrong = [new ChangeIslandNameRequest { BalancingId = 2, Name = "Sunny Cove" }],
        },
        new(new StartGdprDeletionRequest()),
        new(new StopGdprDeletionRequest()) { Before = [new StartGdprDeletionRequest()] },
        new(new PlayerLevelUpRequest()),
        new(new UnlockFeatureRequest { FeatureId = Market }) { Wrong = [new UnlockFeatureRequest { FeatureId = 7 }] },
    ];
}
