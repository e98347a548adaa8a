/*
 * Reads the sources of the game and fails with a list of what breaks the order of its folders.
 * Comments and texts are cut from each file, then its usings of other folders are judged. A using
 * of a higher folder is a breach in itself, and one of a lower folder in Bottom is free. Between
 * features, only naming a type for which IsInside holds is a breach. The types come from the built
 * assembly, so sources and build must match.
 */
using System.Runtime.CompilerServices;
using System.Text.RegularExpressions;
using Kestrel.Tidewood.Game.Core;

namespace Kestrel.Tidewood.Game.Tests;

/// <summary>The folders of the game depend on each other in one direction only.</summary>
public sealed partial class DoorsTests
{
    const string Game = "Kestrel.Tidewood.Game.", Top = "Start";

    /// <summary>From the lowest up. All other folders are features, and stand side by side above these.</summary>
    static readonly string[] Bottom = ["Core", "Ui", "Network"];

    [Fact]
    public void The_bottom_names_no_feature_and_features_use_only_each_others_public_side()
    {
        var types = typeof(GameSetup).Assembly.GetTypes()
            .Where(type => !type.IsNested).ToLookup(type => type.Namespace);
        var breaches =
            from file in Directory.GetFiles(Source(), "*.cs", SearchOption.AllDirectories)
            let path = Path.GetRelativePath(Source(), file)
            let folder = path.Split('/')[0]
            where folder is not (Top or "Features.cs" or "obj" or "bin")
            let code = CommentOrText().Replace(File.ReadAllText(file), "")
            let words = Word().Matches(code).Select(word => word.Value).ToHashSet()
            from space in GameUsing().Matches(code).Select(match => match.Groups[1].Value)
            let other = space.Split('.')[0]
            where other != folder
            from breach in IsAbove(other, folder) ? [space]
                : Bottom.Contains(other) ? []
                : types[Game + space].Where(IsInside).Select(type => type.Name.Split('`')[0]).Where(words.Contains)
            select $"{path} must not use {breach}";

        Assert.True(!breaches.Any(), string.Join('\n', breaches));
    }

    static bool IsAbove(string folder, string other) => Floor(folder) > Floor(other);

    /// <summary>
    /// Core is 0, Ui 1, Network 2, a feature 3 and Start 4. Features share a floor and IsAbove is
    /// strict, so none stands above another.
    /// </summary>
    static int Floor(string folder) =>
        Bottom.Contains(folder) ? Array.IndexOf(Bottom, folder) : Bottom.Length + (folder == Top ? 1 : 0);

    /// <summary>
    /// A class derived from GameService counts as inside even if it is public.
    /// </summary>
    static bool IsInside(Type type) => !type.IsPublic || type.IsSubclassOf(typeof(GameService));

    static string Source([CallerFilePath] string here = "") =>
        Path.GetFullPath("../../src/Game", Path.GetDirectoryName(here)!);

    /// <summary>
    /// Texts are matched as a whole, so a // between quotes isn't taken for the start of a comment.
    /// </summary>
    [GeneratedRegex(@"//.*|""(?:[^""\\\n]|\\.)*""")]
    private static partial Regex CommentOrText();

    /// <summary>Not after a dot: that is a member, whatever it is called.</summary>
    [GeneratedRegex(@"(?<![.\w])\w+")]
    private static partial Regex Word();

    [GeneratedRegex(@"^using Kestrel\.Tidewood\.Game\.([\w.]+);", RegexOptions.Multiline)]
    private static partial Regex GameUsing();
}
