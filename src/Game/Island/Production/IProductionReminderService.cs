namespace Kestrel.Tidewood.Game.Island.Production;

/// <summary>On a producing building: whether the player wants to be told when it has finished.</summary>
public readonly record struct ProcessFinishedReminderSet(bool Value);

/// <summary>Keeps which running productions the player wants to be told about.</summary>
public interface IProductionReminderService
{
    /// <summary>Writes the building's <see cref="ProcessFinishedReminderSet"/>.</summary>
    void EnableDisableReminder(int serverBuildingId, bool isEnabled);

    /// <summary>Sets the reminders again that were saved on this machine, where the production still runs.</summary>
    void ReadSavedReminderData();
}
