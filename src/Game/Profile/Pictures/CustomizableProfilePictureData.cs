/*
 * Holds the ids that make up a player's picture or a guild's emblem, and converts them from the
 * protocol's visuals and, for guilds, back. The record structs compare by value, by which
 * CustomizableProfilePicture skips needless redraws. ProfilePictureData adds the flag for
 * following ProfilePictureUpdatedEvent. An id of 0 is only passed along here; DefaultPictures
 * finds the resource for it.
 */
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Profile.Pictures;

public enum ProfilePictureType { Unknown, Player, Guild }

public enum ProfilePictureComponentType { Icon, Frame, Pattern, Color }

/// <summary>
/// A player's picture or a guild's emblem. Each id is that of a resource; 0 stands for the default, -1 for none.
/// </summary>
public readonly record struct CustomizableProfilePictureData(
    int ProfileFrameId, int ProfilePictureId, int ProfilePatternId, int ProfileColorId,
    ProfilePictureType ProfilePictureType)
{
    public const int Absent = -1;

    /// <summary>
    /// Null differs from the struct's default value, whose type is Unknown too but whose ids are 0
    /// and not -1.
    /// </summary>
    public static readonly CustomizableProfilePictureData
        Null = new(Absent, Absent, Absent, Absent, ProfilePictureType.Unknown),
        DefaultPlayer = new(0, 0, Absent, Absent, ProfilePictureType.Player),
        DefaultGuild = new(0, 0, 0, 0, ProfilePictureType.Guild);

    /// <summary>
    /// A null visual gives the same value as DefaultPlayer.
    /// </summary>
    public CustomizableProfilePictureData(PlayerVisualParam? visual)
        : this(visual?.ProfileFrameId ?? 0, visual?.ProfilePictureId ?? 0, Absent, Absent, ProfilePictureType.Player)
    {
    }

    /// <summary>
    /// The protocol's border is the frame here, and its icon is the picture. ToGuildVisual maps
    /// them back in the same way.
    /// </summary>
    public CustomizableProfilePictureData(GuildVisualParam? visual)
        : this(
            visual?.Border ?? 0, visual?.Icon ?? 0, visual?.Pattern ?? 0, visual?.Color ?? 0, ProfilePictureType.Guild)
    {
    }

    /// <param name="defaults">Stands in for each part that the guild hasn't chosen.</param>
    public CustomizableProfilePictureData(GuildVisualParam? visual, CustomizableProfilePictureData defaults)
        : this(
            Chosen(visual?.Border) ?? defaults.ProfileFrameId, Chosen(visual?.Icon) ?? defaults.ProfilePictureId,
            Chosen(visual?.Pattern) ?? defaults.ProfilePatternId, Chosen(visual?.Color) ?? defaults.ProfileColorId,
            ProfilePictureType.Guild)
    {
    }

    /// <summary>
    /// An unknown component counts as absent, so that Resolve answers null for it and doesn't look
    /// for a default.
    /// </summary>
    public int GetIdForComponent(ProfilePictureComponentType component) => component switch
    {
        ProfilePictureComponentType.Icon => ProfilePictureId,
        ProfilePictureComponentType.Frame => ProfileFrameId,
        ProfilePictureComponentType.Pattern => ProfilePatternId,
        ProfilePictureComponentType.Color => ProfileColorId,
        _ => Absent,
    };

    /// <summary>
    /// The ids pass unchanged, so 0 and -1 aren't resolved on the way, and the type is dropped.
    /// </summary>
    public GuildVisualParam ToGuildVisual() =>
        new() { Icon = ProfilePictureId, Border = ProfileFrameId, Pattern = ProfilePatternId, Color = ProfileColorId };

    public override string ToString() =>
        $"ProfilePictureId: {ProfilePictureId}, ProfileFrameId: {ProfileFrameId}, "
        + $"ProfilePatternId: {ProfilePatternId}, ProfileColorId: {ProfileColorId}";

    /// <summary>
    /// Null fails the comparison, so it is treated like 0 and -1. With a default frame of 7, a
    /// border of 0 or null becomes 7, while a border of 12 stays 12.
    /// </summary>
    static int? Chosen(int? id) => id >= 1 ? id : null;
}

/// <param name="ShouldUpdateOnEvent">The picture is the player's own, and follows their choice.</param>
public readonly record struct ProfilePictureData(
    bool ShouldUpdateOnEvent, CustomizableProfilePictureData CustomizableProfilePictureData)
{
    public static readonly ProfilePictureData Null = new(false, CustomizableProfilePictureData.Null);

    public static ProfilePictureData CreateDefault(bool shouldUpdateOnEvent) =>
        new(shouldUpdateOnEvent, CustomizableProfilePictureData.DefaultPlayer);

    public override string ToString() =>
        $"ShouldUpdateOnEvent: {ShouldUpdateOnEvent}, {CustomizableProfilePictureData}";
}

/// <summary>The server has confirmed the player's new picture.</summary>
public readonly record struct ProfilePictureUpdatedEvent(CustomizableProfilePictureData CustomizableProfilePictureData)
    : IGameEvent;
