namespace Kestrel.Tidewood.Design.Fishing;

/// <summary>How the encyclopedia packs what was seen of a fish into words of 64 bits.</summary>
public static class FishBits
{
    public static long Rarity(int rarity) => 1L << rarity;
    public static long Lure(int lure) => 1L << (lure - 1);

    /// <summary>Spawn points 1 to 64 fill the first word, 65 to 127 the second from its bit 1 on.</summary>
    public static (long First, long Second) SpawnPoint(int id) =>
        id <= 64 ? (1L << (id - 1), 0) : (0, 1L << (id - 64));

    /// <summary>The ids whose bits are set. The first bit of the second word names spawn point 64, too.</summary>
    public static IEnumerable<int> SpawnPoints(long first, long second) => SetBits(first).Select(bit => bit + 1)
        .Union(SetBits(second).Select(bit => bit + 64));

    static IEnumerable<int> SetBits(long word) => Enumerable.Range(0, 64).Where(bit => (word >> bit & 1) != 0);
}
