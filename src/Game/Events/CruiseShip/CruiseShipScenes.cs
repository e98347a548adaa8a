/*
 * Registers scenes that show the cruise ship's dialogs, notices and models on their own. Scenes
 * that need a cruise first start the event, make sure of a guild and load the missions, then
 * replace them with made-up ones in various states, and create their view last. The order matters,
 * because the server's answer would otherwise overwrite the made-up missions. The notices and
 * models need none of this and are added directly.
 */
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Events.CruiseShip.Scenery;
using Kestrel.Tidewood.Game.Events.CruiseShip.Ui;
using Kestrel.Tidewood.Game.Guilds;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Game.Quests;
using Kestrel.Tidewood.Protocol;
using static Kestrel.Tidewood.Design.TimeUnits;
using static Kestrel.Tidewood.Protocol.GuildMissionState;

namespace Kestrel.Tidewood.Game.Events.CruiseShip;

sealed class CruiseShipScenes(GameSetup game)
{
    /// <summary>
    /// The cast holds because CruiseShipFeature registers this very class as the service.
    /// </summary>
    CruiseShipService Cruise => (CruiseShipService)game.Get<ICruiseShipService>();

    public void AddAll()
    {
        OnCruise("cruise/missions", () => new CruiseShipDialog());
        OnCruise("cruise/mine", () => new CruiseShipPlayerMissionOverviewDialog());
        OnCruise("cruise/performance", () => new GuildPerformanceOverviewDialog());
        OnCruise("cruise/quota", () => new CruiseShipDailyQuotaReachedDialog(serverMissionId: 0));
        OnCruise("cruise/hud", () => new CruiseShipMissionHudButton { Align = Align.Center });
        game.Scene("cruise/taken", CruiseShipNotices.AlreadyTaken);
        game.Scene("cruise/give-up", CruiseShipNotices.GiveUp);
        game.Scene("cruise/discard", CruiseShipNotices.Discard);
        game.Scene("models/cruise", () => new Row
        {
            Align = Align.Center,
            Children =
            [
                new ModelView(CruiseShipModels.Ship) { Width = 960, Height = 780 },
                new ModelView(CruiseShipModels.Landing) { Width = 480, Height = 480 },
            ],
        });
    }

    /// <summary>
    /// The view is passed as a function and not as a finished node, so that it is built when the
    /// missions are in place.
    /// </summary>
    void OnCruise(string name, Func<UiNode> create) => game.Scene(name, async () =>
    {
        await SetSailAsync();
        MakeUpMissions();
        return create();
    });

    /// <summary>Gives the gallery's player a guild and a cruise, whatever the calendar says.</summary>
    async Task SetSailAsync()
    {
        var events = game.Get<IEventService>();
        var cruise = Cruise.CruiseShipTournamentEventBalancingAsset.Id;
        var run = await game.RunEventAsync(cruise);
        await events.MarkEventAsSeenAsync(run.EventId);
        // Several scenes come through here, and the player can be in a guild already after the
        // first of them.
        if (!game.Get<IGuildService>().IsPlayerInGuild)
            await game.Get<IGuildService>().CreateGuildAsync("Deck Hands", new() { Language = "en" });
        await Cruise.RequestCruiseShipMissionInfoAsync();
    }

    /// <summary>The server knows nothing of them.</summary>
    void MakeUpMissions()
    {
        var now = game.Get<ITimeService>().CurrentUtcTimestampInt;
        var player = game.Get<IPlayerService>().PlayerId.Current;
        // One mission of the player's for each state that the views draw differently: under way,
        // succeeded, given up and failed.
        GuildMissionState[] own = [GuildMissionPicked, GuildMissionSuccess, GuildMissionTrash, GuildMissionFail];
        // Up to thirteen missions, which use their design id as the server's id too, so either
        // kind of lookup finds them.
        List<GuildCruiseShipMissionParam> missions =
        [
            .. game.Options.Design.CruiseShipMissions.Take(13)
                .Select(type => new GuildCruiseShipMissionParam { Id = type.Id.Value, MissionId = type.Id.Value }),
        ];
        // Zip stops at the shorter list, so the first four missions get a state and the player as
        // owner, and the rest keep their defaults.
        foreach (var (mission, state) in missions.Zip(own))
        {
            mission.State = state;
            mission.AssignedMemberId = player;
            // The picked mission has an hour left. The failed one ended a day ago, before the
            // running cycle began, so just the success and the discarded one count towards today's
            // limit: two of the four.
            mission.EndTime = now + state switch { GuildMissionPicked => Hour, GuildMissionFail => -24 * Hour, _ => 0 };
        }
        // The last mission is shown cooling down for an hour. This line and the quest below need
        // at least one mission in the design data.
        missions[^1].StartTime = now + Hour;
        // The quest belongs to the picked mission, the first in the list, and is set before the
        // missions are announced, so that listeners find both.
        game.Get<IQuestService>().CruiseShipQuests.UpdateQuests(
        [
            new()
            {
                Type = QuestType.CruiseShipQuest, QuestId = missions[0].MissionId, State = QuestStateType.InProgress,
                EndTime = now + Hour, Task = { new QuestTaskParam { TaskId = 1, CurrentValue = 9, TargetValue = 15 } },
            },
        ], QuestUpdateMethod.Additive);
        Cruise.SetCruiseShipMissions(missions);
    }
}
