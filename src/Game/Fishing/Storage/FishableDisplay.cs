using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Fishing.Storage;

/// <summary>A caught fish: its picture, with a star for each step of rarity along the lower edge.</summary>
public sealed class FishableDisplay : UiNode
{
    readonly IconView icon;
    readonly RarityStars stars;
    readonly AFishableDisplayComponent[] components;

    /// <param name="components">Further things to show of the fish. Their owner puts them where they belong.</param>
    public FishableDisplay(float size, params AFishableDisplayComponent[] components)
    {
        this.components = components;
        icon = new(size: size);
        stars = new(Math.Clamp(size / 5, 27, 54)) { AlignY = Align.End };
        Children = [icon, stars];
    }

    public IReadOnlyList<IconView> RarityObjects => stars.Stars;

    /// <summary>An empty slot, or a fish that isn't known, clears it. It must be on the stage.</summary>
    public void Setup(FishingStorageParam slot)
    {
        if (Get<IBalancingDataService>().Current.Fishables.Find(new(slot.FishableId)) is not { } fish)
        {
            Clear();
            return;
        }
        icon.Icon = fish.Icon;
        stars.SetRarity(fish.GetRarityByWeight(slot.Weight));
        foreach (var component in components) component.UpdateDisplayComponent(slot, fish);
    }

    public void Clear()
    {
        icon.Icon = "";
        stars.SetRarity(0);
        foreach (var component in components) component.ClearDisplay();
    }
}

sealed class RarityStars : Row
{
    const int Most = 5;

    public RarityStars(float size)
    {
        Gather = Align.Center;
        Children = Stars = [.. Enumerable.Range(0, Most).Select(_ => new IconView("star", size) { Active = false })];
    }

    public IReadOnlyList<IconView> Stars { get; }

    public void SetRarity(int rarity)
    {
        if (rarity > Most)
            Log.Error<FishableDisplay>(
                $"Not enough rarity objects (currently {Most} for rarity {rarity} in fishable display");
        for (var i = 0; i < Most; i++) Stars[i].Active = i < rarity;
    }
}
