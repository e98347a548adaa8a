/*
 * Shows one set of picture ids at a fixed size: a disc and a frame for a player, an emblem for a
 * guild, neither for an unknown type. The Setup overloads all end in the one that takes
 * ProfilePictureData, which stores the data and redraws only while the node is enabled. OnEnabled
 * draws whatever was stored before, so Setup may be called at any time.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Guilds.Emblems;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Profile.Pictures;

/// <summary>A player's picture in its frame, or a guild's emblem. It is empty until it is set up.</summary>
public sealed class CustomizableProfilePicture : UiNode
{
    readonly PictureDisc picture = new();
    readonly IconView frame;
    /// <summary>
    /// Made when guild data is first shown and then kept; other data only switches it off.
    /// </summary>
    CustomizableEmblem? emblem;

    public CustomizableProfilePicture(float size)
    {
        Width = size;
        Height = size;
        Align = Align.Center;
        Children = [picture, frame = new(size: size)];
    }

    public ProfilePictureData Data { get; private set; } = ProfilePictureData.Null;

    DesignData Design => Get<IBalancingDataService>().Current;

    public void Setup(ProfilePictureData data)
    {
        // The flag is left out of the comparison, as it changes nothing that is drawn. Data still
        // takes over the new flag when the look stays the same.
        var isSame = data.CustomizableProfilePictureData == Data.CustomizableProfilePictureData;
        Data = data;
        if (IsEnabled && !isSame) Show();
    }

    public void Setup(CustomizableProfilePictureData data) => Setup(new ProfilePictureData(false, data));

    /// <param name="visual">Null for the default picture.</param>
    public void Setup(PlayerVisualParam? visual) => Setup(new CustomizableProfilePictureData(visual));

    /// <param name="visual">Null for the default emblem.</param>
    public void Setup(GuildVisualParam? visual) => Setup(new CustomizableProfilePictureData(visual));

    public void Clear() => Setup(ProfilePictureData.Null);

    protected override void OnEnabled()
    {
        // The new data carries the flag on, so that the picture goes on following later updates.
        Listen<ProfilePictureUpdatedEvent>(update =>
        {
            // The guild's own emblem is no picture of the player.
            if (Data is { ShouldUpdateOnEvent: true, CustomizableProfilePictureData.ProfilePictureType: var type }
                && type == update.CustomizableProfilePictureData.ProfilePictureType)
                Setup(new ProfilePictureData(true, update.CustomizableProfilePictureData));
        });
        Show();
    }

    void Show()
    {
        var shown = Data.CustomizableProfilePictureData;
        var isPlayer = shown.ProfilePictureType == ProfilePictureType.Player;
        // Both parts are cleared for other types, so that a player's picture doesn't stay behind a
        // guild's emblem.
        picture.Resource = isPlayer ? Design.Resolve(shown, ProfilePictureComponentType.Icon) : null;
        frame.Icon = (isPlayer ? Design.Resolve(shown, ProfilePictureComponentType.Frame) : null)?.Icon ?? "";

        var isGuild = shown.ProfilePictureType == ProfilePictureType.Guild;
        if (isGuild) (emblem ??= Add(new CustomizableEmblem(Width!.Value))).Setup(shown.ToGuildVisual());
        emblem?.Active = isGuild;
    }
}
