using System.Text.RegularExpressions;

namespace Kestrel.Tidewood.Server.Tests;

/// <summary>Disk lies under Core, Core under everything else. Features and the network never see each other.</summary>
public class DependencyTests
{
    [Fact]
    public void Folders_only_use_folders_below_them() =>
        Assert.DoesNotContain(Uses(), use => !MayUse(use.Folder, use.Used));

    /// <summary>To go against the direction, report a fact or declare an interface for Features.Get.</summary>
    [Fact]
    public void No_folders_use_each_other_in_a_circle()
    {
        var uses = Uses();
        // A use of a folder that uses nothing is in no circle, nor is one by a folder that nothing uses.
        while (uses.RemoveAll(IsAtAnEnd(uses.ToList())) > 0) { }

        Assert.Empty(uses);

        static Predicate<Use> IsAtAnEnd(List<Use> all) => use =>
            !all.Exists(next => next.Folder == use.Used) || !all.Exists(before => before.Used == use.Folder);
    }

    static List<Use> Uses()
    {
        var folders = new DirectoryInfo(Path.Combine(Sources.Root, "src", "Server")).GetDirectories()
            .Where(folder => folder.Name is not ("bin" or "obj")).ToList();
        var names = string.Join('|', folders.Select(folder => folder.Name));
        // In a using directive, in a namespace, or as the start of a qualified name.
        var mention = new Regex($@"(?<=\bServer\.)({names})\b|(?<![\w.])({names})(?=\.[A-Z])");

        return
        [
            .. from folder in folders
            from file in folder.GetFiles("*.cs", SearchOption.AllDirectories)
            from used in mention.Matches(File.ReadAllText(file.FullName)).Select(match => match.Value).Distinct()
            where used != folder.Name
            select new Use(folder.Name, file.Name, used),
        ];
    }

    static bool MayUse(string folder, string used) => folder switch
    {
        "Disk" => false,
        "Core" => used is "Disk",
        "Network" => used is "Core" or "Disk",
        _ => used is not "Network",
    };

    sealed record Use(string Folder, string File, string Used);
}
