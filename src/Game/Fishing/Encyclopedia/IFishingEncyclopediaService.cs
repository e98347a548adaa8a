using System.Diagnostics.CodeAnalysis;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Fishing;
using Kestrel.Tidewood.Engine.Conditions;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Fishing.Encyclopedia;

public sealed record FishingEncyclopediaUpdatedEvent : IGameEvent;

/// <summary>An entry of the encyclopedia.</summary>
/// <param name="EncyclopediaParam">Null until the fish is discovered.</param>
public sealed record EncyclopediaFishData(EncyclopediaInfo Info, FishEncyclopediaParam? EncyclopediaParam)
{
    public FishableType Fish => Info.Fish;
    public Id<FishableType> Id => Fish.Id;
    public bool IsNew => EncyclopediaParam is { HasBeenSeen: false };
}

/// <summary>What the player has found out about each kind of fish. Questions fail for one not yet discovered.</summary>
public interface IFishingEncyclopediaService
{
    /// <summary>From the first discovery on. Until then there are no entries.</summary>
    bool IsEncyclopediaAvailable { get; }

    /// <summary>In the order of the design data, undiscovered fish too.</summary>
    IEnumerable<EncyclopediaFishData> GetAllFishEncyclopediaData();

    bool TryGetFishEncyclopediaData(Id<FishableType> fish, [NotNullWhen(true)] out EncyclopediaFishData? entry);

    /// <summary>Sends nothing unless the fish is new.</summary>
    Task FlagFishEncyclopediaEntryAsSeenAsync(Id<FishableType> fish);

    void SetEncyclopediaData(IReadOnlyCollection<FishEncyclopediaParam> records);

    void UpdateEncyclopediaParam(FishEncyclopediaParam? record);

    bool TryGetFishUnlockedRarities(Id<FishableType> fish, out IReadOnlySet<int> rarities);

    bool TryGetFishSpawnpointsIds(Id<FishableType> fish, out IReadOnlySet<int> spawnPoints);

    /// <summary>One for each of its top lures: null where it was never caught with that one.</summary>
    bool TryGetLureIds(Id<FishableType> fish, out IReadOnlyList<Id<FishingLureType>?> lures);

    bool IsSecretHintUnlocked(Id<FishableType> fish);

    /// <summary>The model that is seen of it in the water; also known before it is discovered.</summary>
    bool TryGetFishShadowReference(Id<FishableType> fish, [NotNullWhen(true)] out string? view);
}

public sealed class HasFishingEncyclopedia : EventCondition
{
    public HasFishingEncyclopedia(Stage stage, bool shouldBeAvailable = true) : base(
        stage.Events,
        () => stage.Tools.Get<IFishingEncyclopediaService>().IsEncyclopediaAvailable == shouldBeAvailable) =>
        On<FishingEncyclopediaUpdatedEvent>();
}
