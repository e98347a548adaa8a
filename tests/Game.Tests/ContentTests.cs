/*
 * Runs ContentCheck over the content folder beside the built tests and expects it to find nothing,
 * so a failure prints the mistakes themselves.
 */
using Kestrel.Tidewood.Design.Content;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Game.Core;

namespace Kestrel.Tidewood.Game.Tests;

public sealed class ContentTests
{
    [Fact]
    public void The_content_has_no_mistakes_and_every_picture_exists()
    {
        using var island = new TestIsland(connects: false);
        var folder = AppContext.BaseDirectory;
        var icons = Directory.GetFiles(Path.Combine(folder, "assets/icons")).Select(Path.GetFileNameWithoutExtension);
        // An icon exists if it is a file in assets/icons or one of the Icons that Portraits
        // offers.
        var art = new ContentArt(
            icons.OfType<string>().Concat(island.Get<Portraits>().Icons).ToHashSet(),
            island.Get<ModelLibrary>().Keys.ToHashSet());

        Assert.Empty(ContentCheck.Run(
            Path.Combine(folder, "content"), art, [.. island.Get<GameSetup>().All<ContentRule>()]));
    }
}
