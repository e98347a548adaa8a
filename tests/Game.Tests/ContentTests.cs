using Kestrel.Tidewood.Design.Content;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Game.World.Models;

namespace Kestrel.Tidewood.Game.Tests;

public sealed class ContentTests
{
    [Fact]
    public void The_content_has_no_mistakes_and_every_picture_exists()
    {
        var folder = AppContext.BaseDirectory;
        var icons = Directory.GetFiles(Path.Combine(folder, "assets/icons")).Select(file => Path.GetFileNameWithoutExtension(file)!);
        var models = new ModelLibrary();
        IslandModels.AddTo(models);
        Assert.Empty(ContentCheck.Run(Path.Combine(folder, "content"), new(icons.ToHashSet(), models.Keys.ToHashSet())));
    }
}
