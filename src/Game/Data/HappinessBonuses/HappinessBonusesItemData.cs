/*
 * Turns happiness into the texts, tone and direction that a row shows. ForIsland derives them from
 * the buffed price of a fixed base, ForTotal from the tournament points factor, and Signed puts
 * the plus or minus text around a value. The icon steps are shared with the HUD button.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Audio;
using Kestrel.Tidewood.Game.Progression.Buffs;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Data.HappinessBonuses;

/// <summary>A row of the happiness dialog: an island, or the total.</summary>
sealed record HappinessBonusesItemData(long Happiness, LocalizerParams Name, LocalizerParams Bonus)
{
    /// <summary>
    /// With a base of 100, the difference in price is the percentage as well.
    /// </summary>
    const double BaseSoftCurrencyValue = 100;

    public static ValueBasedAssetReferencesSelector Icons { get; } = new(
        (-30, "angry", "blocked"), (-1, "sad", "undo"), (0, "neutral", ""), (29, "smile", "progress"),
        (99, "happy", "badge"), (long.MaxValue, "love", "success"));

    /// <summary>The island that the player is looking at.</summary>
    public bool IsHighlighted { get; init; }

    public bool HasBonusContent { get; init; } = true;

    /// <summary>1 where the player is worse off, -1 where better, else 0.</summary>
    public int IncreaseIndicator { get; init; }

    /// <summary>1 green, -1 red, 0 neutral.</summary>
    public int BonusTone { get; init; }

    /// <summary>Null for the total.</summary>
    public string? IslandIcon { get; init; }

    public LocalizerParams HappinessText => Signed(Math.Sign(Happiness), Math.Abs(Happiness));

    public static HappinessBonusesItemData ForIsland(
        DesignData design, BuildingGroundType island, LocalizerParams name, long happiness, IBuffService buffs)
    {
        // Positive where the price falls: a buffed price of 90 saves 10, shown as 0.1 with the
        // minus text, and 120 saves -20, shown as 0.2 with the plus text.
        var saved = BaseSoftCurrencyValue - buffs.GetBuffedValue(BuffQuery.ForHappinessSoftCurrencyCostReduction(
            island.Id, happiness, design.Constants.SoftCurrency, BaseSoftCurrencyValue));
        // The cast drops fractions, so a saving of 0.4 gets a neutral tone and no sign, while the
        // indicator below still follows the exact value.
        var tone = Math.Sign((int)saved);
        return new(happiness, name, Signed(-tone, LocalizerParams.CreatePercentage(Math.Abs(saved) / 100)))
        {
            IncreaseIndicator = -Math.Sign(saved), BonusTone = tone, IslandIcon = island.Icon,
        };
    }

    public static HappinessBonusesItemData ForTotal(long happiness, bool isTournamentActive)
    {
        var more = Design.Island.Happiness.GetTournamentPointsFactor(happiness) - 1;
        var tone = Math.Sign(more);
        // A factor of 1.25 gives 0.25 with the plus text. A factor of 0.9 gives -0.1, which is
        // negative already, so Math.Max keeps Signed from adding a second minus.
        var bonus = Signed(Math.Max(0, tone), LocalizerParams.CreatePercentage(more));
        return new(happiness, LocalizerParams.CreateText("happiness.total"), bonus)
        {
            HasBonusContent = isTournamentActive, IncreaseIndicator = -tone, BonusTone = tone,
        };
    }

    static LocalizerParams Signed(int sign, LocalizerParams value) => sign switch
    {
        > 0 => LocalizerParams.CreateText(BuffVisualsHelper.PositiveBonusLocaKey, value),
        < 0 => LocalizerParams.CreateText(BuffVisualsHelper.NegativeBonusLocaKey, value),
        _ => value,
    };
}
