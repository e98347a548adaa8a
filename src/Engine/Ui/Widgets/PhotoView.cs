using Kestrel.Tidewood.Engine.Painting;

namespace Kestrel.Tidewood.Engine.Ui.Widgets;

/// <summary>An image, as large as fits; round for portraits, if wanted.</summary>
public sealed class PhotoView : UiNode
{
    public PhotoView(string key = "") => Key = key;

    /// <summary>A path among the assets, or the name of an image that the game has made; empty for none.</summary>
    public string Key { get; set => SetLook(ref field, value); } = "";

    /// <summary>Rounds its corners; <see cref="Plates.Round"/> makes a disc of a square.</summary>
    public float Radius { get; init; }

    protected override Picture? Look(int width, int height) =>
        Key == "" ? null : new Photo(Key, width, height) { Radius = Radius };
}
