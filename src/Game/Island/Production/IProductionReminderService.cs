namespace Kestrel.Tidewood.Game.Island.Production;

/// <summary>On a producing building: whether the player wants to be told when it has finished.</summary>
public readonly record struct ProcessFinishedReminderSet(bool Value);

/// <summary>A running production offers its reminder button as soon as a feature provides this.</summary>
public interface IProductionReminderService
{
    /// <summary>Writes the building's <see cref="ProcessFinishedReminderSet"/>.</summary>
    void EnableDisableReminder(int serverBuildingId, bool isEnabled);
}
