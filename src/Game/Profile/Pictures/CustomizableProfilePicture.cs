using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Items;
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
        var defaults = Design.Constants.DefaultProfile;
        picture.Resource = isPlayer ? Resolve(shown.ProfilePictureId, defaults.DefaultPlayerPicture) : null;
        frame.Icon = (isPlayer ? Resolve(shown.ProfileFrameId, defaults.DefaultPlayerFrame) : null)?.Icon ?? "";

        var isGuild = shown.ProfilePictureType == ProfilePictureType.Guild;
        if (isGuild) (emblem ??= Add(new CustomizableEmblem(Width!.Value))).Setup(shown.ToGuildVisual());
        emblem?.Active = isGuild;
    }

    ResourceType? Resolve(int id, Id<ResourceType>? fallback) => id switch
    {
        CustomizableProfilePictureData.Absent => null,
        < 1 => Design.Resources.Find(fallback),
        _ => Design.Resources.Find(new(id)),
    };
}
