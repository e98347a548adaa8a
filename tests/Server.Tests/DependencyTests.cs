using System.Text.RegularExpressions;

namespace Kestrel.Tidewood.Server.Tests;

/// <summary>Disk lies under Core, Core under everything else. Features and the network never see each other.</summary>
public class DependencyTests
{
    [Fact]
    public void Folders_only_use_folders_below_them()
    {
        var folders = new DirectoryInfo(Path.Combine(Sources.Root, "src", "Server")).GetDirectories()
            .Where(folder => folder.Name is not ("bin" or "obj")).ToList();
        var names = string.Join('|', folders.Select(folder => folder.Name));
        // In a using directive, in a namespace, or as the start of a qualified name.
        var mention = new Regex($@"(?<=\bServer\.)({names})\b|(?<![\w.])({names})(?=\.[A-Z])");

        Assert.Empty(
            from folder in folders
            from file in folder.GetFiles("*.cs", SearchOption.AllDirectories)
            from used in mention.Matches(File.ReadAllText(file.FullName)).Select(match => match.Value).Distinct()
            where used != folder.Name && !MayUse(folder.Name, used)
            select $"{folder.Name}/{file.Name} uses {used}");
    }

    static bool MayUse(string folder, string used) => folder switch
    {
        "Disk" => false,
        "Core" => used is "Disk",
        "Network" => used is "Core" or "Disk",
        _ => used is not "Network",
    };
}
