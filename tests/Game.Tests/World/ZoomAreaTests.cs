/*
 * Checks how objects on a tile grid double in size when the map is zoomed out and which of them
 * are dropped for lack of room. One test draws the grid as text, scales it and compares the
 * drawing of what is left; the other spreads objects out so that only caps and priorities decide.
 * Both add objects to a ZoomArea, call Scale and then read RemoveByScaling.
 */
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Game.World.SeamlessZoom;

namespace Kestrel.Tidewood.Game.Tests.World;

public sealed class ZoomAreaTests
{
    /// <summary>Rows are parted by "/". Letters are objects, the earlier the more important; "#" is blocked.</summary>
    [Theory]
    [InlineData(".../.a./...", "aa./aa./...")]
    [InlineData(".../a../...", "aa./aa./...")]
    [InlineData("...../.ba../.....", "bbaa./bbaa./.....")]
    [InlineData("..../ab../....", "aabb/aabb/....")]
    [InlineData(".../ab./...", "aa./aa./...")]
    [InlineData(".../ba./...", ".aa/.aa/...")]
    [InlineData("#.#/#a#/#.#", "#.#/#.#/#.#")]
    [InlineData("aa/../..", "../../..")]
    public void Objects_grow_into_free_room_then_push_and_the_least_important_gives_way(string before, string after)
    {
        var rows = before.Split('/');
        var area = new ZoomArea(rows[0].Length, rows.Length);
        // Groups the tiles by their character. A lookup gives an empty sequence for a missing key,
        // so a picture without "#" needs no special case.
        var cells = new Footprint(0, 0, rows[0].Length, rows.Length).Tiles().ToLookup(tile => rows[tile.Y][tile.X]);
        area.AddBlockPositions(cells['#'].Select(tile => new Footprint(tile.X, tile.Y, 1, 1)));
        // Each letter becomes one object a single tile high, starting at its first tile and as
        // wide as its count, so equal letters must stand side by side in one row. Priorities fall
        // along the alphabet: a gets 25, b gets 24.
        area.Add(cells.Where(letter => char.IsLetter(letter.Key)).Select(letter =>
            new ZoomObject(new(letter.First().X, letter.First().Y, letter.Count(), 1), priority: 'z' - letter.Key)));

        area.Scale(2);

        // Starts from an empty picture that keeps only the blocked tiles, so an object that was
        // dropped leaves dots behind.
        var drawn = rows.Select(row => row.Select(cell => cell == '#' ? '#' : '.').ToArray()).ToArray();
        // Turns the priority back into its letter: 'z' - 25 is a.
        foreach (var kept in area.ZoomObjects.Where(item => !item.RemoveByScaling))
            foreach (var (x, y) in kept.Tiles.Tiles()) drawn[y][x] = (char)('z' - kept.Priority);
        Assert.Equal(after, string.Join('/', drawn.Select(row => new string(row))));
    }

    /// <summary>
    /// A cap of -1 sets no limit, so all three objects with a positive priority stay. A cap of 0
    /// still leaves one.
    /// </summary>
    [Theory]
    [InlineData(-1, 3)]
    [InlineData(2, 2)]
    [InlineData(0, 1)]
    public void A_cap_keeps_the_most_important_of_a_kind_and_a_negative_priority_is_never_kept(int cap, int kept)
    {
        var area = new ZoomArea(40, 5);
        // The objects stand 8 tiles apart, so at double size they cannot touch and none is dropped
        // for want of room.
        area.Add(((int[])[3, 2, 1, -2]).Select((priority, i) =>
            new ZoomObject(new(i * 8, 2, 1, 1), priority) { BalancingId = 7, MaxAmount = cap }));
        area.Scale(2);
        // Taking the first ones works because ZoomObjects lists the most important first.
        Assert.Equal(area.ZoomObjects.Take(kept), area.ZoomObjects.Where(item => !item.RemoveByScaling));
    }
}
