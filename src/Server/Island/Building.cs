using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Server.Island;

sealed class Building
{
    public int Id { get; init; }

    /// <summary>Its present level, or the one it is being built to.</summary>
    public Id<BuildingType> Type { get; set; }

    public Id<BuildingGroundType> Ground { get; init; }
    public int X { get; set; }
    public int Y { get; set; }
    public bool IsRotated { get; set; }
    public List<int> Skins { get; set; } = [];

    /// <summary>Stays when its time is over, until the player has seen it finished.</summary>
    public Construction? Construction { get; set; }

    /// <summary>Stays when its time is over, until the player has collected it.</summary>
    public ProductionRun? Production { get; set; }

    public BuildingParam ToParam(int now) => new()
    {
        BalancingId = Type.Value,
        BuildingId = Id,
        BuildingGroundId = Ground.Value,
        Grid = new()
        {
            PosX = X,
            PosY = Y,
            RotationMode = IsRotated ? GridRotationMode.Rotated : GridRotationMode.Default,
        },
        Skin = { Skins.DefaultIfEmpty(0) },
        Construction = Construction?.ToParam(now),
        Production = Production?.ToParam(now),
    };
}

sealed record Construction(int Duration, int EndTime)
{
    public ConstructionParam ToParam(int now) =>
        new() { Duration = Duration, EndTime = EndTime, RemainingTime = Math.Max(0, EndTime - now) };
}

/// <param name="Duration">Of all portions together; of one product if production is constant.</param>
/// <param name="EndTime">When it can be collected; of the first product if production is constant.</param>
sealed record ProductionRun(Id<RecipeType> Recipe, int Portions, int Duration, int EndTime)
{
    /// <summary>What a cancelled production returns.</summary>
    public IReadOnlyList<ItemTransaction> Paid { get; init; } = [];

    public ProductionParam ToParam(int now) => new()
    {
        RecipeId = Recipe.Value,
        StackSize = Portions,
        Duration = Duration,
        EndTime = EndTime,
        RemainingTime = Math.Max(0, EndTime - now),
    };
}
