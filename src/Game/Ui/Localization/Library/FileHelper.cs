using System.Text;

namespace Kestrel.Tidewood.Game.Ui.Localization.Library;

/// <summary>Writes text tables to files, and creates their folder if need be.</summary>
public static class FileHelper
{
    /// <summary>As UTF-8 without a byte-order mark.</summary>
    public static void SaveFile(string path, string fileName, string text) =>
        SaveFile(path, fileName, Encoding.UTF8.GetBytes(text));

    /// <exception cref="ArgumentException">The name would lead out of the folder.</exception>
    public static void SaveFile(string path, string fileName, byte[] bytes)
    {
        if (fileName.AsSpan().ContainsAny('/', '\\') || Path.IsPathRooted(fileName))
            throw new ArgumentException($"\"{fileName}\" is more than the name of a file.", nameof(fileName));
        if (path != "") Directory.CreateDirectory(path);
        File.WriteAllBytes(Path.Combine(path, fileName), bytes);
    }
}
