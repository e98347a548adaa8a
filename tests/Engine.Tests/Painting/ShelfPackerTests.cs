/*
 * Takes and returns random rectangles in a 500 x 500 ShelfPacker, comparing each new place with
 * those still taken. The fixed seed makes a failure repeatable.
 */
using Kestrel.Tidewood.Engine.Painting;

namespace Kestrel.Tidewood.Engine.Tests.Painting;

public sealed class ShelfPackerTests
{
    [Fact]
    public void Rectangles_never_overlap_and_all_room_comes_back()
    {
        var random = new Random(7);
        var shelves = new ShelfPacker(500, 500);
        var taken = new List<Rect>();
        for (var i = 0; i < 5000; i++)
        {
            // Returns happen in two of five rounds, so the area fills up and Take has to refuse at
            // times.
            if (taken.Count > 0 && random.Next(5) < 2) Return(shelves, taken, random.Next(taken.Count));
            var (width, height) = (random.Next(1, 120), random.Next(1, 60));
            if (shelves.Take(width, height) is not var (x, y)) continue;
            var place = new Rect(x, y, width, height);
            Assert.Equal(place, place.Within(new(0, 0, 500, 500)));
            Assert.DoesNotContain(taken, place.Overlaps);
            taken.Add(place);
        }
        // Between 40 and 100 percent of the 250,000 pixels must be in use.
        Assert.InRange(taken.Sum(place => place.Width * place.Height), 100_000, 250_000);

        while (taken.Count > 0) Return(shelves, taken, 0);
        // Succeeds only if all shelves have merged into one free area again.
        Assert.Equal((0, 0), shelves.Take(500, 500));
    }

    static void Return(ShelfPacker shelves, List<Rect> taken, int index)
    {
        shelves.Return((int)taken[index].X, (int)taken[index].Y, (int)taken[index].Width);
        taken.RemoveAt(index);
    }
}
