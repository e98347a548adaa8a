using System.Runtime.CompilerServices;

namespace Kestrel.Tidewood.Engine.Entities.Storage;

/// <summary>
/// An array that grows page by page. Elements never move, so references stay valid; unused pages aren't allocated.
/// </summary>
struct PagedArray<T>()
{
    const int Bits = PagedArray.Bits, Size = 1 << Bits;

    /// <summary>Shared by all pages that aren't allocated yet. Never written.</summary>
    static readonly T[] Nothing = new T[Size];

    T[][] pages = [];

    /// <summary>Write only at indices for which <see cref="Make"/> was called.</summary>
    public readonly ref T this[int index]
    {
        [MethodImpl(MethodImplOptions.AggressiveInlining)]
        get
        {
            var known = pages;
            var page = index >> Bits;
            return ref ((uint)page < (uint)known.Length ? known[page] : Nothing)[index & (Size - 1)];
        }
    }

    public ref T Make(int index)
    {
        var page = index >> Bits;
        while (page >= pages.Length)
        {
            var known = pages.Length;
            Array.Resize(ref pages, Math.Max(4, known * 2));
            pages.AsSpan(known).Fill(Nothing);
        }
        if (pages[page] == Nothing) pages[page] = new T[Size];
        return ref pages[page][index & (Size - 1)];
    }

    /// <summary>Consecutive elements; the range must not cross a page boundary.</summary>
    public readonly Span<T> Slice(int index, int length) => pages[index >> Bits].AsSpan(index & (Size - 1), length);
}

static class PagedArray
{
    public const int Bits = 8;

    public static bool AreNeighbours(int one, int next) => next == one + 1 && next >> Bits == one >> Bits;
}
