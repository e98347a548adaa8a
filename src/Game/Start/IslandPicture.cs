/*
 * Paints an island from the game's models once the node is created, stores the picture under a
 * fixed key, and lets Look show it from there at the size the layout asks for. Build makes the
 * model: first the ground in layers, then the things that stand on it.
 */
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Palette = Kestrel.Tidewood.Game.World.Models.Palette;

namespace Kestrel.Tidewood.Game.Start;

/// <summary>A small island with all that players dream of, made of the game's own models.</summary>
sealed class IslandPicture : UiNode
{
    const string Key = "loading/island";

    /// <summary>Pixels; enough for large windows.</summary>
    const int Detail = 1024;

    /// <summary>
    /// Without a painter no picture is made or stored; Look asks for the key all the same.
    /// </summary>
    protected override void OnCreated()
    {
        if (Get<Portraits>().Painter is { } paint) Get<Images>().Add(Key, paint(Build(Get<ModelLibrary>()), Detail));
    }

    protected override Picture Look(int width, int height) => new Photo(Key, width, height);

    static Model Build(ModelLibrary models) => Model.Build(b =>
    {
        // Four overlapping discs make one irregular coast. For the radius 5.2, the glass reaches
        // 6.5, the white 5.7, the sand narrows from 5.5 to 4.7, and the grass from 4.2 to 4.1. The
        // heights build on each other: sand from -.5 rises .45 to -.05, where the grass starts,
        // which ends at .15.
        foreach (var (x, z, radius) in (ReadOnlySpan<(float, float, float)>)
            [(0, 0, 5.2f), (2.6f, -1.4f, 4), (-2.8f, 1.2f, 4.1f), (1.2f, 2.6f, 3.4f)])
        {
            b.Cone(x, -.72f, z, radius + 1.3f, radius + 1.3f, .1f, 32, Palette.Glass);
            b.Cone(x, -.6f, z, radius + .5f, radius + .5f, .1f, 32, Palette.White);
            b.Cone(x, -.5f, z, radius + .3f, radius - .5f, .45f, 26, Palette.Sand);
            b.Cone(x, -.05f, z, radius - 1, radius - 1.1f, .2f, 26, Palette.GrassLight);
        }
        // A y of .15 puts a model on top of the grass, 0 is for those nearer the shore, and the
        // boat lies at -.6, level with the white ring. Changed ground heights need changes here
        // too.
        foreach (var (key, x, y, z, turn) in (ReadOnlySpan<(string, float, float, float, float)>)
        [
            ("windmill/2", -1.2f, .15f, -1.9f, .5f), ("cottage/2", 2.1f, .15f, -.9f, .3f),
            ("field/2", -2.4f, .15f, 1.7f, 0),
            ("tree/cherry", .9f, .15f, 2.1f, 1), ("tree/oak", 3.9f, .15f, -2.6f, 2), ("tree/oak", -3.9f, .15f, -.8f, 2),
            ("tree/palm", 4.7f, 0, 1.3f, 0), ("tree/palm", -5.9f, 0, 1.4f, 2), ("tree/palm", 2.9f, 0, 4.3f, 4),
            ("rock", -2.6f, 0, 4.4f, 1), ("parasol", 4.1f, 0, 2.9f, 0), ("boat/sail", -1.6f, -.6f, 6.9f, 2.2f),
        ]) b.At(x, y, z, turn).Add(models.Get(key));
    });
}
