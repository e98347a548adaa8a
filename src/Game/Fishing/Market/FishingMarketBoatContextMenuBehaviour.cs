/*
 * Builds the sign for the selected market ship: the boat's name, a short list of missions and a
 * hint. The panel fills the list once, when it is created. From then on the list keeps the boat id
 * and builds itself anew at each single mission update, whichever slot it concerns.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Fishing.Missions;
using Kestrel.Tidewood.Game.Ui.Localization;
using static Kestrel.Tidewood.Game.Ui.Localization.LocalizerParams;

namespace Kestrel.Tidewood.Game.Fishing.Market;

/// <summary>Hovers over the selected market ship: its name, and the missions of its first slots.</summary>
sealed class FishingMarketBoatContextMenuBehaviour(int boatId) : Panel
{
    protected override void OnCreated()
    {
        Padding = 18;
        var boat = Get<IBalancingDataService>().Current.FishingMissionBoats.Find(new(boatId));
        var title = new Localizer { Style = TextStyles.Heading };
        // A boat id without design data leaves the heading without text.
        if (boat is not null) title.Shows = CreateText(boat.NameKey());
        var missions = new FishingMissionContextMenuItemContainer();
        var hint = new Localizer("market.sailHere") { Style = TextStyles.Small };
        Add(new Column { Spacing = 12, Children = [title, missions, hint] });
        missions.ShowFishingMissionItems(boatId);
    }
}

sealed class FishingMissionContextMenuItemContainer : Column
{
    /// <summary>
    /// A limit on the slot id, not a count: slots 1 and 2 are shown, slot 3 is not.
    /// </summary>
    const int Entries = 2;

    int boatId;

    public FishingMissionContextMenuItemContainer() => Spacing = 12;

    public void ShowFishingMissionItems(int boat)
    {
        boatId = boat;
        // Each call builds the whole list, so the old items go first or they would stand there
        // twice.
        DestroyChildren();
        var service = Get<IFishingMissionService>();
        service.TryGetMissionsByMarketBoatId(boatId, out var missions);
        // A mission whose display data can't be made is logged and left out; the others still
        // appear.
        foreach (var mission in missions.Where(each => each.SlotId <= Entries).OrderBy(each => each.SlotId))
            if (service.TryGetFishingMissionDataFromServerData(mission, out var data))
                Add(new FishingMissionProgressOrCooldownItem { SlotId = mission.SlotId })
                    .SetupInBackground(data, updatedData: false);
            else Log.Error<FishingMissionContextMenuItemContainer>(
                $"Somehow could not generate mission data in slot {mission.SlotId} for boat {boatId}!");
    }

    /// <summary>A cooldown can be skipped from here, too.</summary>
    protected override void OnEnabled() =>
        Listen<SingleFishingMissionUpdatedEvent>(_ => ShowFishingMissionItems(boatId));
}
