/*
 * Presents a running egg hunt: the eggs held, the time left, the wait for new eggs, and the zones
 * where some lie. OnCreated builds the fixed layout, and Setup fills it on enabling, when spawn
 * definitions are updated, and after a paid skip. Setup depends on an order: the quest button is
 * refreshed first, then a spawn definition is chosen with the help of its quest, and that
 * definition drives the skip timer and the zones. When the event is over, the dialog closes
 * itself. A HUD button opens it.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Checks;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Events.SpawnPoints;
using Kestrel.Tidewood.Game.Events.Ui;
using Kestrel.Tidewood.Game.Shop;
using Kestrel.Tidewood.Game.Ui.Displays;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Events.EggHunt;

/// <summary>How many eggs the player has found, where others lie, and when new ones are hidden.</summary>
sealed class EggHuntDialog(EventType type) : View<bool>
{
    readonly ItemDisplay eggs = new(size: 108);
    readonly TimerDisplayHolder timer = new() { AlignY = Align.Center };
    readonly TimerDisplay respawnTimer = new() { Style = TextStyles.Number };
    readonly SkipButton skip = new(SkipTimerType.SpawnSystemCooldown, 0);
    readonly Row skipTimer = new() { Spacing = 18 };
    readonly EventQuestButton quest = new(type);

    readonly RecyclingList<EggHuntCellViewData, EggHuntCellView> zones = new()
    {
        Direction = Axis.Horizontal, Spacing = 18, Padding = 21, Gather = Align.Center,
    };

    /// <summary>
    /// Looked up at each use and not kept, so that the dialog works with the balancing data that is
    /// current at that moment.
    /// </summary>
    DesignData Design => Get<IBalancingDataService>().Current;
    ISpawnSystemDefinitionService Spawns => Get<ISpawnSystemDefinitionService>();

    protected override void OnCreated()
    {
        var host = new EventHost { Event = type, Says = LocalizerParams.CreateText(type.DescriptionKey()) };
        host.Add(eggs);
        skipTimer.Add(new Column
        {
            Gather = Align.Center,
            Children = [new Localizer("eggs.respawn") { Style = TextStyles.Small }, respawnTimer],
        });
        skipTimer.Add(skip);
        skip.ActionAsync = SkipAsync;
        var shop = new EventShopButton(type, ShopTabIdentifier.ThemedEvent, ShopClickOption.ThemedEventMerchant);
        // The tray is as high as a cell plus the list's padding of 21 above and below: 351 + 42 =
        // 393.
        Add(new DialogFrame
        {
            Icon = type.Icon, Title = new Localizer(type.NameKey()), MinWidth = 1170,
            Children =
            [
                host,
                new Panel { Style = Plates.Tray, Height = EggHuntCellView.Tallness + 42, Children = [zones] },
                new Row { Spacing = 36, Gather = Align.Center, Children = [timer, skipTimer, quest, shop] },
            ],
        });
    }

    protected override void OnEnabled()
    {
        Listen<EventEndedEvent>(ended =>
        {
            // The ending of some other event must not close this dialog.
            if (ended.EventParam.BalancingId == type.Id.Value) CompleteWithDefault();
        });
        Listen<SpawnSystemDefinitionsUpdatedEvent>(_ => Setup());
        Setup();
    }

    void Setup()
    {
        // What follows needs the run, so without one the dialog closes before anything is filled.
        if (!Get<IEventService>().TryGetActiveEventByBalancingId(type.Id, out var run))
        {
            CompleteWithDefault();
            return;
        }
        // Must come before the spawn definition is chosen, because that choice reads the button's
        // quest and would otherwise go by the previous refresh.
        quest.Refresh();
        timer.UpdateTimerDisplay(run.EndTime);
        if (GetEventResource() is { } egg) eggs.Shows = new(egg, Get<IPlayerInventoryService>().GetAmount(egg));

        // Ids without a definition are dropped. If several definitions qualify, the order in the
        // event's own list decides.
        var definition = GetSpawnDefinition();
        // No current time lies before -1, so without a definition the skip row is hidden. At time
        // 1000, an end of 1000 hides it as well, and an end of 1060 shows it.
        skip.EndTimestamp = definition is null ? -1 : Spawns.GetSpawnDefinitionRespawnTime(definition.Id);
        skipTimer.Active = Get<ITimeService>().CurrentUtcTimestampInt < skip.EndTimestamp;
        if (skipTimer.Active) respawnTimer.StartTimerTextUpdates(skip.EndTimestamp);
        if (definition is not null) SetScroller(definition);
    }

    /// <summary>
    /// The same resource listed twice counts as one. An empty list or an unknown resource gives
    /// null silently, while two different resources give null and an error in the log.
    /// </summary>
    InventoryItemData? GetEventResource()
    {
        if (type.EventResource.Distinct().Count() <= 1)
            return type.EventResource is [var egg, ..] ? Design.Resources.Find(egg)?.Item : null;
        Log.Error<EggHuntDialog>($"Event resources are different for event {type.Id.Value}");
        return null;
    }

    /// <summary>The first that runs, waits for the event's quest, or never stops.</summary>
    SpawnSystemDefinitionType? GetSpawnDefinition() => type.RelatedSpawnSystemDefinition
        .Select(id => Design.SpawnSystemDefinitions.Find(id)).OfType<SpawnSystemDefinitionType>()
        .FirstOrDefault(definition => Spawns.IsSpawnDefinitionActive(definition.Id)
            || quest.Quest is { } active && definition.IsActivationDependantOnQuest(Design, active.Id)
            || definition.SpawnerZones.Any(zone => !zone.CanBeStopped));

    void SetScroller(SpawnSystemDefinitionType definition)
    {
        Spawns.TryGetSpawnZones(definition.Id, out var filled);
        // Zones without spawn points or without an icon are left out. A zone missing from the
        // filled ones counts as 0 eggs and still gets a cell, with the remark in place of the
        // button.
        zones.Items =
        [
            .. from zone in definition.SpawnerZones
               let icon = definition.GetZoneIcon(zone.ZoneId)
               where zone.MaxSpawnPoints > 0 && icon is not null
               let available = filled.FirstOrDefault(known => known.ZoneId == zone.ZoneId)?.Slot.Count ?? 0
               select new EggHuntCellViewData(icon, available, zone.MaxSpawnPoints, () => Hint(definition, zone)),
        ];
        zones.ScrollShare = 0;
    }

    void Hint(SpawnSystemDefinitionType definition, SpawnerZone zone)
    {
        // The dialog goes first, so that it doesn't cover the spawn point that is brought into
        // focus.
        CompleteWithDefault();
        Spawns.FocusOnRandomSpawnPointInZoneInBackground(definition.Id, zone.ZoneId);
    }

    async Task SkipAsync()
    {
        // Chosen afresh, since the active definition or the quest may have changed since the last
        // Setup.
        if (GetSpawnDefinition() is not { } definition) return;
        // If the player can't pay, nothing is skipped and the dialog stays as it is.
        if (!await Get<IRequirementService>().CanPayAsync(skip.Costs)) return;
        await Spawns.SkipRespawnAsync(definition.Id);
        // The dialog may have been closed during the waits above, and then there is nothing left
        // to fill.
        if (IsEnabled) Setup();
    }
}

sealed class EggHuntHudButton : EventHudButton
{
    /// <summary>
    /// The dialog is made on the press and not with the button, so each press starts with a new
    /// one.
    /// </summary>
    public EggHuntHudButton(EventType type) : base(type) =>
        ActionAsync = () => Get<IUiStackingService>().AskAsync(new EggHuntDialog(Type));
}
