namespace Kestrel.Tidewood.Design;

/// <summary>A record with further texts besides its name and description.</summary>
public interface IHasTexts
{
    IEnumerable<string> TextKeys { get; }
}
