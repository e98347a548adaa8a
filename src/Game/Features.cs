/*
 * Lists the features that make up the game, as an array of instances in the order they are
 * started. It holds no logic: the position of a line is the information, and a feature takes part
 * in this list by having a line in it. The basics come first, such as time, stored values,
 * localization and network, then the shared interface parts, then data and progression, the world
 * with its camera and island, and after these the events, quests, shop and guilds.
 */
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Core.Application;
using Kestrel.Tidewood.Game.Data;
using Kestrel.Tidewood.Game.Data.Celebrations;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Events;
using Kestrel.Tidewood.Game.Guilds;
using Kestrel.Tidewood.Game.Inbox;
using Kestrel.Tidewood.Game.Data.Pellets;
using Kestrel.Tidewood.Game.Island;
using Kestrel.Tidewood.Game.Island.Buildings.Views;
using Kestrel.Tidewood.Game.Island.Overview;
using Kestrel.Tidewood.Game.Island.Strollers;
using Kestrel.Tidewood.Game.Island.Ui;
using Kestrel.Tidewood.Game.Island.Ui.Selected;
using Kestrel.Tidewood.Game.Island.Ui.Upgrades;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Network.KeyValues;
using Kestrel.Tidewood.Game.Profile.PlayerActionCounters;
using Kestrel.Tidewood.Game.Profile.PlayerTimers;
using Kestrel.Tidewood.Game.Profile.Settings;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Game.Quests;
using Kestrel.Tidewood.Game.Quests.OrderBoards;
using Kestrel.Tidewood.Game.Services;
using Kestrel.Tidewood.Game.Services.Adverts;
using Kestrel.Tidewood.Game.Services.Tracking;
using Kestrel.Tidewood.Game.Shop;
using Kestrel.Tidewood.Game.Services.Developer;
using Kestrel.Tidewood.Game.Start;
using Kestrel.Tidewood.Game.Tutorial;
using Kestrel.Tidewood.Game.Ui.Dialogs;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Elements;
using Kestrel.Tidewood.Game.Ui.Hud;
using Kestrel.Tidewood.Game.Ui.Inputs;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Game.Ui.Tooltips;
using Kestrel.Tidewood.Game.World;
using Kestrel.Tidewood.Game.World.Camera;
using Kestrel.Tidewood.Game.World.OffScreen;
using Kestrel.Tidewood.Game.World.SeamlessZoom;
using Kestrel.Tidewood.Game.World.Sounds;

namespace Kestrel.Tidewood.Game;

/// <summary>The game's table of contents, in start-up order.</summary>
static class Features
{
    /// <summary>
    /// A property and not a stored array: each read builds new instances of all the features, so
    /// whoever needs the same ones twice must keep the result of one read. Before moving a line,
    /// check what the feature uses while it starts, since those above it have had their turn and
    /// those below have not. The two at the end, BuildingHudFeature and UpgradeUiFeature, come even
    /// after StartFeature, so StartFeature is not the place to add behind by habit. The order of
    /// the using lines has no bearing on any of this.
    /// </summary>
    public static IFeature[] All =>
    [
        new CoreFeature(),
        new ApplicationFeature(),
        new TimeFeature(),
        new KeyValuesFeature(),
        new LocalizationFeature(),
        new NetworkFeature(),
        new ServicesFeature(),
        new TrackingFeature(),
        new AdvertisementFeature(),
        new DisplaysFeature(),
        new EffectsFeature(),
        new PelletsFeature(),
        new InputsFeature(),
        new TooltipsFeature(),
        new UiElementsFeature(),
        new HudFeature(),
        new DialogsFeature(),
        new CelebrationsFeature(),
        new SettingsFeature(),
        new DataFeature(),
        new ProgressionFeature(),
        new PlayerActionCountersFeature(),
        new PlayerTimersFeature(),
        new WorldFeature(),
        new CameraFeature(),
        new SeamlessZoomFeature(),
        new OffScreenIndicatorFeature(),
        new SoundscapeFeature(),
        new IslandFeature(),
        new BuildingViewsFeature(),
        new OverviewFeature(),
        new StrollersFeature(),
        new IslandUiFeature(),
        new EventFeature(),
        new QuestFeature(),
        new OrderBoardFeature(),
        new InboxFeature(),
        new ShopFeature(),
        new GuildFeature(),
        new TutorialFeature(),
        new DeveloperFeature(),
        new StartFeature(),
        new BuildingHudFeature(),
        new UpgradeUiFeature(),
    ];
}
