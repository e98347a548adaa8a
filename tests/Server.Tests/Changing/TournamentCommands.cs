using Google.Protobuf;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using static Kestrel.Tidewood.Protocol.StatusCode;

namespace Kestrel.Tidewood.Server.Tests.Changing;

sealed class TournamentCommands : ChangingCommands
{
    const int GuildRun = 1001, PlayerRun = 1002;

    static readonly AddGuildProjectTournamentPointsCheatRequest GuildPoints = new() { EventId = GuildRun, Points = 10 };

    static readonly TournamentLeague League = new()
    {
        LeagueOrderId = 1, InitialGroupSize = 1, FinalGroupSize = 2,
        Threshold = [new() { TournamentPointsRequired = 10, ThresholdReward = new(TestDesign.Gems, 1) }],
    };

    protected override DesignData Design { get; } = TestDesign.With(new()
    {
        Tournaments =
            [Series(TournamentType.Guild, TournamentKind.Guild), Series(TournamentType.Player, TournamentKind.Player)],
        Events = [Host(TournamentType.Guild), Host(TournamentType.Player)],
        Calendar = [new() { Id = new(1), Event = new(1) }, new() { Id = new(2), Event = new(2) }],
    });

    protected override ChangingCommand[] Cases =>
    [
        new(new AddPlayerTournamentPointsCheatRequest { EventId = PlayerRun, Points = 10 })
        {
            Refused =
            {
                { new AddPlayerTournamentPointsCheatRequest { EventId = PlayerRun, Points = -1 }, InvalidData },
                { new AddPlayerTournamentPointsCheatRequest { EventId = GuildRun, Points = 1 }, InvalidEventId },
                { GuildPoints, NotMemberOfGuild },
                { new EventRankingInfoRequest { EventId = PlayerRun + 1000 }, EventIsNotRunning },
            },
        },
        new(new SetPlayerLeagueCheatRequest { League = new() { Level = 2 } })
        {
            Refused = { { new SetPlayerLeagueCheatRequest { League = new() { Level = 3 } }, InvalidData } },
        },
        new(new SetTournamentLeagueCheatRequest { League = new() { BalancingId = 2, Level = 2 } })
        {
            Refused =
            {
                { new SetTournamentLeagueCheatRequest(), InvalidData },
                { new SetGuildLeagueCheatRequest { League = new() { Level = 2 } }, NotMemberOfGuild },
            },
        },
        InGuild(GuildPoints),
        InGuild(new SetGuildLeagueCheatRequest { League = new() { Level = 2 } }),
    ];

    static ChangingCommand InGuild<TRequest>(TRequest request) where TRequest : IMessage => Arranged(async scenario =>
    {
        await scenario.Server.FoundGuild(1);
        return request;
    });

    static TournamentType Series(Id<TournamentType> id, TournamentKind kind) =>
        new() { Id = id, Kind = kind, League = [League, League with { LeagueOrderId = 2 }] };

    static EventType Host(Id<TournamentType> series) =>
        new() { Id = new(series.Value), Kind = EventKind.Tournament, EventTypeId = new("tournaments", series.Value) };
}
