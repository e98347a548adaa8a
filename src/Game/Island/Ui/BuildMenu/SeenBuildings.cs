using System.Text.Json;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Network.KeyValues;

namespace Kestrel.Tidewood.Game.Island.Ui.BuildMenu;

/// <summary>What the player has already seen in the build menu. The server remembers it.</summary>
sealed class SeenBuildings : GameService
{
    sealed record Saved(IReadOnlyList<int> SeenBuildingIds);

    readonly Value<int> news = new();
    HashSet<int> seen = [];

    /// <summary>How many buildings are new to the player.</summary>
    public IValue<int> News => news;

    public bool Contains(BuildingType building) => seen.Contains(building.Id.Value);

    public void Add(BuildingType building)
    {
        if (!seen.Add(building.Id.Value)) return;
        var text = JsonSerializer.Serialize(new Saved([.. seen]));
        Get<IRemoteKeyValueStorageService>().Set(RemoteKeys.BuildingIdsSeenKey, text);
        Count();
    }

    /// <summary>Takes over what the server remembers.</summary>
    public void Load()
    {
        var text = Get<IRemoteKeyValueStorageService>().Get(RemoteKeys.BuildingIdsSeenKey);
        seen = text == "" ? [] : [.. JsonSerializer.Deserialize<Saved>(text)?.SeenBuildingIds ?? []];
        Count();
    }

    public void Count() => news.Current = Enum.GetValues<BuildingCategory>()
        .SelectMany(category => Get<BuildingOffers>().In(category)).Count(offer => offer.IsNew);
}
