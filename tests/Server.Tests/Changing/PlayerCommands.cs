/*
 * Supplies the requests on a player's own account: stored keys, names, country, the pending GDPR
 * deletion, level and features. Most cases work on a new player without preparation; only stopping
 * a deletion needs one started first.
 */
using Kestrel.Tidewood.Design;
using static Kestrel.Tidewood.Protocol.StatusCode;
using static Kestrel.Tidewood.Server.Tests.TestDesign;

namespace Kestrel.Tidewood.Server.Tests.Changing;

sealed class PlayerCommands : ChangingCommands
{
    /// <summary>
    /// Adds one country to the common test design, as a country code is accepted only if the design
    /// lists it.
    /// </summary>
    protected override DesignData Design =>
        TestDesign.With(new() { Countries = [new() { Id = new(405), Name = "DE" }] });

    protected override ChangingCommand[] Cases =>
    [
        new(Set("music")) { Refused = { { Set(new('x', 1000)), KeyValueTooLong } } },
        new(new SetShiftLevelCheatRequest { ShiftLevel = 3 }),
        new(new ChangePlayerNameRequest { PlayerName = " Ada " })
        {
            // Spaces around " Ada " are accepted, but two letters are too few, "_" and "!" are not
            // allowed, and a blocked word counts even inside a longer name.
            Refused =
            {
                { new ChangePlayerNameRequest { PlayerName = "Al" }, NameTooShort },
                { new ChangePlayerNameRequest { PlayerName = "A_da!" }, InvalidTextCharacters },
                { new ChangePlayerNameRequest { PlayerName = "TheAdmin" }, NameBlocked },
            },
        },
        new(new ChangeIslandNameRequest { BalancingId = Home, Name = "Sunny Cove" })
        {
            Refused = { { new ChangeIslandNameRequest { BalancingId = 2, Name = "Cove" }, InvalidIslandId } },
        },
        new(new ChangePlayerCountryCodeRequest { CountryCode = "DE" })
        {
            // Codes are matched by exact case, so "de" does not find "DE".
            Refused = { { new ChangePlayerCountryCodeRequest { CountryCode = "de" }, InvalidCountryCode } },
        },
        new(new StartGdprDeletionRequest()),
        new(new StopGdprDeletionRequest()) { Before = [new StartGdprDeletionRequest()] },
        new(new UpdateGdprDeletionTimeCheatRequest { GdprDeletionTime = int.MaxValue })
        {
            // Zero is the boundary that matters: int.MaxValue is accepted, a negative time is not.
            Refused = { { new UpdateGdprDeletionTimeCheatRequest { GdprDeletionTime = -1 }, InvalidTimeAmount } },
        },
        new(new PlayerLevelUpRequest()),
        new(new UnlockFeatureRequest { FeatureId = Market })
        {
            Refused = { { new UnlockFeatureRequest { FeatureId = 7 }, InvalidFeatureId } },
        },
    ];

    static SetKeyValueRequest Set(string key) => new() { KeyValue = { new KeyValueParam { Key = key, Value = "0" } } };
}
