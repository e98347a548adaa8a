/*
 * Extends the season pass quests with answers that offer nothing to buy: the check says no, and
 * opening the dialog completes at once.
 */
using System.Diagnostics.CodeAnalysis;
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Game.Quests;

namespace Kestrel.Tidewood.Game.Shop;

/// <summary>No season sells a pass yet.</summary>
static class NoSeasonPass
{
    public static bool CanBuySeasonPass(this ISeasonPassQuestsImpl quests) => false;

    public static Task OpenBuySeasonPassDialogAsync(this ISeasonPassQuestsImpl quests, ShopClickOption from) =>
        Task.CompletedTask;

    /// <summary>
    /// Sets the out parameter to null and tests that same null, so the result is false.
    /// </summary>
    public static bool TryGetSeasonFestivalBalancingAsset(
        this ISeasonPassQuestsImpl quests, [NotNullWhen(true)] out SeasonFestivalType? season) =>
        (season = null) is not null;
}
