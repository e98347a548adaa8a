using System.Diagnostics.CodeAnalysis;
using Kestrel.Tidewood.Engine.Painting;
using SkiaSharp;

namespace Kestrel.Tidewood.Game.Fishing;

/// <summary>The names and colours of the rarities.</summary>
public sealed class FishableRarityConfig(params IReadOnlyList<FishableRarityInfo> rarityInfo)
{
    public static readonly FishableRarityConfig Default = new(
        new FishableRarityInfo(0, "none") { IsHidden = true },
        new FishableRarityInfo(1, "common") { RarityColor = Palette.InkSoft },
        new FishableRarityInfo(2, "fine") { RarityColor = Palette.Green.Bottom },
        new FishableRarityInfo(3, "rare") { RarityColor = Palette.Blue.Bottom },
        new FishableRarityInfo(4, "splendid") { RarityColor = Palette.Violet.Bottom },
        new FishableRarityInfo(5, "legendary") { RarityColor = Palette.Orange.Bottom });

    public int RaritiesAmount => rarityInfo.Count;

    public bool TryGetRarityInfoForRarity(int rarity, [NotNullWhen(true)] out FishableRarityInfo? info) =>
        (info = rarityInfo.FirstOrDefault(known => known.Rarity == rarity)) is not null;
}

public sealed record FishableRarityInfo(int Rarity, string Name)
{
    public SKColor RarityColor { get; init; } = Palette.White;

    /// <summary>A fish of this rarity gets no label.</summary>
    public bool IsHidden { get; init; }

    public string RarityLocalizationKey => $"rarities.{Name}";

    /// <summary>In the encyclopedia, until such a fish is caught.</summary>
    public string LockedTooltipTitleLocalizationKey => RarityLocalizationKey;

    public string LockedTooltipDescriptionLocalizationKey => $"rarities.{Name}.locked";
}
