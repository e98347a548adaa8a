/*
 * Drives a PictureCache frame by frame without a graphics device and checks how often it paints,
 * what it shows while images load and when it gives textures back. CountingTextures stands in for
 * the screen: it counts live textures and keeps the last bytes written. SlowAssets reads real
 * files but can hold every opening back at a gate. xUnit builds a new instance for each test, so
 * all counts start at zero, and Dispose fails the test if a texture outlives the cache.
 */
using Kestrel.Tidewood.Engine.Assets;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Painting;

namespace Kestrel.Tidewood.Engine.Tests.Painting;

public sealed class PictureCacheTests : IDisposable
{
    readonly GameLoop loop = new();
    readonly SlowAssets assets = new();
    readonly Images images;
    readonly CountingTextures textures = new();
    readonly PictureCache pictures;
    readonly List<LogLine> logged = [];
    readonly IDisposable log;

    public PictureCacheTests()
    {
        // Listens before the images and the cache exist, so nothing they log is missed.
        log = Log.To(logged.Add);
        images = new(assets, loop);
        pictures = new(textures, images);
    }

    public void Dispose()
    {
        pictures.Dispose();
        loop.Dispose();
        log.Dispose();
        Assert.Equal(0, textures.Alive);
    }

    [Fact]
    public void Equal_pictures_are_painted_once()
    {
        // Two separate but equal records must lead to one entry, so pictures are compared by
        // value. A different Unit makes the record unequal and costs a second painting.
        Assert.Same(
            pictures.Find(new Plate(100, 40, Plates.Card)), pictures.Find(new Plate(100, 40, new(Palette.Cream, 36))));
        Assert.Equal(1, pictures.Painted);
        pictures.Find(new Plate(100, 40, Plates.Card) { Unit = .5f });
        Assert.Equal(2, pictures.Painted);
    }

    [Fact]
    public void Plates_of_one_height_share_their_painting()
    {
        // 700 widths, from 200 to 899, with a single painting among them.
        for (var width = 200; width < 900; width++) pictures.Find(new Plate(width, 40, Plates.Pill));
        Assert.Equal(1, pictures.Painted);
    }

    [Fact]
    public void What_no_frame_wants_any_more_makes_room()
    {
        var kept = new Plate(300, 300, Plates.Card);
        // Each frame wants one picture seen before, one that is new each time and one that changes
        // every 1000 frames. That makes 1 + 5000 + 5 paintings, and the kept plate adds just one
        // only if it is never dropped while in use.
        for (var i = 0; i < 5000; i++)
        {
            pictures.Find(kept);
            pictures.Find(new Spot(200 + i % 7, i));
            pictures.Find(new Spot(1500, i / 1000));
            pictures.EndFrame();
        }
        Assert.Equal(5000 + 5 + 1, pictures.Painted);
        // The peak shows that room is reused during the run, not merely at its end.
        Assert.InRange(textures.Most, 2, 20);

        Idle(1000);
        Assert.Equal(1, textures.Alive);
    }

    [Fact]
    public void An_icon_appears_when_it_has_loaded()
    {
        var icon = new Icon("coin", 40);
        assets.MayOpen.Reset();
        Assert.Null(Find(icon, frames: 1));
        assets.MayOpen.Set();
        Assert.NotNull(Find(icon, frames: 100));
        // Two paintings in all, however many frames asked, so waiting for an image doesn't repaint
        // on every frame.
        Assert.Equal(2, pictures.Painted);
        Assert.Empty(logged);
    }

    [Fact]
    public void An_icon_that_loads_shows_the_one_before()
    {
        Assert.NotNull(Find(new Icon("coin", 40), frames: 100));
        // Coin is loaded by now and gift can't be opened, so a visible pixel within one frame can
        // only come from Before.
        assets.MayOpen.Reset();
        Assert.NotNull(Find(new Icon("gift", 40) { Before = "coin" }, frames: 1));
        // Wait in Open has no timeout, so a thread held there would stay blocked without this.
        assets.MayOpen.Set();
    }

    [Fact]
    public void A_missing_image_is_told_once_and_replaced()
    {
        Assert.NotNull(Find(new Icon("no-such-thing", 40), frames: 100));
        // Another size is another picture but the same image, and the image is what gets reported
        // once.
        Assert.NotNull(Find(new Icon("no-such-thing", 50), frames: 100));
        Assert.Contains("no-such-thing", Assert.Single(logged).Text);
    }

    [Fact]
    public void A_picture_that_fails_leaves_the_others_alone()
    {
        pictures.Find(new Broken());
        // An equal picture again: neither call may throw, and the failure is logged only the first
        // time.
        pictures.Find(new Broken());
        Assert.Equal(LogLevel.Error, Assert.Single(logged).Level);
    }

    /// <summary>The first visible pixel, if there is any after some frames.</summary>
    byte? Find(Picture picture, int frames)
    {
        for (var i = 0; i < frames; i++)
        {
            // Emptied first, so that pixels of an earlier picture aren't taken for this one's.
            textures.LastWritten = [];
            pictures.Find(picture);
            // Array.Find gives 0 when nothing matches, which is why the result is tested for > 0
            // again.
            if (Array.Find(textures.LastWritten, value => value > 0) is > 0 and var seen) return seen;
            Idle(1);
            // With the gate shut the file can't arrive, and waiting would only use up the five
            // seconds.
            if (assets.MayOpen.IsSet) loop.WaitForOutsideWork(TimeSpan.FromSeconds(5));
            loop.ResumeTasks();
        }
        return null;
    }

    void Idle(int frames)
    {
        for (var i = 0; i < frames; i++) pictures.EndFrame();
    }

    /// <summary>
    /// Number has no effect on the painting; it only makes records of one size unequal.
    /// </summary>
    sealed record Spot(int Size, int Number) : Picture(Size, Size)
    {
        public override void Paint(Painter painter) { }
    }

    sealed record Broken() : Picture(10, 10)
    {
        public override void Paint(Painter painter) => throw new InvalidOperationException("no paint left");
    }

    sealed class SlowAssets : IAssets
    {
        readonly FolderAssets folder = new(Path.Combine(AppContext.BaseDirectory, "assets"));

        public ManualResetEventSlim MayOpen { get; } = new(true);

        public Stream? Open(string path)
        {
            MayOpen.Wait();
            return folder.Open(path);
        }
    }

    sealed class CountingTextures : ITextures
    {
        public int Alive { get; private set; }

        public int Most { get; private set; }

        public byte[] LastWritten { get; set; } = [];

        public ITexture Create(int width, int height)
        {
            // Alive grows before the comparison, so Most includes the new texture.
            Most = Math.Max(Most, ++Alive);
            return new Texture(this, width, height);
        }

        public void Draw(ITexture texture, ReadOnlySpan<QuadVertex> corners) { }

        sealed record Texture(CountingTextures Owner, int Width, int Height) : ITexture
        {
            public void Write(int x, int y, int width, int height, ReadOnlySpan<byte> pixels)
            {
                // A part must lie wholly inside its texture and come tightly packed with four
                // bytes a pixel: 10 x 10 takes 400 bytes.
                Assert.True(x >= 0 && y >= 0 && x + width <= Width && y + height <= Height);
                Assert.Equal(width * height * 4, pixels.Length);
                // Copied, because a span can't be kept beyond the call.
                Owner.LastWritten = pixels.ToArray();
            }

            /// <summary>
            /// Counts every call, so a texture disposed twice also upsets the balance checked at
            /// the end of each test.
            /// </summary>
            public void Dispose() => Owner.Alive--;
        }
    }
}
