/*
 * Names a group that recipes join through RecipeGroupId; its Name replaces a null Icon.
 */
namespace Kestrel.Tidewood.Design.Island;

public sealed record RecipeGroupType : IRecord<RecipeGroupType>
{
    public Id<RecipeGroupType> Id { get; init; }
    public string Name { get; init; } = "";
    public string Icon { get => field ?? Name; init; }
}
