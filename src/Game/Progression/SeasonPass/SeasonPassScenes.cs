/*
 * Builds gallery scenes that show the season's dialogs in fixed states. Most of them pass through
 * Scene: RunAsync ends a running season and starts a fresh one, AdvanceAsync sets points, pass and
 * claims, and only then is the dialog created. The state is made by cheat requests to the server,
 * so the steps have to wait for the game to catch up before the next one reads it.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Containers;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Inbox.Toasts;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Progression.SeasonPass.Ui;
using Kestrel.Tidewood.Game.Quests;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Progression.SeasonPass;

/// <summary>The gallery's scenes. Each lets its season run first, whatever the calendar says.</summary>
static class SeasonPassScenes
{
    const string First = "blossomSeason", Second = "regattaSeason";

    public static void AddTo(GameSetup game)
    {
        Scene("rewards", First, points: 180, hasPass: false, claims: 2, season => new SeasonPassDialog(season));
        Scene("tasks", First, points: 180, hasPass: false, claims: 2, Tasks);
        Scene("buy", First, points: 180, hasPass: false, claims: 2, season => new BuySeasonPassDialog(season));
        Scene("vault", Second, points: 2600, hasPass: true, claims: 32, season => new SeasonPassDialog(season));
        Scene("tasks-done", Second, points: 3000, hasPass: true, claims: 32, Tasks);
        // Needs no run, as the dialog is filled from the design alone. It shows the count of vault
        // levels and the rewards of the last one, so this season must have at least one such
        // level.
        game.Scene("season/vault-rewards", () =>
        {
            var season = game.Options.Design.SeasonFestivals[First];
            var levels = season.Threshold.Where(threshold => threshold.IsVaultLevel).ToList();
            return new SeasonPassVaultDialog(season, levels.Count, levels[^1].VaultRewards);
        });

        // The dialog is created last because it takes the season that RunAsync returns, and should
        // find the points and claims in place.
        void Scene(
            string name, string eventName, int points, bool hasPass, int claims, Func<RunningSeason, UiNode> show) =>
            game.Scene($"season/{name}", async () =>
            {
                var season = await RunAsync(game, game.Options.Design.Events[eventName]);
                await AdvanceAsync(game, season, points, hasPass, claims);
                return show(season);
            });
    }

    static SeasonPassDialog Tasks(RunningSeason season)
    {
        var dialog = new SeasonPassDialog(season);
        dialog.OpenTab(SeasonPassTabType.Tasks);
        return dialog;
    }

    /// <summary>A run of its own, so that no scene finds what another has claimed.</summary>
    static async Task<RunningSeason> RunAsync(GameSetup game, EventType type)
    {
        var (network, seasonPass) = (game.Get<INetworkService>(), game.Get<ISeasonPassQuestsImpl>());
        // The progress made below may complete a task, and its toast would lie over the scene.
        game.Get<IInGameNotificationService>().PauseNotifications(seasonPass);
        // Only one season counts as running, the first that the design lists. An older run left
        // active could be found in place of the new one, and the wait below would not end.
        if (seasonPass.Running is { } other)
        {
            // Without a pass, its end brings no vault that would cover the scene.
            await SetAsync(game, new(other.Type.PassType, 0));
            await network.SendNetworkMessageAsync(new UpdateEventCheatRequest { EventId = other.Run.EventId });
        }

        var created = await network.SendNetworkMessageAsync(
            new CreateEventCheatRequest { BalancingId = type.Id.Value, Duration = 20 * TimeUnits.Day });
        // The answer names the new run, but the game has to know it as running before anything
        // here can use it.
        await game.Stage.Loop.Until(() => seasonPass.Running?.Run.EventId == created.Event.EventId);
        var drawn = await network.SendNetworkMessageAsync(new RefreshSeasonFestivalQuestsCheatRequest());
        // SetAsync works with differences from the local amounts, so these have to be current
        // before AdvanceAsync.
        await network.SendNetworkMessageAsync(new InventoryInfoRequest());
        // Gives the first drawn quest some progress, and so needs a draw of at least one quest.
        await network.SendNetworkMessageAsync(
            new ProgressQuestTasksCheatRequest { QuestId = drawn.Quest[0].QuestId, QuestType = drawn.Quest[0].Type });
        return seasonPass.Running!;
    }

    /// <summary>
    /// Points and pass come before the claims that build on them. With claims 2 and no pass, two
    /// requests go out, for the free rewards of the first two thresholds.
    /// </summary>
    static async Task AdvanceAsync(GameSetup game, RunningSeason season, int points, bool hasPass, int claims)
    {
        // The listener stays off until the chests from the claims are gone again, and is switched
        // on only after their amount has been set to zero.
        var containers = game.Get<IRandomResourceContainerService>();
        containers.SetRandomResourceContainerResourceChangesListener(false);
        await SetAsync(game, new(season.Type.PointsType, points));
        await SetAsync(game, new(season.Type.PassType, hasPass ? 1 : 0));
        foreach (var threshold in season.Type.Threshold.Take(claims))
            await game.Get<INetworkService>().SendNetworkMessageAsync(new ClaimSeasonFestivalRewardsRequest
            {
                EventId = season.Run.EventId,
                Threshold = threshold.RequiredPoints,
                PassThreshold = hasPass && !threshold.IsVaultLevel ? threshold.RequiredPoints : SeasonStanding.None,
            });

        // A chest would open in front of the scene.
        await SetAsync(game, season.Type.Threshold[^1].ThresholdReward!.Value with { Amount = 0 });
        containers.SetRandomResourceContainerResourceChangesListener(true);
        // The claims above went straight to the network, past SeasonRewards, whose record is
        // brought up to date only by this request.
        await game.Get<ISeasonPassQuestsImpl>().RequestSeasonFestivalInfoAsync();
    }

    /// <summary>
    /// Sends the difference, not the amount: with 200 points in the inventory and 180 wanted, it
    /// adds -20. Nothing is sent if the amount already fits.
    /// </summary>
    static async Task SetAsync(GameSetup game, ItemTransaction wanted)
    {
        var more = wanted with { Amount = wanted.Amount - game.Get<IPlayerInventoryService>().GetAmount(wanted.Item) };
        if (more.Amount == 0) return;
        await game.Get<INetworkService>()
            .SendNetworkMessageAsync(new AddItemsCheatRequest { Item = { more.ToItemParam() } });
    }
}
