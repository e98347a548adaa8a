namespace Kestrel.Tidewood.Design.Progression;

/// <summary>
/// The researches as the library shelves and sums them up. It follows from their own records, so none can be missing.
/// </summary>
public sealed class ResearchCategoriesHolder(IEnumerable<ResearchType> researches)
{
    public IReadOnlyList<ResearchCategoryShelves> ResearchCategories { get; } =
    [
        .. from research in researches
           group research by research.Category into category
           orderby category.Key
           select new ResearchCategoryShelves(category.Key, TiersOf(category), OverviewTypesOf(category)),
    ];

    public IReadOnlyList<ResearchTier> GetAllTiers(ResearchCategory category) =>
        ResearchCategories.FirstOrDefault(known => known.Category == category)?.ResearchTiers ?? [];

    static ResearchTier[] TiersOf(IEnumerable<ResearchType> category) =>
        [.. category.OrderBy(research => research.Id.Value).GroupBy(research => research.Tier)
            .OrderBy(tier => tier.Key).Select(tier => new ResearchTier(tier.Key, [.. tier]))];

    static ResearchOverviewTypeAsset[] OverviewTypesOf(IEnumerable<ResearchType> category) =>
        [.. category.GroupBy(research => research.OverviewType)
            .Select(volumes => new ResearchOverviewTypeAsset(volumes.Key, [.. volumes]))];
}

public sealed record ResearchCategoryShelves(
    ResearchCategory Category,
    IReadOnlyList<ResearchTier> ResearchTiers,
    IReadOnlyList<ResearchOverviewTypeAsset> ResearchOverviewTypes)
{
    public string CategoryLocaKey => $"research.category.{Category}";
}

/// <summary>A shelf. It opens with the requirements of its first book.</summary>
public sealed record ResearchTier(int TierId, IReadOnlyList<ResearchType> Researches)
{
    /// <summary>How many levels of its category must have been researched.</summary>
    public int MinCategoryLevel => Researches[0].Requirements?.MinCategoryLevel ?? 0;

    public int MinPlayerLevel => Researches[0].Requirements?.MinPlayerLevel ?? 0;

    public bool IsOpen(int categoryLevel, int playerLevel) =>
        categoryLevel >= MinCategoryLevel && playerLevel >= MinPlayerLevel;
}

/// <summary>The volumes of one subject, whose bonuses make one line of the overview.</summary>
public sealed record ResearchOverviewTypeAsset(string Name, IReadOnlyList<ResearchType> Researches)
{
    public string BonusIconReference => Researches[0].Icon;
}
