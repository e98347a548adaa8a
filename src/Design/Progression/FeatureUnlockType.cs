namespace Kestrel.Tidewood.Design.Progression;

/// <summary>A part of the game that opens later.</summary>
public sealed record FeatureUnlockType : IRecord<FeatureUnlockType>
{
    public Id<FeatureUnlockType> Id { get; init; }
    public string Name { get; init; } = "";
    public Requirements? Requirements { get; init; }
    public IReadOnlyList<ItemAmount> Rewards { get; init; } = [];

    /// <summary>Opens without the player's doing as soon as it may.</summary>
    public bool AutoUnlock { get; init; } = true;

    public string Icon { get => field ?? Name; init; }
}
