using System.Globalization;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Timers;
using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Network;

namespace Kestrel.Tidewood.Game.Island.Production.Reminders;

/// <summary>
/// While the game is in the background or off, the reminders are saved on this machine and their flags are cleared:
/// desktop notifications stand in for the toasts.
/// </summary>
sealed class ProductionReminderService(ISaveService saved) : GameService, IProductionReminderService
{
    bool hasBuildings, isInBackground, isRestored;

    Query Flagged => Get<BuildingRecords>().Own.With<ProcessFinishedReminderSet>();

    string SavedIds => saved.Get(SaveKeys.ProductionReadyReminderBuildingIds);

    public void EnableDisableReminder(int serverBuildingId, bool isEnabled)
    {
        if (Get<IBuildingService>().Find(serverBuildingId) is not { } building || !building.Has<ProductionData>())
            Log.Error<ProductionReminderService>(
                $"Did not find a building with id {serverBuildingId} to set the production reminder!");
        else if (building.IsIn(BuildingState.RunningProduction)
            && Get<ITimeService>().CurrentUtcTimestampDouble <= building.Get<TimerData>().EndTimestamp)
            building.Set(new ProcessFinishedReminderSet(isEnabled));
    }

    public void ReadSavedReminderData()
    {
        isRestored = true;
        if (SavedIds == "") return;

        try
        {
            foreach (var id in SavedIds.Split(','))
                EnableDisableReminder(int.Parse(id, CultureInfo.InvariantCulture), isEnabled: true);
        }
        catch (Exception failure) when (failure is FormatException or OverflowException)
        {
            Log.Error<ProductionReminderService>(
                $"Saved production reminders string has unknown format: {SavedIds}, exception: {failure.Message}");
        }
    }

    public void OnBuildingsCreated()
    {
        hasBuildings = true;
        Restore();
    }

    protected override void Initialize()
    {
        Events.AddListener<ApplicationDidExitForegroundEvent>(_ => SaveReminderData());
        Events.AddListener<ApplicationDidEnterForegroundEvent>(_ => isInBackground = false);
        Events.AddListener<TimeSyncedEvent>(_ => Restore());
    }

    void Restore()
    {
        if (hasBuildings && !isInBackground && !isRestored) ReadSavedReminderData();
    }

    void SaveReminderData()
    {
        var reminded = Flagged.Where(building => building.Get<ProcessFinishedReminderSet>().Value).ToList();
        var ids = reminded.Select(building => building.Get<Building>().Id.ToString(CultureInfo.InvariantCulture));

        // Leaving again before the saved ones were restored must not lose them.
        if (!isRestored) ids = SavedIds.Split(',', StringSplitOptions.RemoveEmptyEntries).Union(ids);
        saved.Set(SaveKeys.ProductionReadyReminderBuildingIds, string.Join(',', ids));
        isInBackground = true;
        isRestored = false;

        // Later: other listeners of this event still read the flags.
        Loop.Post(() =>
        {
            foreach (var building in reminded.Where(building => !isRestored && Flagged.Contains(building)))
                building.Set(new ProcessFinishedReminderSet(false));
        });
    }
}
