/*
 * Keeps whether an achievement can be claimed, asks the server for the list and for claims, and
 * finds the look of a level for its notification. The claimable flag changes through
 * UpdateAnyAchievementClaimable, which also runs after each fetched list and sends its event only
 * on a change. A claim sends its own event and leaves the flag alone. Looks come from
 * AchievementLevelAdditionalData, whose colour table also sets the number of stars in the level
 * display.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Requests;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;
using static Kestrel.Tidewood.Game.Ui.Localization.LocalizerParams;

namespace Kestrel.Tidewood.Game.Progression.Achievements;

sealed class AchievementService : GameService, IAchievementService
{
    public bool CanAnyAchievementBeClaimed { get; private set; }

    public void UpdateAnyAchievementClaimable(bool canAnyAchievementBeClaimed)
    {
        if (CanAnyAchievementBeClaimed == canAnyAchievementBeClaimed) return;
        // Set before the event goes out, so that a listener which reads the property in reply sees
        // the new value.
        CanAnyAchievementBeClaimed = canAnyAchievementBeClaimed;
        Events.SendEvent(new AchievementClaimableStatusUpdatedEvent(canAnyAchievementBeClaimed));
    }

    public async Task<IReadOnlyList<AchievementParam>> GetAchievementsAsync()
    {
        var answer = await Get<INetworkService>().AskAcrossReconnectsAsync(new AchievementInfoRequest());
        UpdateAnyAchievementClaimable(answer.AchievementCanBeClaimed);
        return answer.Achievements;
    }

    public async Task<bool> ClaimAchievementAsync(Id<AchievementType> achievement)
    {
        var request = new ClaimAchievementRequest { AchievementId = achievement.Value };
        // A null answer counts as a failure, and then no claimed event goes out.
        if (await Get<IPlayerRequests>().AskAsync(request) is null) return false;
        Events.SendEvent(new AchievementClaimedEvent(achievement));
        return true;
    }

    public AchievementNotificationData? GetAchievementNotificationData(AchievementParam achievement) =>
        Design.Achievements.TryGet(new(achievement.Id), out var type)
        && AchievementLevelAdditionalData.Of(achievement.Level) is { } look
            ? new(
                type.Id, achievement.Level, type.GetAchievementMaxLevel(), look.BackgroundReference, type.Icon,
                look.TitleOf(type))
            : null;

    public void ShowAchievementDialogInBackground(Id<AchievementType>? toFocus)
    {
        // The dialog is looked up by its type, so that an open one gets the new focus instead of a
        // second one being stacked on it.
        var identifier = UiIdentifier.Of<AchievementDialog>();
        if (Get<IUiIdentifierService>().TryGetSceneObjectByUiIdentifier(identifier, out var open))
            ((AchievementDialog)open).ShowAchievementsInBackground(toFocus);
        else Guard.InBackground(() => Get<IUiStackingService>().AskAsync(new AchievementDialog(toFocus)));
    }
}

/// <summary>How a level of any achievement looks: from bronze up to amethyst.</summary>
sealed record AchievementLevelAdditionalData(int Level, Gradient BackgroundReference)
{
    /// <summary>
    /// Ordered from the lowest level up. A sixth colour would add a sixth star, and need a text for
    /// "achievement.numeral.6".
    /// </summary>
    static readonly Gradient[] Backgrounds = [Palette.Wood, Palette.Grey, Palette.Orange, Palette.Blue, Palette.Violet];

    public static int MostLevels => Backgrounds.Length;

    public string RomanNumberFormatLocalizationKey => $"achievement.numeral.{Level}";

    /// <summary>
    /// Levels count from 1, the table from 0: level 1 takes Wood, level 5 Violet, while 0 and 6
    /// give null instead of an index error.
    /// </summary>
    public static AchievementLevelAdditionalData? Of(int level) =>
        level >= 1 && level <= MostLevels ? new(level, Backgrounds[level - 1]) : null;

    public LocalizerParams TitleOf(AchievementType type) =>
        CreateText(type.NameKey(), CreateText(RomanNumberFormatLocalizationKey));
}
