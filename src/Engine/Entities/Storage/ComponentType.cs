namespace Kestrel.Tidewood.Engine.Entities.Storage;

/// <summary>
/// Numbers the component types of this process, so that every world finds its column without searching.
/// </summary>
static class ComponentType<T>
{
    public static readonly int Number = ComponentType.Next();
}

static class ComponentType
{
    static int last = -1;

    public static int Next() => Interlocked.Increment(ref last);
}
