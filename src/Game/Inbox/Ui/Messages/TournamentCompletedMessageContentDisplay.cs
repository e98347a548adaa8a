/*
 * Shows how a player, guild or cruise ship tournament ended: the rank, a league change if there
 * was one, and the full ranking. The sealed classes at the end pick the tournament kind and
 * convert their message bodies into one shared record. Their Show passes that record to
 * UpdateDisplay in the generic base, which fills the widgets built by its constructor.
 */
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Events.CruiseShip;
using Kestrel.Tidewood.Game.Events.Tournaments;
using Kestrel.Tidewood.Game.Events.Tournaments.Leagues;
using Kestrel.Tidewood.Game.Events.Tournaments.Ui;
using Kestrel.Tidewood.Game.Guilds;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Inbox.Ui.Messages;

/// <param name="EventLeagueId">The league that the tournament was played in.</param>
/// <param name="LeagueLevel">The league after it.</param>
sealed record TournamentCompletedMessageData(
    int Rank, IReadOnlyList<RankingParam> RankingParams, int EventLeagueId, int EventEndTimestamp,
    int LeagueLevelChange, int LeagueLevel, int SubLeagueAmount)
{
    /// <summary>
    /// Shared by the guild and cruise ship messages, whose bodies have the same type. The body's
    /// LeagueLevel is the league played in and becomes EventLeagueId, while GuildLeagueLevel
    /// becomes LeagueLevel. These are neighbouring ints passed by position, so a swap would compile
    /// unnoticed.
    /// </summary>
    public static TournamentCompletedMessageData Of(InboxMessageGuildEventCompletedBodyParam body, int subLeagues) =>
        new(body.Rank, body.Ranking, body.LeagueLevel, body.EventEndTime,
            body.GuildLeagueLevelChange, body.GuildLeagueLevel, subLeagues);
}

/// <summary>The result of a tournament. Its rewards are handed out by the tournament's own dialog.</summary>
abstract class TournamentCompletedMessageContentDisplay<TMessage> : AMessageContentDisplay<TMessage>
    where TMessage : class, IInboxMessage
{
    /// <summary>
    /// Decides the trophy, the ranking, the tournament looked up for it and the description's key.
    /// </summary>
    readonly TournamentKind kind;
    readonly LeagueTrophyLoader trophy;
    readonly Localizer league = new() { Style = TextStyles.Heading };
    readonly TournamentPromotionDemotionDisplay arrow = new(51);
    readonly Row leagueChange;
    readonly TournamentRankingScrollerController ranking;

    protected TournamentCompletedMessageContentDisplay(
        TournamentKind kind, Func<InboxMessageTitleParam, InboxMessageBodyParam, TMessage> create) : base(create)
    {
        this.kind = kind;
        trophy = new(kind, 78);
        leagueChange = new() { Spacing = 12, Gather = Align.Center, Children = [trophy, league, arrow] };
        ranking = new(kind) { Padding = 12 };
        var tray = new Panel { Style = Plates.Tray, Grow = 1, Children = [ranking] };
        // The ranking scrolls by itself, so it takes the place of the scrolling body.
        Scroll.Active = false;
        // The new column goes beside the deactivated Scroll, under the same parent, which has to
        // exist by now. Moving the description to index 0 puts it above the league change and the
        // ranking.
        Description.MoveTo(Scroll.Parent!.Add(new Column { Spacing = 12, Children = [leagueChange, tray] }), index: 0);
        Buttons.Add(new DeleteMessageButton(() => ShownMessageId));
    }

    protected void UpdateDisplay(TournamentCompletedMessageData data)
    {
        Description.Shows = LocalizerParams.CreateText(DescriptionKey, data.Rank);
        Date.Shows = LocalizerParams.CreateDate(data.EventEndTimestamp);
        ShowLeagueChange(data);
        // The ranking is built for the league that was played in, not the one reached afterwards,
        // which only ShowLeagueChange uses.
        ranking.SetData(new TournamentRankingDataFactory(Stage.Tools).GetTournamentRankingEntryData(
            data.RankingParams, Stage.Tools.TournamentOf(kind).Tournament.Id, data.EventLeagueId,
            addRewardGroupRankingEntries: false));
    }

    void ShowLeagueChange(TournamentCompletedMessageData data)
    {
        // Set on each call, so a row hidden for one message returns for the next. A change of 0
        // hides it and skips the rest, leaving old values in widgets that aren't seen.
        leagueChange.Active = data.LeagueLevelChange != 0;
        if (!leagueChange.Active) return;
        trophy.UpdateTrophy(data.LeagueLevel, data.SubLeagueAmount);
        arrow.UpdateDisplay(PromotionTypes.Of(data.LeagueLevelChange));
        // The sign picks the text and the level names the new league: a change of -1 with level 4
        // gives the demoted text with the name of league 4.
        league.Shows = LocalizerParams.CreateText(
            data.LeagueLevelChange > 0 ? "letters.promoted" : "letters.demoted",
            LeagueLabelConfig.NameOf(data.LeagueLevel));
    }

    /// <summary>
    /// Cruise ship tournaments use the default arm, and so would a kind added later without an arm
    /// of its own.
    /// </summary>
    string DescriptionKey => kind switch
    {
        TournamentKind.Player => "letters.playerTournament.text",
        TournamentKind.Guild => "letters.guildTournament.text",
        _ => "letters.cruiseTournament.text",
    };
}

sealed class PlayerTournamentCompletedMessageContentDisplay()
    : TournamentCompletedMessageContentDisplay<PlayerTournamentCompletedMessage>(
        TournamentKind.Player, PlayerTournamentCompletedMessage.CreateReadMessage)
{
    protected override void Show(PlayerTournamentCompletedMessage message)
    {
        var body = message.Body;
        // This body has player fields for the league change and the new league, so it can't go
        // through Of. The order must follow the record: LeagueLevel is the league played in,
        // PlayerLeagueLevel the one after.
        UpdateDisplay(new(body.Rank, body.Ranking, body.LeagueLevel, body.EventEndTime,
            body.PlayerLeagueLevelChange, body.PlayerLeagueLevel, Get<IPlayerService>().PlayerSubLeagueAmount));
    }
}

sealed class GuildTournamentCompletedMessageContentDisplay()
    : TournamentCompletedMessageContentDisplay<GuildTournamentCompletedMessage>(
        TournamentKind.Guild, GuildTournamentCompletedMessage.CreateReadMessage)
{
    /// <summary>
    /// The number of subleagues isn't in the message, so it is read from the guild service as it
    /// stands when the message is shown.
    /// </summary>
    protected override void Show(GuildTournamentCompletedMessage message) =>
        UpdateDisplay(TournamentCompletedMessageData.Of(message.Body, Get<IGuildService>().GuildSubLeagueAmount));
}

sealed class CruiseTournamentCompletedMessageContentDisplay()
    : TournamentCompletedMessageContentDisplay<CruiseTournamentCompletedMessage>(
        TournamentKind.CruiseShip, CruiseTournamentCompletedMessage.CreateReadMessage)
{
    /// <summary>
    /// Uses the same conversion as the guild tournament, but the cruise ship service supplies the
    /// number of subleagues.
    /// </summary>
    protected override void Show(CruiseTournamentCompletedMessage message) => UpdateDisplay(
        TournamentCompletedMessageData.Of(message.Body, Get<ICruiseShipService>().CruiseShipTournamentSubLeagueAmount));
}
