namespace Kestrel.Tidewood.Game.Data.Checks;

/// <summary>The answer of a requirement check.</summary>
public enum RequirementStatus
{
    NotRequired = 0,
    RequirementsMet = 1,
    RequirementsNotMet = 2,

    /// <summary>The storage is full and can't be enlarged.</summary>
    FullStorageNotSolvable = 3,
    NoFreeTiles = 4,

    /// <summary>A level, or another requirement of the design record.</summary>
    BalancingNotMet = 5,

    /// <summary>The costs.</summary>
    InventoryNotMet = 6,
}

public static class RequirementStatuses
{
    public static bool IsMet(this RequirementStatus status) =>
        status is RequirementStatus.NotRequired or RequirementStatus.RequirementsMet;

    public static RequirementStatus From(bool isMet) =>
        isMet ? RequirementStatus.RequirementsMet : RequirementStatus.RequirementsNotMet;

    /// <summary>Runs the check, for callers that only want to know whether to go on.</summary>
    public static async Task<bool> IsMetAsync<TCheck>(this TCheck check) where TCheck : IRequirementCheck =>
        (await check.CheckAsync()).IsMet();
}

/// <summary>A question with options, as a plain value: each option returns a changed copy.</summary>
public interface IRequirementCheck
{
    Task<RequirementStatus> CheckAsync();
}
