/*
 * Turns a stored fish into short texts: name, description, weight and rarity.
 * FishableDisplay.Setup calls UpdateDisplayComponent on its components for a fish it knows, and
 * ClearDisplay for an empty slot or an unknown fish. Both end in Show, which decides whether a
 * component is visible. Rarity also keeps the colour of its pill between an update and the next
 * painting.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Fishing;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;
using static Kestrel.Tidewood.Game.Ui.Localization.LocalizerParams;

namespace Kestrel.Tidewood.Game.Fishing.Storage;

/// <summary>One fact about the fish in a <see cref="FishableDisplay"/>. Hidden while it has nothing to say.</summary>
public abstract class AFishableDisplayComponent : UiNode
{
    protected AFishableDisplayComponent() => Children = [Text];

    protected Localizer Text { get; } = new();

    public abstract void UpdateDisplayComponent(FishingStorageParam slot, FishableType fish);

    public void ClearDisplay() => Show(null);

    /// <summary>
    /// Text and visibility change together here: null hides the component, so a subclass with
    /// nothing to say passes null instead of setting Active itself.
    /// </summary>
    protected void Show(LocalizerParams? text)
    {
        Text.Shows = text;
        Active = text is not null;
    }
}

public sealed class FishableNameDisplay : AFishableDisplayComponent
{
    public FishableNameDisplay() => Text.MaxLines = 1;

    public override void UpdateDisplayComponent(FishingStorageParam slot, FishableType fish) =>
        Show(CreateText(fish.NameKey()));
}

public sealed class FishableDescriptionDisplay : AFishableDisplayComponent
{
    public override void UpdateDisplayComponent(FishingStorageParam slot, FishableType fish) =>
        Show(CreateText(fish.DescriptionKey()));
}

public sealed class FishableWeightDisplay : AFishableDisplayComponent
{
    public int DisplayPrecision { get; init; } = 3;

    /// <summary>
    /// The stored weight is a whole number of grams. Dividing by a double keeps the fraction: 1250
    /// becomes 1.25, where an integer division would give 1.
    /// </summary>
    public override void UpdateDisplayComponent(FishingStorageParam slot, FishableType fish) => Show(
        fish.HideWeight ? null : CreateText("hold.kilograms", CreateNumber(slot.Weight / 1000d, DisplayPrecision)));
}

/// <summary>The name of the fish's rarity, on a pill of its colour.</summary>
public sealed class FishableRarityDisplay : AFishableDisplayComponent
{
    /// <summary>
    /// Look reads this, so it needs a value even before the first fish is set.
    /// </summary>
    Gradient colors = Palette.Grey;

    public FishableRarityDisplay()
    {
        Height = 48;
        Padding = new(24, 0);
        Align = Align.Center;
    }

    public override void UpdateDisplayComponent(FishingStorageParam slot, FishableType fish)
    {
        var rarity = fish.GetRarityByWeight(slot.Weight);
        // A rarity without an entry is logged and then hidden below, whereas one marked IsHidden
        // is hidden without a log.
        if (!Get<IFishingService>().FishableRarityConfig.TryGetRarityInfoForRarity(rarity, out var info))
            Log.Error<FishableRarityDisplay>($"Did not find rarity information for rarity {rarity}");
        if (info is null or { IsHidden: true })
        {
            ClearDisplay();
            return;
        }
        // Set before Repaint, because Look paints the pill from this field and not from the fish.
        colors = info.RarityColor;
        TextStyle = TextStyles.On(colors, 27);
        Show(CreateText(info.RarityLocalizationKey));
        Repaint();
    }

    protected override Picture Look(int width, int height) => new Plate(width, height, Plates.Filling(colors));
}
