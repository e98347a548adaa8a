using Kestrel.Tidewood.Engine.Painting;

namespace Kestrel.Tidewood.Engine.Ui;

/// <summary>For effects that tint several images. Missing ones are skipped.</summary>
public static class ImageArrayExtensions
{
    public static void SetMaterial(this IEnumerable<UiNode?>? images, Tint material)
    {
        foreach (var image in images ?? []) image?.Tint = material;
    }

    /// <summary>An image that another effect has tinted since is left alone.</summary>
    public static void ResetMaterial(this IEnumerable<UiNode?>? images, Tint expectedMaterial) =>
        images?.Where(image => image?.Tint == expectedMaterial).SetMaterial(Tint.None);
}
