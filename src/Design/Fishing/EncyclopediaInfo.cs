namespace Kestrel.Tidewood.Design.Fishing;

/// <summary>What the encyclopedia says of a fish. It is worked out from the records, so it can't go stale.</summary>
/// <param name="SpawningPoints">Where it lives, the most often stocked first.</param>
public sealed record EncyclopediaInfo(FishableType Fish, IReadOnlyList<EncyclopediaSpawningPointInfo> SpawningPoints)
{
    const float SmallestPin = .7f, PinGrowth = .6f;

    /// <summary>Null for what the encyclopedia doesn't list.</summary>
    public static EncyclopediaInfo? Of(DesignData design, FishableType fish) =>
        design.FishableGroups.Find(fish.FishGroupId) is not { EncyclopediaEnabled: true } ? null : new(fish,
        [
            .. from point in design.FishingSpawnPoints
               where design.LivesAt(fish.Id, point)
               orderby point.Weight descending
               select new EncyclopediaSpawningPointInfo(point, SmallestPin + PinGrowth * ShareAt(design, fish, point)),
        ]);

    public int AverageWeight => Fish.AverageWeight;
    public long AverageFishSilver => Fish.GetSellValueForBaseResource(AverageWeight);

    /// <summary>A round weight near the average, and what that brings at the base rarity.</summary>
    public int RatioWeight => (int)Math.Pow(10, Math.Floor(Math.Log10(Math.Max(1, AverageWeight))) + 1);
    public double RatioFishSilver => Fish.BaseSellValue * RatioWeight;

    public string FishInfoLocaKey => Fish.DescriptionKey();
    public string SecretHintLocaKey => Fish.SecretHintLocaKey;
    public IReadOnlyList<Id<FishingLureType>> TopLures => Fish.TopLures;
    public bool HasNoSpawningPoints => SpawningPoints.Count == 0;
    public bool HasNoLurePoints => TopLures.Count == 0;

    public bool IsSpawnPointValid(int spawnPointId) => Find(spawnPointId) is not null;

    public float GetSpawnPointScale(int spawnPointId) => Find(spawnPointId)?.SpawnPointScaleInMap ?? 1;

    EncyclopediaSpawningPointInfo? Find(int spawnPointId) =>
        SpawningPoints.FirstOrDefault(place => place.SpawningPoint.Id.Value == spawnPointId);

    /// <summary>How many of the shadows there may be this fish, from 0 to 1.</summary>
    static float ShareAt(DesignData design, FishableType fish, FishingSpawnPointType point)
    {
        var containers = point.FishableContainers.Select(id => design.FishableContainers[id]).ToList();
        return containers.Where(container => container.Holds(fish.Id)).Sum(container => container.Weight)
            / (float)Math.Max(1, containers.Sum(container => container.Weight));
    }
}

public sealed record EncyclopediaSpawningPointInfo(FishingSpawnPointType SpawningPoint, float SpawnPointScaleInMap);
