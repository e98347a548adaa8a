using System.Text.Json;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;

namespace Kestrel.Tidewood.Server.Data;

/// <summary>Keeps what a client wants to find again on any device. The game never relies on it.</summary>
sealed class KeyValueFeature(DesignData design) : Feature
{
    const int MaxPairs = 1000, MaxKeyLength = 128, MaxValueLength = 4096, MaxTotalLength = 32 << 10;

    /// <summary>While it is set, the client doesn't remind its player to register.</summary>
    const string HasLoginKey = "HAS_MANUALLY_SAVED_ACCOUNT";

    /// <summary>The buildings that the client's build menu no longer announces as new.</summary>
    const string SeenBuildingsKey = "SEEN_BUILDING_IDS";

    /// <summary>To a new player, what stands on the island from the start is no news.</summary>
    public override IEnumerable<SetUpStep<Player>> PlayerSetUp =>
        [new("seenBuildings", player => player.Get<KeyValues>().Pairs.TryAdd(SeenBuildingsKey, StartBuildings()))];

    public override void AddToGameState(Player player, PlayerGameStateResponse state) =>
        state.KeyValue.Add(Pairs(player));

    public override void OnFact(Player player, Fact fact)
    {
        if (fact is LoginLost)
            player.Get<KeyValues>().Pairs.Remove(HasLoginKey);
    }

    [Command(CommandCode.KeyValueInfo)]
    KeyValueInfoResponse List(Player player, KeyValueInfoRequest request) => new() { KeyValue = { Pairs(player) } };

    [Command(CommandCode.SetKeyValue)]
    SetKeyValueResponse Set(Player player, SetKeyValueRequest request)
    {
        var pairs = player.Get<KeyValues>().Pairs;
        if (request.KeyValue.Count > MaxPairs
            || request.KeyValue.Any(pair => pair.Key.Length > MaxKeyLength || pair.Value.Length > MaxValueLength)
            || request.KeyValue.Select(pair => pair.Key).Union(pairs.Keys).Count() > MaxPairs)
            throw new Refused(StatusCode.KeyValueTooLong);

        var before = TotalLength(pairs);
        foreach (var pair in request.KeyValue)
            pairs[pair.Key] = pair.Value;
        if (TotalLength(pairs) > Math.Max(before, MaxTotalLength))
            throw new Refused(StatusCode.KeyValueTooLong);
        return new();
    }

    string StartBuildings() => JsonSerializer.Serialize(new
    {
        SeenBuildingIds = design.Start.Grounds.SelectMany(ground => ground.Buildings)
            .Select(start => start.Building.Value).Distinct(),
    });

    static int TotalLength(Dictionary<string, string> pairs) => pairs.Sum(pair => pair.Key.Length + pair.Value.Length);

    static IEnumerable<KeyValueParam> Pairs(Player player) =>
        player.Get<KeyValues>().Pairs.Select(pair => new KeyValueParam { Key = pair.Key, Value = pair.Value });
}

sealed class KeyValues : IPlayerState
{
    public static string Domain => "keyValues";

    public Dictionary<string, string> Pairs { get; init; } = [];
}
