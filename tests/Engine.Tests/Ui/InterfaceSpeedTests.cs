using Kestrel.Tidewood.Engine.Assets;
using Kestrel.Tidewood.Engine.Hosting;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Window;

namespace Kestrel.Tidewood.Engine.Tests.Ui;

public sealed class InterfaceSpeedTests
{
    [Fact]
    public void A_still_frame_allocates_nothing()
    {
        using var host = new GameHost(new NoScreen { IsDrawn = true }, new NoTextures(), new FolderAssets(Path.Combine(AppContext.BaseDirectory, "assets")));
        host.Gallery.Show("dialogs/cards");
        for (var frame = 0; frame < 200; frame++) host.Frame(1 / 60d);
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var frame = 0; frame < 50; frame++) host.Frame(1 / 60d);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }
}
