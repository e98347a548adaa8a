/*
 * Shows one rarity of a fish as a banner, stars and a lower panel. The constructor puts all the
 * alternatives for that panel into it, and Setup chooses among them by whether the rarity is
 * unlocked and whether it has an upgrade. A cell is reused from fish to fish, so Setup rewrites
 * colours, texts and visibility alike. The tooltip reads a field that Setup leaves behind.
 */
using Kestrel.Tidewood.Design.Fishing;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Fishing.Storage;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Game.Ui.Tooltips;
using static Kestrel.Tidewood.Game.Ui.Localization.LocalizerParams;

namespace Kestrel.Tidewood.Game.Fishing.Encyclopedia;

/// <summary>One rarity that a fish can reach, and what it brings then. Grey until one was caught.</summary>
sealed class FishRarityCellView : Card
{
    readonly Localizer name = new() { MaxLines = 1 };
    readonly Panel banner = new() { Height = 48, BlocksPointer = false };
    readonly RarityStars stars = new(45);
    readonly Panel rewardsBackground;
    readonly Localizer multiplier = new() { Style = TextStyles.Number, AlignY = Align.Center };
    readonly RewardDisplay rewards = new(places: 3, size: 78);
    readonly Column rewardsContainer;
    readonly Localizer noRewards = new("encyclopedia.noRewards") { Style = TextStyles.Soft, Margin = new(12, 0) };
    readonly IconView padlock = new("lock", 78);
    /// <summary>
    /// Set while the cell shows a locked rarity, and null otherwise. The tooltip takes its texts
    /// from here, so null also means no tooltip.
    /// </summary>
    FishableRarityInfo? lockedRarity;

    public FishRarityCellView()
    {
        var silver = new IconView("sea-silver", 42);
        var price = new Row { Gather = Align.Center, Spacing = 9, Children = [silver, multiplier] };
        rewardsContainer = new() { Gather = Align.Center, Spacing = 6, Children = [price, rewards] };
        banner.Add(name);
        rewardsBackground = new()
        {
            Grow = 1, BlocksPointer = false, Children = [rewardsContainer, noRewards, padlock],
        };
        Children = [banner, stars, rewardsBackground];
        // The function reads the field when it is called, so one controller follows all later
        // calls of Setup.
        Add(new TooltipController(() => lockedRarity is null ? null : new TooltipTitleDescAndIcon(
            CreateText(lockedRarity.LockedTooltipTitleLocalizationKey),
            CreateText(lockedRarity.LockedTooltipDescriptionLocalizationKey), "lock")));
    }

    /// <param name="upgrade">None for the fish's base rarity.</param>
    public void Setup(int rarity, bool isUnlocked, RarityUpgrade? upgrade, FishableType fish)
    {
        // Without an entry there is no colour or name to show, so the cell logs the rarity and
        // hides itself. The caller has to make it active again before the next Setup.
        if (!Get<IFishingService>().FishableRarityConfig.TryGetRarityInfoForRarity(rarity, out var info))
        {
            Log.Error<FishRarityCellView>($"Could not find rarity information for rarity {rarity}");
            Active = false;
            return;
        }
        // Also decides the style of the name below, so that the text suits a grey banner as well.
        Gradient colors = isUnlocked ? info.RarityColor : Palette.Grey.Bottom;
        IsLocked = !isUnlocked;
        lockedRarity = isUnlocked ? null : info;
        banner.Style = Plates.Filling(colors);
        name.Style = TextStyles.On(colors, 27);
        name.Shows = CreateText(info.RarityLocalizationKey);
        stars.SetRarity(rarity);
        stars.Tint = isUnlocked ? Tint.None : Tint.Grey;
        SetRewards(fish, upgrade, isUnlocked);
    }

    void SetRewards(FishableType fish, RarityUpgrade? upgrade, bool isUnlocked)
    {
        rewardsBackground.Style = isUnlocked ? Plates.Tray : Plates.LockedStage;
        padlock.Active = !isUnlocked;
        // Exactly one of the three is visible. Locked shows the padlock, with or without an
        // upgrade; unlocked shows the rewards if there is an upgrade, and otherwise the note that
        // there are none.
        noRewards.Active = isUnlocked && upgrade is null;
        rewardsContainer.Active = isUnlocked && upgrade is not null;
        // The base rarity has no multiplier or rewards to write. Those of an earlier fish may
        // remain in the widgets, but their container was hidden just above.
        if (upgrade is null) return;
        // Filled in for a locked rarity too, where the hidden container keeps it from view.
        multiplier.Shows = CreateText("encyclopedia.multiplier", CreateNumber(upgrade.RarityUpgradeMultiplier));
        rewards.ShowRewards(fish.GetRarityRewards(upgrade.UpgradeThreshold).Summed());
    }
}
