/*
 * Ties a guild level to its requirements, null if none are set, and the rewards it brings.
 */
namespace Kestrel.Tidewood.Design.Guilds;

public sealed record GuildLevelType : IRecord<GuildLevelType>
{
    public Id<GuildLevelType> Id { get; init; }
    public string Name { get; init; } = "";
    public int Level { get; init; }
    public Requirements? Requirements { get; init; }
    public IReadOnlyList<ItemTransaction> Rewards { get; init; } = [];
}
