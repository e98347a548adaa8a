using System.Text.Json.Serialization;
using System.Text.Json.Serialization.Metadata;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Data;

namespace Kestrel.Tidewood.Server.Island;

/// <summary>The player's grounds and what stands on them.</summary>
sealed class IslandState : IPlayerState<IslandState>
{
    public static string Domain => "island";
    public static JsonTypeInfo<IslandState> Json => IslandJson.Default.IslandState;

    public List<Ground> Grounds { get; init; } = [];
    public List<Building> Buildings { get; init; } = [];

    /// <summary>Ids are never used again.</summary>
    public int LastBuildingId { get; set; }

    public Ground? FindGround(Id<BuildingGroundType> type) => Grounds.Find(ground => ground.Type == type);

    public Ground Ground(int type) => FindGround(new(type)) ?? throw new Refused(StatusCode.InvalidBuildingGroundId);

    public Building Building(int id) =>
        Buildings.Find(building => building.Id == id) ?? throw new Refused(StatusCode.InvalidBuildingId);
}

static class PlayerIsland
{
    extension(Player player)
    {
        public IslandState Island => player.Get<IslandState>();
    }
}

[JsonSourceGenerationOptions(DefaultIgnoreCondition = JsonIgnoreCondition.WhenWritingDefault, Converters =
[
    typeof(IdConverter<BuildingType>),
    typeof(IdConverter<BuildingGroundType>),
    typeof(IdConverter<RecipeType>),
    typeof(ItemAmountConverter),
])]
[JsonSerializable(typeof(IslandState))]
sealed partial class IslandJson : JsonSerializerContext;
