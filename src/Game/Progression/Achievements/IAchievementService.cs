using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Conditions;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Progression.Achievements;

public sealed record AchievementClaimableStatusUpdatedEvent(bool CanClaimAnyAchievement) : IGameEvent;

public sealed record AchievementClaimedEvent(Id<AchievementType> Achievement) : IGameEvent;

/// <summary>On the monument that opens the achievements.</summary>
public readonly record struct AchievementEntityTag;

/// <summary>What the toast of a completed level shows.</summary>
public sealed record AchievementNotificationData(
    Id<AchievementType> AchievementId, int AchievementLevel, int AchievementMaxLevel,
    Gradient BackgroundReference, string IconReference, LocalizerParams TitleLocalizerParams);

/// <summary>Long goals. The server keeps their progress; the client only knows whether one can be claimed.</summary>
public interface IAchievementService
{
    bool CanAnyAchievementBeClaimed { get; }

    void UpdateAnyAchievementClaimable(bool canAnyAchievementBeClaimed);

    Task<IReadOnlyList<AchievementParam>> GetAchievementsAsync();

    /// <summary>False if the server refused or wasn't reached; the player has then read why.</summary>
    Task<bool> ClaimAchievementAsync(Id<AchievementType> achievement);

    /// <summary>Null for an unknown achievement or level.</summary>
    AchievementNotificationData? GetAchievementNotificationData(AchievementParam achievement);

    /// <summary>Opens the dialog, or scrolls the open one.</summary>
    /// <param name="toFocus">Null for the first that can be claimed.</param>
    void ShowAchievementDialogInBackground(Id<AchievementType>? toFocus);
}

public sealed class AchievementClaimableCondition : EventCondition
{
    public AchievementClaimableCondition(
        IEventsDispatcher events, IAchievementService achievements, bool checkForNoAchievementClaimable = false)
        : base(events, () => achievements.CanAnyAchievementBeClaimed != checkForNoAchievementClaimable) =>
        On<AchievementClaimableStatusUpdatedEvent>();
}
