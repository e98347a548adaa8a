using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Profile.Pictures;

/// <summary>A player's picture or a guild's emblem. There are only the default ones yet.</summary>
public sealed class CustomizableProfilePicture : Panel
{
    readonly IconView picture;

    public CustomizableProfilePicture(float size)
    {
        Width = size;
        Height = size;
        Align = Align.Center;
        Style = Plates.Stage;
        BlocksPointer = false;
        picture = Add(new IconView(size: size * .78f));
    }

    /// <param name="visual">Null for the default picture.</param>
    public void Setup(PlayerVisualParam? visual) => picture.Icon = "person";

    /// <param name="visual">Null for the default emblem.</param>
    public void Setup(GuildVisualParam? visual) => picture.Icon = "shield";
}
