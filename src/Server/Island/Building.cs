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

    public BuildingParam ToParam() => new()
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
        Construction = Construction?.ToParam(),
        Production = Production?.ToParam(),
    };
}

sealed record Construction(int Duration, int EndTime)
{
    public ConstructionParam ToParam() => new() { Duration = Duration, EndTime = EndTime };
}

/// <param name="Duration">Of all portions together; of one product if production is constant.</param>
/// <param name="EndTime">When it can be collected; of the first product if production is constant.</param>
sealed record ProductionRun(Id<RecipeType> Recipe, int Portions, int Duration, int EndTime)
{
    /// <summary>What a cancelled production returns.</summary>
    public IReadOnlyList<ItemTransaction> Paid { get; init; } = [];

    public ProductionParam ToParam() => new()
    {
        RecipeId = Recipe.Value,
        StackSize = Portions,
        Duration = Duration,
        EndTime = EndTime,
    };
}
