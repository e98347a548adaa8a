using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Design.Items;

namespace Kestrel.Tidewood.Design.Profile;

/// <summary>A picture or frame as the picture dialog lists it. Whoever holds its resource owns it.</summary>
public sealed record ProfilePictureResource : IRecord<ProfilePictureResource>
{
    public Id<ProfilePictureResource> Id { get; init; }
    public string Name { get; init; } = "";
    public Id<ResourceType> Resource { get; init; }

    /// <summary>Every player has it from the beginning.</summary>
    public bool IsFree { get; init; }

    /// <summary>Until it is owned, it is listed only while this event runs.</summary>
    public Id<EventType>? RelatedEvent { get; init; }

    /// <summary>The text that says how to get it.</summary>
    public string DescriptionKey { get; init; } = "";

    /// <summary>
    /// For that text, in order. Each is a whole number or the key of another text, whose own placeholders follow it
    /// after spaces.
    /// </summary>
    public IReadOnlyList<string> Placeholders { get; init; } = [];
}

/// <summary>What a player or a guild shows that hasn't chosen.</summary>
public sealed record DefaultProfileConfig
{
    public Id<ResourceType>? DefaultPlayerPicture { get; init; }
    public Id<ResourceType>? DefaultPlayerFrame { get; init; }
    public Id<ResourceType>? DefaultGuildPicture { get; init; }
    public Id<ResourceType>? DefaultGuildFrame { get; init; }
    public Id<ResourceType>? DefaultGuildPattern { get; init; }
    public Id<ResourceType>? DefaultGuildColor { get; init; }
}
