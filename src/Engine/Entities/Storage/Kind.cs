namespace Kestrel.Tidewood.Engine.Entities.Storage;

/// <summary>
/// Numbers the component types of this process, so that every world finds its column without searching.
/// </summary>
static class Kind<T>
{
    public static readonly int Number = Kind.Next();
}

static class Kind
{
    static int last = -1;

    public static int Next() => Interlocked.Increment(ref last);
}
