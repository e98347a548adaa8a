namespace Kestrel.Tidewood.Design.Content;

/// <summary>Remembers where records were read, so that a check can point at them.</summary>
sealed class ContentPlaces
{
    readonly Dictionary<object, (ContentFile File, Dictionary<string, long> Offsets)> places =
        new(ReferenceEqualityComparer.Instance);

    public void Add(object record, ContentFile file, long offset) => places[record] = (file, new() { [""] = offset });
    public void Add(object record, string property, long offset) => places[record].Offsets[property] = offset;

    /// <summary>Points at the record itself where it doesn't mention the property.</summary>
    public ContentProblem Problem(object record, string property, string text)
    {
        var (file, offsets) = places[record];
        return file.Problem(offsets.TryGetValue(property, out var offset) ? offset : offsets[""], text);
    }
}
