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
        HashSet<string> known = [];
        return
        [
            .. from folder in folders.Where(Directory.Exists)
               from path in FilesIn(folder, known)
               where Path.GetExtension(path) is ".ttf" or ".otf" or ".ttc"
               let name = Path.GetFileName(path)
               orderby name.Contains("Sans") descending, name.Contains("Bold") descending, name.Length, name
               let file = SKData.Create(path)
               where file is { IsEmpty: false }
               select new FontFile(path, file),
        ];
    }

    /// <summary>
    /// Also in all folders below, and in those that are linked there. Links may lead back up, so each counts only once.
    /// </summary>
    internal static IEnumerable<string> FilesIn(string folder, HashSet<string> known)
    {
        folder = Directory.ResolveLinkTarget(folder, returnFinalTarget: true)?.FullName ?? folder;
        if (!known.Add(folder)) return [];
        var readable = new EnumerationOptions { IgnoreInaccessible = true };
        return
        [
            .. Directory.EnumerateFiles(folder, "*", readable),
            .. Directory.EnumerateDirectories(folder, "*", readable).SelectMany(inner => FilesIn(inner, known)),
        ];
    }

    public bool Knows(Rune letter) => letters.TryGetNominalGlyph(letter.Value, out _);

    /// <summary>Null if it is damaged.</summary>
    public SKTypeface? Open() => SKTypeface.FromFile(path);
}
