/*
 * Tests what redeeming a voucher code and setting an email change, and when the two requests are
 * refused. Design adds five vouchers, and the code of a voucher hints at the state it is tested
 * in. The voucher case is arranged in steps because two of its refusals depend on earlier claims,
 * one of them by another player; the email case needs no preparation.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;

namespace Kestrel.Tidewood.Server.Tests.Changing;

sealed class AccountCommands : ChangingCommands
{
    protected override DesignData Design => TestDesign.With(new()
    {
        Vouchers =
        [
            new() { Id = new(1), Code = "AHOY", Reward = [new(TestDesign.Coins, 5)] },
            new() { Id = new(2), Code = "USED" },
            new() { Id = new(3), Code = "OVER", EndTime = 1 },
            new() { Id = new(4), Code = "SOON", StartTime = int.MaxValue },
            new() { Id = new(5), Code = "ONCE", Quota = 1 },
        ],
    });

    protected override ChangingCommand[] Cases =>
    [
        Arranged(async scenario =>
        {
            // Claimed in lower case and refused below as "USED", so the second claim is recognised
            // whatever the case of the letters.
            await scenario.Player.Ask(Voucher("used"));
            // ONCE has a quota of 1, so this claim by another player leaves none for the player
            // under test.
            await (await scenario.Server.Join("a faster player")).Ask(Voucher("once"));
            scenario.Refused.Add(Voucher("A HOY"), StatusCode.InvalidVoucherCode);
            scenario.Refused.Add(Voucher("USED"), StatusCode.VoucherAlreadyClaimed);
            scenario.Refused.Add(Voucher("OVER"), StatusCode.VoucherIsExpired);
            scenario.Refused.Add(Voucher("ONCE"), StatusCode.VoucherQuotaDepleted);
            scenario.Refused.Add(Voucher("SOON"), StatusCode.VoucherNotYetStarted);

            // Ten wrong codes use up this player's attempts, so even the valid AHOY is refused. A
            // separate player takes them because the final request needs a player who may still
            // try.
            var guesser = await scenario.Server.Join("a guesser");
            for (var guess = 0; guess < 10; guess++)
                scenario.Refused.Add(Voucher($"{guess}"), StatusCode.InvalidVoucherCode, guesser);
            scenario.Refused.Add(Voucher("AHOY"), StatusCode.PlayerActionCounterLimitReached, guesser);
            // Spaces around the code and lower case are accepted, while the space inside "A HOY"
            // is not.
            return Voucher(" ahoy ");
        }),
        new(Email(0, "a long secret"))
        {
            Refused =
            {
                { Email(0, "short"), StatusCode.InvalidData },
                { Email(999, "a long secret"), StatusCode.InvalidPlayerId },
            },
        },
    ];

    static UseVoucherCodeRequest Voucher(string code) => new() { Code = code };

    static SetEmailCheatRequest Email(long player, string password) =>
        new() { PlayerId = player, Email = "ada@example.org", Password = password };
}
