using Kestrel.Tidewood.Design.Guilds;
using Kestrel.Tidewood.Design.Profile;
using static Kestrel.Tidewood.Game.Profile.Pictures.CustomizableProfilePictureData;

namespace Kestrel.Tidewood.Game.Profile.Pictures;

public static class DefaultPictures
{
    /// <summary>The resources that the id 0 stands for.</summary>
    public static CustomizableProfilePictureData GetDefault(
        this DefaultProfileConfig config, ProfilePictureType type) => type switch
        {
            ProfilePictureType.Guild => new(
                GuildEmblems.DefaultBorder, GuildEmblems.DefaultIcon, GuildEmblems.DefaultPattern,
                GuildEmblems.DefaultColor, type),
            ProfilePictureType.Player => new(
                config.DefaultPlayerFrame?.Value ?? Absent, config.DefaultPlayerPicture?.Value ?? Absent,
                Absent, Absent, type),
            _ => Null,
        };
}
