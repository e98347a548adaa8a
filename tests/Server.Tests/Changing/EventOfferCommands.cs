/*
 * Supplies the requests on event offers and the piggy bank that the inherited checks run against
 * the EventOfferDesign game. A case pairs an accepted request with the steps that must come before
 * it and with refused variants, each tied to its expected status code.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Protocol;
using static Kestrel.Tidewood.Protocol.StatusCode;
using static Kestrel.Tidewood.Server.Tests.EventOfferDesign;
using static Kestrel.Tidewood.Server.Tests.ShopDesign;

namespace Kestrel.Tidewood.Server.Tests.Changing;

sealed class EventOfferCommands : ChangingCommands
{
    protected override DesignData Design => EventOfferDesign.Game;

    protected override ChangingCommand[] Cases =>
    [
        new(BuyExchange(FirstGift))
        {
            Case = "of a chain", Refused = { { BuyExchange(LastGift), InvalidContainerId } },
        },
        new(new SetChainOfferCheatRequest { BracketId = 1, Position = 3 })
        {
            // Bracket 2 is refused even at position 1, and position 5 is refused in bracket 1,
            // where position 3 is accepted.
            Refused =
            {
                { new SetChainOfferCheatRequest { BracketId = 2, Position = 1 }, InvalidData },
                { new SetChainOfferCheatRequest { BracketId = 1, Position = 5 }, InvalidData },
            },
        },
        new(new ProgressPiggyBankRequest()) { Before = [Earn(7)] },
        new(new MarkLastPiggyBankChanceAsSeenRequest()) { Before = [new PiggyBankInfoRequest()] },
        new(new ClearPiggyBankCheatRequest()) { Before = [Earn(7), new ProgressPiggyBankRequest()] },
    ];
}
