/*
 * Provides the two tournament series that rank guilds, on top of the shared TournamentService. The
 * generic base is given the message types and the functions that create each series' letters, so
 * both use the same code to show rewards and to read a league from a result. They differ in where
 * the league is kept, the guild service or a field of the service itself, and in points, since
 * only the guild series applies the guild's booster.
 */
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Events.CruiseShip;
using Kestrel.Tidewood.Game.Events.Tournaments.Rewards;
using Kestrel.Tidewood.Game.Guilds;
using Kestrel.Tidewood.Game.Inbox;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Events.Tournaments;

/// <summary>A series that ranks guilds. Each has its own classes of letters, with the same bodies.</summary>
abstract class AGuildTournamentService<TThreshold, TResult>(
    TournamentKind kind, InboxMessageType thresholdType, InboxMessageType resultType,
    Func<InboxMessageTitleParam, InboxMessageBodyParam, TThreshold> createThreshold,
    Func<InboxMessageTitleParam, InboxMessageBodyParam, TResult> createResult)
    : TournamentService(kind, thresholdType, resultType)
    where TThreshold : class, IGuildTournamentThresholdRewardMessage
    where TResult : class, IGuildTournamentRankingRewardMessage
{
    /// <summary>
    /// Each call gets its own shower, so nothing carries over from one batch of letters to the
    /// next.
    /// </summary>
    public override Task ShowThresholdRewardsAsync(IReadOnlyList<InboxMessageTitleParam> eligibleMessageTitles) =>
        new GuildTournamentCombinedThresholdRewardShower<TThreshold>(Design, Inbox, DialogOpener, createThreshold)
            .ShowCombinedThresholdRewardsAsync(eligibleMessageTitles);

    public override Task ShowRankingRewardsAsync(IReadOnlyList<InboxMessageTitleParam> eligibleMessageTitles) =>
        new GuildTournamentRankingRewardShower<TResult>(Inbox, Get<IGuildService>(), DialogOpener, createResult)
            .ShowRankingRewardsAsync(eligibleMessageTitles);

    /// <summary>
    /// Takes league and end time from the body of a result letter, or returns null if no letter
    /// comes back. It asks for no update of the read status, as the letter is only consulted here.
    /// </summary>
    protected override async Task<(LeagueParam League, int EndTime)?> ReadLeagueAsync(long messageId) =>
        await Inbox.ReadInboxMessageAsync(messageId, noUpdateOnReadStatus: true, createResult) is { Body: var body }
            ? (new() { BalancingId = body.BalancingId, Level = body.GuildLeagueLevel }, body.EventEndTime)
            : null;
}

/// <summary>
/// Keeps no league of its own: LeagueLevel reads it from the guild service, and SetLeague writes it
/// there.
/// </summary>
sealed class GuildTournamentService()
    : AGuildTournamentService<GuildTournamentThresholdRewardMessage, GuildTournamentCompletedMessage>(
        TournamentKind.Guild, InboxMessageType.GuildEventThresholdMessage, InboxMessageType.GuildEventCompletedMessage,
        GuildTournamentThresholdRewardMessage.CreateReadMessage, GuildTournamentCompletedMessage.CreateReadMessage),
    IGuildTournamentService
{
    public override string TournamentNotActiveLocaKey => "tournament.guild.notActive";
    public override int LeagueLevel => Get<IGuildService>().CurrentGuildLeague;

    /// <summary>
    /// Read from the guild's inventory at each use, so a change in the amount counts from the next
    /// calculation on.
    /// </summary>
    long Booster => Get<IGuildInventoryService>().GetAmount(Design.Guild.TournamentBooster);

    public override long GetBuffedPointReward(long baseValue) => TournamentBooster.Points(baseValue, Booster);

    /// <summary>
    /// Happiness plays no part here; the factor follows from the booster amount alone.
    /// </summary>
    public override double GetTournamentPointsFactor(long happiness) => TournamentBooster.Factor(Booster);

    protected override void SetLeague(LeagueParam league) => Get<IGuildService>().SetGuildLeague(league);
}

/// <summary>
/// Holds its league itself, apart from the one in the guild service, so the two series can stand in
/// different leagues.
/// </summary>
sealed class CruiseShipTournamentService()
    : AGuildTournamentService<GuildEventCruiseShipThresholdRewardMessage, CruiseTournamentCompletedMessage>(
        TournamentKind.CruiseShip,
        InboxMessageType.GuildEventCruiseShipThresholdMessage, InboxMessageType.GuildEventCruiseShipCompletedMessage,
        GuildEventCruiseShipThresholdRewardMessage.CreateReadMessage,
        CruiseTournamentCompletedMessage.CreateReadMessage),
    ICruiseShipTournamentService
{
    /// <summary>
    /// Null until a league is set, and LeagueLevel is 0 for that time. It lives only as long as
    /// this service.
    /// </summary>
    LeagueParam? current;

    public override string TournamentNotActiveLocaKey => "tournament.cruiseShip.notActive";
    public override int LeagueLevel => current?.Level ?? 0;
    public int CruiseShipSubLeagueAmount => Tournament.SubLeagueAmount;

    public void SetCurrentLeague(LeagueParam league) => current = league;

    /// <summary>
    /// Worked out at each call from the missions that the cruise ship service holds at that moment.
    /// </summary>
    public int GetTournamentPointsBasedOnCurrentMissionData() =>
        Design.PointsOf(Get<ICruiseShipService>().CurrentMissions);

    /// <summary>
    /// The booster does not count for cruise missions: 100 points stay 100.
    /// </summary>
    public override long GetBuffedPointReward(long baseValue) => baseValue;

    public override double GetTournamentPointsFactor(long happiness) => 1;

    /// <summary>
    /// Ends in the same field as the public SetCurrentLeague, so whichever is called last decides.
    /// </summary>
    protected override void SetLeague(LeagueParam league) => SetCurrentLeague(league);
}
