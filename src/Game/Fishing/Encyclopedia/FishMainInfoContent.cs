/*
 * Fills the main page of a fish: picture, names, description, average price, lures and a row of
 * rarity cells. The constructor builds the layout once, and Setup writes the values of the current
 * fish into it. The rarities go to FishRarityCellView, one cell for each step above the base
 * rarity. The price tooltip is made on demand from the info that Setup stored.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Fishing;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Game.Ui.Tooltips;
using static Kestrel.Tidewood.Game.Ui.Localization.LocalizerParams;

namespace Kestrel.Tidewood.Game.Fishing.Encyclopedia;

/// <summary>What a fish looks like, what it brings, what it bites on, and how rare it can get.</summary>
sealed class FishMainInfoContent : AFishEncyclopediaContent
{
    /// <summary>
    /// Room for the base rarity and two upgrades. The cells are made once and hidden where a fish
    /// has fewer.
    /// </summary>
    const int RarityCells = 3;

    readonly IconView icon = new(size: 252);
    readonly Localizer name = new() { Style = TextStyles.Heading with { Size = 44 }, MaxLines = 1 };
    readonly Localizer variant = new() { Style = TextStyles.Body with { Color = Palette.Violet.Bottom } };
    readonly Localizer description = new() { Style = TextStyles.Soft, Grow = 1 };
    readonly Localizer average = new() { Style = TextStyles.Number, AlignY = Align.Center, MaxLines = 1 };
    readonly FishingEncyclopediaLures lures = new();
    readonly FishRarityCellView[] rarities =
        [.. Enumerable.Range(0, RarityCells).Select(_ => new FishRarityCellView { Width = 338 })];

    /// <summary>
    /// Of the fish shown now; null until the first Setup. It is kept for the tooltip, which is
    /// asked for later.
    /// </summary>
    EncyclopediaInfo? info;

    public FishMainInfoContent()
    {
        var price = new Row
        {
            Height = 66, Spacing = 9, Gather = Align.Center, BlocksPointer = true,
            Components = [new TooltipController(ExplainAverage)],
            Children = [new IconView("sea-silver", 45), average, new IconView("info", 33)],
        };
        var facts = new Row
        {
            Spacing = 12, Children = [Fact("encyclopedia.average", price), Fact("encyclopedia.lures", lures)],
        };
        Add(new Column
        {
            Spacing = 18,
            Children =
            [
                new Row
                {
                    Height = 315, Spacing = 24,
                    Children =
                    [
                        new Panel { Style = Plates.Stage, Width = 315, Children = [icon] },
                        new Column { Width = 711, Spacing = 3, Children = [name, variant, description, facts] },
                    ],
                },
                new Row { Grow = 1, Spacing = 18, Children = rarities },
            ],
        });
    }

    public override void Setup(EncyclopediaFishData entry)
    {
        info = entry.Info;
        icon.Icon = entry.Fish.Icon;
        name.Shows = CreateText(entry.Fish.NameKey());
        // Takes the name as its parameter, so name.Shows has to be set before this line.
        variant.Shows = CreateText("encyclopedia.variant", name.Shows);
        variant.Active = entry.Fish.IsItVariant;
        description.Shows = CreateText(info.FishInfoLocaKey);
        average.Shows = CreateText("encyclopedia.silverFor", info.AverageFishSilver, Grams(info.AverageWeight));
        lures.Setup(entry.Id);
        SetupRarities(entry.Fish);
    }

    static Panel Fact(string title, UiNode content) => new()
    {
        Style = Plates.Tray, Width = 349, Padding = new(9, 6),
        Children = [new Column { Children = [new Localizer(title) { Style = TextStyles.Soft }, content] }],
    };

    void SetupRarities(FishableType fish)
    {
        // The answer is ignored here, so unlocked must be usable even when it is false.
        Encyclopedia.TryGetFishUnlockedRarities(fish.Id, out var unlocked);
        foreach (var (step, cell) in rarities.Index())
        {
            // Step 0 is the base rarity and each further step is one higher. With a base of 2 and
            // one upgrade, the cells stand for 2 and 3, and the third is hidden since 2 <= 1 is
            // false.
            var rarity = fish.BaseRarity + step;
            // Set before Setup, which may hide the cell again if its rarity isn't configured. The
            // other way round, that cell would reappear with old content.
            cell.Active = step <= fish.RarityUpgrades.Count;
            // Upgrades start at step 1, hence the index step - 1. For step 0 that is -1, for which
            // ElementAtOrDefault gives null, and the cell takes null as the base rarity.
            if (cell.Active)
                cell.Setup(rarity, unlocked.Contains(rarity), fish.RarityUpgrades.ElementAtOrDefault(step - 1), fish);
        }
    }

    /// <summary>
    /// Before the first Setup there is nothing to explain, and null is returned. Afterwards it
    /// shows the ratio of silver to weight, not the averages on the page.
    /// </summary>
    TooltipForFishAverageWeightPrice? ExplainAverage() => info is null ? null : new(
        CreateText("encyclopedia.average.description"), CreateText("encyclopedia.average.ratio"),
        ("sea-silver", info.RatioFishSilver), ("scales", info.RatioWeight));
}
