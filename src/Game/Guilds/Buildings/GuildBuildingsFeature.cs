/*
 * Registers with the game setup what the guild's places need: models, places, the systems that
 * react to taps, handlers for server messages, and the ways into the bank from elsewhere. Most of
 * it is callbacks that run later, such as the opening of a dialog, the guidance for a quest or the
 * building of a scene. The content check guards what the bank dialog takes for granted about its
 * offers, and the scenes show dialogs and models with a sample guild.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Content;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Guilds.Bank;
using Kestrel.Tidewood.Game.Guilds.Buildings.Models;
using Kestrel.Tidewood.Game.Guilds.Logbook;
using Kestrel.Tidewood.Game.Guilds.Projects;
using Kestrel.Tidewood.Game.Quests;
using Kestrel.Tidewood.Game.Shop;
using Kestrel.Tidewood.Game.Tutorial.Guidances;
using Kestrel.Tidewood.Game.World.Camera;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Guilds.Buildings;

/// <summary>Beacon Rock: lighthouse, log, project house, bank, statue, and what the guild upgrades.</summary>
sealed class GuildBuildingsFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        game.Models(GuildPlaceModels.AddTo);
        game.Models(GuildBuildingModels.AddTo);
        game.Models(LeagueStatueModels.AddTo);
        GuildPlaces.AddTo(game);
        game.System<GuildLighthouseBuildingTapSystem>();
        game.System<GuildLogBuildingTapSystem>();
        game.System<GuildProjectBuildingTapSystem>();
        game.System<GuildBankBuildingTapSystem>();
        game.System<LeagueStatueTapSystem>();
        game.System<LeagueStatueViewHandlerSystem>();
        game.System<SyncManagedGuildProjectDataToEcsBuildingsSystem>();
        // Passes the message on as an event, so that listeners need to know only the event and not
        // the push.
        game.Push<GuildLogNotification>(push => game.Stage.Events.SendEvent(new GuildLogUpdatedEvent(push.Logs)));

        // Buildings, items and buffs are taken out of every message that is listened for.
        game.Push<UpgradeGuildBuildingResponse>(_ => { });
        game.Push<GuildInventoryNotification>(_ => { });

        DonationIcons.AddTo(game.Get<Portraits>());
        // The guild funds have no page in the shop itself: whoever asks for that tab gets a new
        // bank dialog instead.
        game.ShopTabElsewhere(
            ShopTabIdentifier.GuildFunds, () => game.Get<IUiStackingService>().AskAsync(new GuildBankDialog()));
        game.QuestGuidance(new("guildProjectHouse", ShowProjectHouseAsync));
        game.ContentCheck(CheckDonations);
        AddScenes(game);
    }

    /// <summary>
    /// False means that the camera didn't get to the house, and then no arrow is shown. True comes
    /// only after the arrow's task has ended.
    /// </summary>
    static async Task<bool> ShowProjectHouseAsync(GuidanceController controller)
    {
        var slots = controller.Get<IBalancingDataService>().Current.WorldSlots;
        // The place comes from the design's world slot, so no entity of the house has to be looked
        // up.
        var place = slots[WorldSlotType.GuildProjectHouse].Position.ToVector3();
        if (!await controller.Get<IGameCamera>().FocusAsync(place)) return false;

        await controller.Get<IGuidanceService>().ShowGuidanceArrowAtPositionAsync(place);
        return true;
    }

    static void CheckDonations(DesignData design, ContentReport report)
    {
        // GuildBankDialog shows and confirms only the first cost and the first reward, and shows
        // no limit. A donation with two costs, for example, is reported here, since the second
        // would never be seen by the player. Offers of other categories pass unchecked.
        foreach (var offer in design.ResourceExchangeContainers)
            report.If(offer.Category == ResourceExchangeCategory.GuildResourceExchange
                && offer is not { Cost.Count: 1, Reward.Count: 1, MaxPurchaseAmount: 0 },
                offer, nameof(offer.Category), "a donation has one cost, one reward and no limit");
    }

    static void AddScenes(GameSetup game)
    {
        // Both dialog scenes share this guild, and each awaits its preparation before it makes its
        // dialog. Without a guild the bank dialog would close as soon as it is enabled.
        var sample = new SampleGuild(game);
        game.Scene("guild/bank", async () =>
        {
            await sample.FoundAsync();
            return new GuildBankDialog();
        });
        game.Scene("guild/log", async () =>
        {
            await sample.RunProjectsAsync();
            return new GuildLogDialog();
        });
        string[] places =
            [GuildPlaceModels.Lighthouse, GuildPlaceModels.ProjectHouse, GuildPlaceModels.Bank, GuildPlaceModels.Log];
        // Pairs each place with each level, all levels of the lighthouse first, in the "key/level"
        // form that GuildPlaceView uses too. The statues follow, with the default one in front.
        game.Scene("models/guild places", () => Sheet(
            from place in places from level in Enumerable.Range(1, GuildPlaceModels.Levels) select $"{place}/{level}",
            LeagueStatueModels.Bands.Prepend(LeagueStatueModels.Default)));
        // Taken from the design, so a new guild building turns up here without a change.
        game.Scene("models/guild buildings", () => Sheet(
            game.Options.Design.Buildings.Where(type => type.IsGuildBuilding).Select(type => type.View), []));

        // Six columns of 280 fill the width of 1680 exactly.
        static UiNode Sheet(IEnumerable<string> models, IEnumerable<string> more) => new Grid
        {
            Columns = 6, Width = 1680,
            Children = [.. models.Concat(more).Select(key => new ModelView(key) { Width = 280, Height = 280 })],
        };
    }
}
