using System.Text;
using HarfBuzzSharp;
using SkiaSharp;

namespace Kestrel.Tidewood.Engine.Text;

/// <summary>
/// A font file of this machine. Only its list of letters is read before the font is needed, as there may be thousands.
/// </summary>
sealed class FontFile
{
    readonly string path;
    readonly Font letters;

    FontFile(string path, SKData file)
    {
        this.path = path;
        using var blob = new Blob(file.Data, (int)file.Size, MemoryMode.ReadOnly, file.Dispose);
        using var face = new Face(blob, 0);
        letters = new(face);
        letters.SetFunctionsOpenType();
        Knows(new(' ')); // The first question reads the list, which takes longest.
    }

    /// <summary>Bold sans-serif faces first, as they suit the game's.</summary>
    public static FontFile[] FindAll()
    {
        var home = Environment.GetFolderPath(Environment.SpecialFolder.UserProfile);
        string[] folders = ["/usr/share/fonts", "/usr/local/share/fonts", $"{home}/.local/share/fonts"];
        var everywhere = new EnumerationOptions { RecurseSubdirectories = true };
        return
        [
            .. from folder in folders.Where(Directory.Exists)
               from path in Directory.EnumerateFiles(folder, "*", everywhere)
               where Path.GetExtension(path) is ".ttf" or ".otf" or ".ttc"
               let name = Path.GetFileName(path)
               orderby name.Contains("Sans") descending, name.Contains("Bold") descending, name.Length, name
               let file = SKData.Create(path)
               where file is { IsEmpty: false }
               select new FontFile(path, file),
        ];
    }

    public bool Knows(Rune letter) => letters.TryGetNominalGlyph(letter.Value, out _);

    /// <summary>Null if it is damaged.</summary>
    public SKTypeface? Open() => SKTypeface.FromFile(path);
}
