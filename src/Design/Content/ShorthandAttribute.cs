namespace Kestrel.Tidewood.Design.Content;

/// <summary>A text in place of the whole record sets this property and leaves the others as they are.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class ShorthandAttribute(string property) : Attribute
{
    public string Property => property;
}
