namespace Kestrel.Tidewood.Design.Tests;

/// <summary>The content as the game ships it.</summary>
static class ShippedContent
{
    public static string Folder => Path.Combine(AppContext.BaseDirectory, "content");
}
