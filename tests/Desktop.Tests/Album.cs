namespace Kestrel.Tidewood.Desktop.Tests;

/// <summary>Pictures for people to look at, below <c>artifacts</c>. A new album replaces the last one.</summary>
sealed class Album
{
    readonly string folder;
    int pictures;

    public Album(string name)
    {
        folder = Path.Combine(Checkout, "artifacts", name);
        Directory.CreateDirectory(folder);
        foreach (var old in Directory.GetFiles(folder, "*.png")) File.Delete(old);
    }

    /// <summary>The root folder of the source.</summary>
    public static string Checkout
    {
        get
        {
            var root = AppContext.BaseDirectory;
            while (!File.Exists(Path.Combine(root, "Tidewood.slnx"))) root = Path.GetDirectoryName(root)!;
            return root;
        }
    }

    /// <summary>The file for the next picture.</summary>
    public string Next(string title) => Path.Combine(folder, $"{++pictures:00} {title}.png");
}
