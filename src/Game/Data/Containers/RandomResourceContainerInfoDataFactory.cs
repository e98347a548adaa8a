using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Data.Containers;

/// <param name="Probability">Of one draw, from 0 to 1.</param>
public sealed record RandomResourceItemViewData(ItemTransaction Reward, float Probability)
{
    const int DecimalPrecision = 2;

    public LocalizerParams ProbabilityText => LocalizerParams.CreatePercentage(Probability, DecimalPrecision);
}

public static class RandomResourceContainerInfoDataFactory
{
    /// <summary>What a chest can give this player now, the rarest first.</summary>
    public static IReadOnlyList<RandomResourceItemViewData> CreateItemViewData(
        RandomResourceContainerType container, IPlayerFacts player)
    {
        float total = container.GetTotalWeight(player);
        return [.. from entry in container.AvailableContent(player)
            orderby entry.Weight
            select new RandomResourceItemViewData(new(entry.Item, entry.Amount), total > 0 ? entry.Weight / total : 0)];
    }
}
