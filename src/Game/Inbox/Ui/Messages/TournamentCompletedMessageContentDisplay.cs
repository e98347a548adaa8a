using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Events.CruiseShip;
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
    public static TournamentCompletedMessageData Of(InboxMessageGuildEventCompletedBodyParam body, int subLeagues) =>
        new(body.Rank, body.Ranking, body.LeagueLevel, body.EventEndTime,
            body.GuildLeagueLevelChange, body.GuildLeagueLevel, subLeagues);
}

/// <summary>The result of a tournament. Its rewards are handed out by the tournament's own dialog.</summary>
abstract class TournamentCompletedMessageContentDisplay<TMessage> : AMessageContentDisplay<TMessage>
    where TMessage : class, IInboxMessage
{
    static readonly string[] Trophies = ["medal-third", "medal-second", "medal-first", "trophy", "crown"];

    readonly TournamentKind kind;
    readonly Caption league = new() { IconSize = 78 };
    readonly IconView arrow = new(size: 51);
    readonly Row leagueChange;
    readonly Column ranking = new() { Spacing = 6 };

    protected TournamentCompletedMessageContentDisplay(
        TournamentKind kind, Func<InboxMessageTitleParam, InboxMessageBodyParam, TMessage> create) : base(create)
    {
        this.kind = kind;
        leagueChange = Body.Add(new Row { Spacing = 12, Gather = Align.Center, Children = [league, arrow] });
        Body.Add(ranking);
        Buttons.Add(new DeleteMessageButton(() => ShownMessageId));
    }

    protected void UpdateDisplay(TournamentCompletedMessageData data)
    {
        Description.Shows = LocalizerParams.CreateText(DescriptionKey, data.Rank);
        Date.Shows = LocalizerParams.CreateDate(data.EventEndTimestamp);
        ShowLeagueChange(data);

        var prizes = Get<IBalancingDataService>().Current.Tournaments.FirstOrDefault(type => type.Kind == kind)
            ?.League.ElementAtOrDefault(data.EventLeagueId - 1)?.Ranking ?? [];
        ranking.DestroyChildren();
        foreach (var entry in data.RankingParams)
        {
            var rewards = prizes.Where(prize => prize.StartRank <= entry.Rank && entry.Rank <= prize.EndRank)
                .SelectMany(prize => prize.RankReward);
            ranking.Add(
                new RankRow(entry.Rank, entry.Name, entry.CountryCode, entry.Points, rewards, entry.Rank == data.Rank));
        }
    }

    void ShowLeagueChange(TournamentCompletedMessageData data)
    {
        leagueChange.Active = data.LeagueLevelChange != 0;
        if (!leagueChange.Active) return;

        var isPromotion = data.LeagueLevelChange > 0;
        var tier = (data.LeagueLevel - 1) / Math.Max(1, data.SubLeagueAmount);
        arrow.Icon = isPromotion ? "up" : "down";
        league.Icon = Trophies[Math.Clamp(tier, 0, Trophies.Length - 1)];
        var name = LocalizerParams.CreateText($"league.{data.LeagueLevel}");
        league.Label = new Localizer(isPromotion ? "letters.promoted" : "letters.demoted", name)
        {
            Style = TextStyles.Heading,
        };
    }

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
        UpdateDisplay(new(body.Rank, body.Ranking, body.LeagueLevel, body.EventEndTime,
            body.PlayerLeagueLevelChange, body.PlayerLeagueLevel, Get<IPlayerService>().PlayerSubLeagueAmount));
    }
}

sealed class GuildTournamentCompletedMessageContentDisplay()
    : TournamentCompletedMessageContentDisplay<GuildTournamentCompletedMessage>(
        TournamentKind.Guild, GuildTournamentCompletedMessage.CreateReadMessage)
{
    protected override void Show(GuildTournamentCompletedMessage message) =>
        UpdateDisplay(TournamentCompletedMessageData.Of(message.Body, Get<IGuildService>().GuildSubLeagueAmount));
}

sealed class CruiseTournamentCompletedMessageContentDisplay()
    : TournamentCompletedMessageContentDisplay<CruiseTournamentCompletedMessage>(
        TournamentKind.CruiseShip, CruiseTournamentCompletedMessage.CreateReadMessage)
{
    protected override void Show(CruiseTournamentCompletedMessage message) => UpdateDisplay(
        TournamentCompletedMessageData.Of(message.Body, Get<ICruiseShipService>().CruiseShipTournamentSubLeagueAmount));
}
