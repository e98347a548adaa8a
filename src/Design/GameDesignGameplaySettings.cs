namespace Kestrel.Tidewood.Design;

/// <summary>Small timings and distances of the interface and of what guides the player.</summary>
public sealed record GameDesignGameplaySettings
{
    /// <summary>A press beside a dialog closes it only if the pointer has moved less than this, in pixels.</summary>
    public int CloseDialogRadiusTolerance { get; init; } = 20;

    public double TooltipControllerDisplayDelaySeconds { get; init; } = .45;

    /// <summary>A button stays locked this long after the first press, so a double click spends nothing.</summary>
    public double DoubleTapMinimumDelayInSeconds { get; init; } = .35;

    /// <summary>How long after that the second press counts.</summary>
    public double DoubleTapResetTimeInSeconds { get; init; } = 3;

    public double ToggleSliderAnimationDuration { get; init; } = .2;
    public int ProductionAdviceGiverSpawnTimerSeconds { get; init; } = 25;
    public int ProductionAdviceGiverDespawnTimerSeconds { get; init; } = 8;
    public int ProductionAdviceGiverMinimumPlayerLevelRequirement { get; init; } = 2;
    public int ProductionAdviceGiverMaximumPlayerLevelRequirement { get; init; } = 7;

    /// <summary>From how far the camera looks at an island that is being unlocked, in tiles.</summary>
    public double IslandUnlockZoomTarget { get; init; } = 76;
}
