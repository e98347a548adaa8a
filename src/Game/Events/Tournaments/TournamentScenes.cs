/*
 * Registers named scenes that show the tournament dialogs and models with made-up or directly
 * started data. There are two ways to fill a dialog: RunningAsync starts a real event first, while
 * Started passes fixed values. Both hang an OnStart component on the dialog, so that the filling
 * waits until the dialog has started. The league change scenes need no filling, as their
 * constructors take the values.
 */
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Events.Tournaments.Leagues;
using Kestrel.Tidewood.Game.Events.Tournaments.Rewards;
using Kestrel.Tidewood.Game.Events.Tournaments.Ui;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Events.Tournaments;

static class TournamentScenes
{
    public static void AddTo(GameSetup game)
    {
        var design = game.Options.Design;
        // This scene and the next go through a started event, so they show what the event answers
        // and no fixed numbers.
        game.Scene("tournaments/player", () => RunningAsync(game, TournamentKind.Player));
        game.Scene("tournaments/unranked", () => RunningAsync(game, TournamentKind.CruiseShip));
        Started("tournaments/guild", () => new TournamentDialog(TournamentKind.Guild),
            dialog => dialog.SetFakeEvent(numberOfRankingEntries: 8, league: 1, currentPoints: 420));
        Started("tournaments/leagues", () => new LeaguesDialog(TournamentKind.Player),
            dialog => dialog.UpdateLeagueDisplay(5, 3));
        game.Scene("tournaments/promoted",
            () => new LeagueChangeDialog(TournamentKind.Player, newLeague: 4, leagueChange: 1));
        game.Scene("tournaments/demoted",
            () => new LeagueChangeDialog(TournamentKind.Guild, newLeague: 8, leagueChange: -1));
        Started("tournaments/threshold", () => new TournamentThresholdRewardDialog(TournamentKind.Player),
            dialog => dialog.ShowRewards(Prizes(), highestRewardIndex: 2));
        game.Scene("tournaments/won", () =>
        {
            var opener = new TournamentDialogOpener(game.Stage.Tools, TournamentKind.Player);
            // League 5 and rank 1 belong to the prizes at League[4] and Ranking[0], whose indexes
            // count from 0. Change both sides together.
            var celebration = opener.CreateCelebration(Prizes(), league: 5, rank: 1);
            // Prizes is called again, so the celebration gets its own list apart from the one
            // given to the opener.
            celebration.StartRewardCelebration([.. Prizes()]);
            return celebration;
        });
        game.Scene("models/tournaments", () => new Column
        {
            Align = Align.Center, Children = [.. Enum.GetValues<TournamentKind>().Select(ModelsOf)],
        });

        // The design needs at least five player leagues and a ranking entry in the fifth, or the
        // scenes that show prizes fail.
        List<ItemParam> Prizes() =>
        [
            .. design.TournamentOf(TournamentKind.Player).League[4].Ranking[0].RankReward
                .Select(prize => prize.ToItemParam()),
        ];

        // The scene gets the dialog back before fill has run; fill then runs on that same instance
        // from OnStart.
        void Started<T>(string name, Func<T> create, Action<T> fill) where T : UiNode => game.Scene(name, () =>
        {
            var dialog = create();
            dialog.Add(new OnStart(() => fill(dialog)));
            return dialog;
        });
    }

    /// <summary>Lets the tournament run first, whatever the calendar says.</summary>
    static async Task<UiNode> RunningAsync(GameSetup game, TournamentKind kind)
    {
        var host = game.Stage.Tools.TournamentOf(kind).TournamentBalancingAsset.Id;
        // Awaited before the dialog is made, because ShowEventStatusAsync needs the run that comes
        // back.
        var run = await game.RunEventAsync(host);
        var dialog = new TournamentDialog(kind);
        // OnStart takes a plain action and can't await, so the status is loaded in the background.
        dialog.Add(new OnStart(() => Guard.InBackground(() => dialog.ShowEventStatusAsync(run))));
        return dialog;
    }

    /// <summary>
    /// One row for each series: its building, then its trophies from tier 0 upwards.
    /// </summary>
    static Row ModelsOf(TournamentKind kind) => new()
    {
        Children =
        [
            new ModelView(TournamentModels.BuildingOf(kind)) { Width = 240, Height = 240 },
            .. Enumerable.Range(0, Trophies.TierCount).Select(tier => new IconView(Trophies.IconOf(kind, tier), 210)),
        ],
    };

    /// <summary>These dialogs are filled once they are open.</summary>
    sealed class OnStart(Action run) : Component
    {
        protected override void OnStarted() => run();
    }
}
