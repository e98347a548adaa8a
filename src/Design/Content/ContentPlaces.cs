namespace Kestrel.Tidewood.Design.Content;

/// <summary>Remembers where each object was read, so that a check can point at it.</summary>
sealed class ContentPlaces
{
    readonly Dictionary<object, (ContentFile File, Dictionary<string, long> Offsets)> places =
        new(ReferenceEqualityComparer.Instance);

    /// <summary>Records and all their parts.</summary>
    public IEnumerable<object> Objects => places.Keys;

    public void Add(object record, ContentFile file, long offset) => places[record] = (file, new() { [""] = offset });
    public void Add(object record, string property, long offset) => places[record].Offsets[property] = offset;

    /// <summary>Points at the object itself where it doesn't mention the property.</summary>
    public ContentProblem Problem(object record, string property, string text)
    {
        var (file, offsets) = places[record];
        return file.Problem(offsets.TryGetValue(property, out var offset) ? offset : offsets[""], text);
    }
}
