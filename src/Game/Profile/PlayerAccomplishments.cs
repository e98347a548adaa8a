/*
 * Lays out a row of five tiles: the player's level, three league trophies and the likes. The
 * constructor builds the tiles once, and Show fills them from a profile, as often as it is called.
 * Show passes the whole league list to the trophies, and each trophy finds its own entry through
 * the tournament design. The same lookup decides what the trophy's press opens.
 */
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Events.Tournaments.Leagues;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Profile;

/// <summary>Level, the trophies of three leagues, and likes. A trophy opens the leagues of its tournament.</summary>
sealed class PlayerAccomplishments : Panel
{
    readonly Localizer level = new() { Style = TextStyles.On(Palette.Blue, 60), MaxLines = 1 };
    readonly Localizer likes = new() { MaxLines = 2 };

    /// <summary>
    /// Spread into the grid by the constructor and filled again by Show, so the order here is the
    /// order on screen. With the level and the likes they make up the grid's 5 columns.
    /// </summary>
    readonly Trophy[] trophies =
    [
        new(TournamentKind.Player, "profile.league.player"), new(TournamentKind.Guild, "profile.league.guild"),
        new(TournamentKind.CruiseShip, "profile.league.cruise"),
    ];

    public PlayerAccomplishments()
    {
        Style = Plates.Tray;
        Padding = 18;
        var disc = new Panel
        {
            Style = Plates.Button(Palette.Blue), Width = 126, Height = 126, Align = Align.Center,
            Padding = new(0, 0, 0, 6), Children = [level],
        };
        Add(new Grid
        {
            Columns = 5, Spacing = new(15),
            Children =
            [
                Tile(disc, new Localizer("profile.level")), .. trophies, Tile(new IconView("heart", 111), likes),
            ],
        });
    }

    /// <summary>
    /// A missing social record counts as 0 likes. The foreign flag is handed on to the league
    /// dialog that a trophy opens.
    /// </summary>
    public void Show(int playerLevel, IReadOnlyList<LeagueParam> leagues, SocialParam? social, bool isForeign)
    {
        level.Shows = playerLevel;
        likes.Shows = LocalizerParams.CreateText("profile.likes", social?.Likes ?? 0);
        foreach (var trophy in trophies) trophy.Show(leagues, isForeign);
    }

    static Card Tile(UiNode picture, Localizer caption)
    {
        caption.Height = 63;
        return new()
        {
            Padding = new(9, 15, 9, 6), Spacing = 0, BlocksPointer = false,
            Children = [new UiNode { Height = 138, Children = [picture] }, caption],
        };
    }

    sealed class Trophy : PressArea
    {
        readonly TournamentKind kind;
        readonly LeagueTrophyLoader loader;

        public Trophy(TournamentKind kind, string captionKey)
        {
            this.kind = kind;
            Add(Tile(loader = new(kind, 132), new Localizer(captionKey)));
        }

        /// <summary>Whoever has no league yet is shown in the first.</summary>
        public void Show(IReadOnlyList<LeagueParam> leagues, bool isForeign)
        {
            // The design must hold a tournament of this kind, or First throws. The player's
            // records name the tournament by its balancing id, not by its kind, so the design is
            // needed to match them.
            var series = Get<IBalancingDataService>().Current.Tournaments.First(each => each.Kind == kind);
            var league = leagues.FirstOrDefault(each => each.BalancingId == series.Id.Value)?.Level ?? 1;
            loader.UpdateTrophy(league, series.SubLeagueAmount);
            // Set anew by each call, so that a press opens the dialog with the league and flag
            // shown last. Waiting for the dialog's end keeps it from being disposed while it is
            // open.
            ActionAsync = async () =>
            {
                await using var dialog =
                    Get<IUiStackingService>().Open(new LeaguesDialog(kind) { IsForeign = isForeign });
                dialog.Instance.UpdateLeagueDisplay(league, series.SubLeagueAmount);
                await dialog.Instance.Ended;
            };
        }
    }
}
