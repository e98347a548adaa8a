namespace Kestrel.Tidewood.Design.Items;

public enum ResourceGroupType
{
    None = 0, Gems = 10, Frames = 20, ProfilePictures = 21, Runes = 30, Coupons = 40, InstantItems = 50,
}

/// <summary>Resources that summaries show as one entry. Its id is the number of its type.</summary>
public sealed record ResourceGroupAsset : IRecord<ResourceGroupAsset>
{
    public Id<ResourceGroupAsset> Id { get; init; }
    public string Name { get; init; } = "";

    /// <summary>Empty = that of its first resource.</summary>
    public string Icon { get; init; } = "";

    public int SortOrder { get; init; }

    public ResourceGroupType ResourceGroupType => (ResourceGroupType)Id.Value;
    public bool HasStaticIcon => Icon != "";
    public string TooltipTitleLocaKey => this.NameKey();
    public string TooltipDescriptionLocaKey => this.DescriptionKey();
}
