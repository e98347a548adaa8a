/*
 * Tests the missions of a guild's cruise: picking, discarding, failing and finishing them, and
 * shifting their time. InGuild prepares the guild and runs the earlier steps as the player, then
 * lets the case add refusals, some of them sent by the second member.
 */
using Google.Protobuf;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Protocol;
using static Kestrel.Tidewood.Protocol.StatusCode;
using static Kestrel.Tidewood.Server.Tests.CruiseDesign;

namespace Kestrel.Tidewood.Server.Tests.Changing;

/// <summary>A guild of two has the missions 1 to 6.</summary>
sealed class CruiseCommands : ChangingCommands
{
    protected override DesignData Design => CruiseDesign.Design;

    protected override ChangingCommand[] Cases =>
    [
        InGuild(Info),
        InGuild(Pick(1), [Discard(2)], (refusals, _) =>
        {
            // Discarding 2 uses it up and brings in mission 7, which can't be picked until its
            // waiting time is over.
            refusals.Add(Pick(2), AlreadyClaimed);
            refusals.Add(Pick(7), TimerNotReady);
        }),
        InGuild(new SkipCruiseShipMissionTimeRequest { MissionId = 7 }, [Discard(1)]),
        InGuild(Discard(1), [Pick(2)], (refusals, member) =>
        {
            // The player may discard a mission but the plain member may not. Mission 2 is refused
            // because it has been picked.
            refusals.Add(Discard(1), GuildMemberNotAuthorized, member);
            refusals.Add(Discard(2), AlreadyClaimed);
        }),
        InGuild(Fail(1), [Pick(1), Shift(Hour)], (refusals, member) => refusals.Add(Fail(1), InvalidData, member)),
        InGuild(Finish(giveUp: true), [Pick(1)], (refusals, _) =>
        {
            // Mission 1 is still in hand, which blocks picking another. It can't be failed yet
            // either; the case for Fail shifts the time by an Hour first.
            refusals.Add(Pick(2), QuestTaskNotFinishable);
            refusals.Add(Fail(1), QuestTaskNotFinishable);
            refusals.Add(Finish(), QuestNotCompleted);
        }) with { Case = "cruise" },
        InGuild(Shift(60), [Pick(1)], (refusals, _) => refusals.Add(Shift(-1), InvalidTimeAmount)),
    ];

    /// <summary>
    /// Generic so that Arranged gets the concrete request type, from which the case takes its name.
    /// </summary>
    static ChangingCommand InGuild<TRequest>(
        TRequest request, IMessage[]? before = null, Action<Refusals, TestClient>? refused = null)
        where TRequest : IMessage => Arranged(async scenario =>
    {
        // The member has to join before the guild of players 1 and 2 can be founded.
        var member = await scenario.Server.Join("member");
        await scenario.Server.FoundGuild(1, 2);
        foreach (var step in before ?? []) await scenario.Player.Succeed(step);
        refused?.Invoke(scenario.Refused, member);
        return request;
    });
}
