using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Profile.Pictures;
using Kestrel.Tidewood.Protocol;
using SkiaSharp;

namespace Kestrel.Tidewood.Game.Guilds.Emblems;

/// <summary>A guild's emblem: an icon on a pattern within a border. Its colour tints icon and pattern.</summary>
public class CustomizableEmblem : UiNode
{
    /// <summary>The id of a part that isn't drawn.</summary>
    public const int Absent = CustomizableProfilePictureData.Absent;

    GuildVisualParam? shown;

    public CustomizableEmblem(float size)
    {
        Width = size;
        Height = size;
        Align = Align.Center;
    }

    /// <summary>Null while it is empty.</summary>
    public GuildVisualParam? Shown => shown;

    /// <param name="visual">Null for the default emblem. The id 0 stands for the default of that part.</param>
    public void Setup(GuildVisualParam? visual) => SetLook(ref shown, visual?.Clone() ?? new());

    public void Clear() => SetLook(ref shown, null);

    protected override Picture? Look(int width, int height) => shown is null
        ? null
        : new EmblemPicture(Resolve(Get<IBalancingDataService>().Current, shown), Math.Min(width, height));

    /// <summary>Unknown parts are left out, and an unknown colour is white.</summary>
    internal static EmblemDrawing Resolve(DesignData design, GuildVisualParam visual)
    {
        var emblem = new CustomizableProfilePictureData(visual);
        var color = design.Resolve(emblem, ProfilePictureComponentType.Color);
        design.TryGetColorForId(color?.Id.Value ?? Absent, out var tints);
        return new(
            Part(EmblemIcons.All, ProfilePictureComponentType.Icon),
            Part(EmblemBorders.All, ProfilePictureComponentType.Frame),
            Part(EmblemPatterns.All, ProfilePictureComponentType.Pattern),
            tints is null ? Palette.White : SKColor.Parse(tints.Color),
            tints is null ? Palette.White : SKColor.Parse(tints.IconColor));

        T? Part<T>(IReadOnlyDictionary<string, T> drawings, ProfilePictureComponentType component) where T : class =>
            design.Resolve(emblem, component) is { } resource ? drawings.GetValueOrDefault(resource.Icon) : null;
    }
}
