/*
 * Turns the ids of picture parts into resources. Resolve serves the drawing of one part: it looks
 * up ids from 1 directly and sends 0 through the configured default. GetDefault gathers the
 * defaults of a type into one value, with Absent where there is none. Both rest on
 * TryGetDefaultResourceBalancingAsset, which pairs each type and component with its entry in the
 * config.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Design.Profile;
using Kestrel.Tidewood.Engine.Core;
using static Kestrel.Tidewood.Game.Profile.Pictures.CustomizableProfilePictureData;
using static Kestrel.Tidewood.Game.Profile.Pictures.ProfilePictureComponentType;

namespace Kestrel.Tidewood.Game.Profile.Pictures;

/// <summary>The resources that the id 0 stands for.</summary>
public static class DefaultPictures
{
    public static CustomizableProfilePictureData GetDefault(this DefaultProfileConfig config, ProfilePictureType type)
    {
        // Other types have no defaults. Leaving here spares an error in the log for each of the
        // four lookups below.
        if (type is not (ProfilePictureType.Player or ProfilePictureType.Guild)) return Null;
        return new(IdOf(Frame), IdOf(Icon), IdOf(Pattern), IdOf(Color), type);

        int IdOf(ProfilePictureComponentType component) =>
            config.TryGetDefaultResourceBalancingAsset(component, type, out var resource) ? resource.Value : Absent;
    }

    /// <summary>A player's picture has no pattern and no colour. Any other default that is missing is logged.</summary>
    public static bool TryGetDefaultResourceBalancingAsset(
        this DefaultProfileConfig config, ProfilePictureComponentType component, ProfilePictureType type,
        out Id<ResourceType> defaultResource)
    {
        // The result is nullable, so a pair without an arm and an entry missing from the config
        // are handled alike.
        var found = (type, component) switch
        {
            (ProfilePictureType.Player, Icon) => config.DefaultPlayerPicture,
            (ProfilePictureType.Player, Frame) => config.DefaultPlayerFrame,
            (ProfilePictureType.Guild, Icon) => config.DefaultGuildPicture,
            (ProfilePictureType.Guild, Frame) => config.DefaultGuildFrame,
            (ProfilePictureType.Guild, Pattern) => config.DefaultGuildPattern,
            (ProfilePictureType.Guild, Color) => config.DefaultGuildColor,
            _ => null,
        };
        if (found is null && (type, component) is not (ProfilePictureType.Player, Pattern or Color))
            Log.Error<DefaultProfileConfig>($"No default defined for {component} / {type}");
        // Without a default this is the zero value of the id, so callers must go by the answer and
        // not by the id.
        defaultResource = found.GetValueOrDefault();
        return found is not null;
    }

    /// <summary>The resource of one part; null if the part is absent or unknown.</summary>
    public static ResourceType? Resolve(
        this DesignData design, CustomizableProfilePictureData data, ProfilePictureComponentType component)
    {
        var id = data.GetIdForComponent(component);
        if (id == Absent) return null;
        if (id >= 1) return design.Resources.Find(new(id));
        // Reached with 0, or with a number below -1. A player's Icon with id 0 gives the resource
        // of DefaultPlayerPicture; for the type Unknown there is no default, so the answer is null
        // and an error is logged.
        return design.Constants.DefaultProfile
            .TryGetDefaultResourceBalancingAsset(component, data.ProfilePictureType, out var fallback)
                ? design.Resources.Find(fallback)
                : null;
    }
}
