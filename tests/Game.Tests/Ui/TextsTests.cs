/*
 * Checks the text files against each other, against the game's code and against the design data.
 * Load reads one language; the code's side comes from Literals, which pulls the string literals
 * out of the compiled assembly, and TextKey, which keeps those shaped like a key. The tests hand
 * the offending keys to None, which fails with all of them in its message.
 */
using System.Reflection.Metadata;
using System.Reflection.Metadata.Ecma335;
using System.Reflection.PortableExecutable;
using System.Text.RegularExpressions;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Content;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Start;

namespace Kestrel.Tidewood.Game.Tests.Ui;

public sealed partial class TextsTests
{
    static readonly IReadOnlyDictionary<string, string> English = Load("en");

    [Theory]
    [InlineData("de")]
    public void Every_language_says_all_that_English_says(string language)
    {
        var texts = Load(language);
        None("not translated", English.Keys.Except(texts.Keys));
        None("not in English", texts.Keys.Except(English.Keys));
        None("something else is put in",
            texts.Keys.Where(key => !Insertions(texts[key]).SetEquals(Insertions(English[key]))));
    }

    /// <summary>"trouble.lost" also names "trouble.lost.text", and "unlock." all that begins with it.</summary>
    [Fact]
    public void Every_text_that_the_code_names_exists_and_no_other()
    {
        string[] named = [.. Literals(typeof(TidewoodGame)).Where(literal => TextKey().IsMatch(literal))];
        // A literal that merely looks like a key counts too: "table.bin" in the game's code would
        // be reported as missing unless a text matches it.
        None("missing", named.Where(key => !English.Keys.Any(text => Covers(key, text))));

        // Those of the design data are checked with it.
        var lists = typeof(DesignData).GetProperties().Select(list => list.Name)
            .ToHashSet(StringComparer.OrdinalIgnoreCase);
        // Leaves out texts whose first part is the name of a DesignData property in any letter
        // case, so "recipes.bread" is skipped because of Recipes.
        var own = English.Keys.Where(text => !lists.Contains(text.Split('.')[0]));
        None("never shown", own.Where(text => !named.Any(key => Covers(key, text))));
    }

    [Fact]
    public void Each_building_with_recipes_says_what_the_players_start_there()
    {
        var design = TestIsland.Design;
        None("missing", design.Recipes.Where(recipe => !recipe.HasConstantProduction)
            .Select(recipe => $"start.{design.BuildingGroups[recipe.BuildingGroupId].Name}").Distinct()
            .Where(key => !English.ContainsKey(key)));
    }

    static void None(string what, IEnumerable<string> keys)
    {
        var all = string.Join(", ", keys);
        Assert.True(all == "", $"{what}: {all}");
    }

    /// <summary>
    /// The added dot makes a key match whole parts only: "trouble.lost" does not cover
    /// "trouble.lostItem".
    /// </summary>
    static bool Covers(string key, string text) =>
        text == key || text.StartsWith(key.EndsWith('.') ? key : key + '.', StringComparison.Ordinal);

    static IReadOnlyDictionary<string, string> Load(string language) =>
        ContentTexts.Load(Path.Combine(AppContext.BaseDirectory, "content"), language);

    /// <summary>
    /// A set, so a translation may reorder or repeat its insertions, but not drop or add one.
    /// </summary>
    static HashSet<string> Insertions(string text) => [.. Insertion().Matches(text).Select(match => match.Value)];

    /// <summary>All strings in the code of the type's assembly.</summary>
    static IEnumerable<string> Literals(Type type)
    {
        using var file = new PEReader(File.OpenRead(type.Assembly.Location));
        var metadata = file.GetMetadataReader();
        // Starts at 1 because offset 0 of the user string heap is the empty entry. The file stays
        // open until the caller has finished enumerating.
        for (var at = MetadataTokens.UserStringHandle(1); !at.IsNil; at = metadata.GetNextHandle(at))
            yield return metadata.GetUserString(at);
    }

    /// <summary>
    /// Needs at least one dot and allows one at the end, so the literal piece "start." of an
    /// interpolated string passes as a key.
    /// </summary>
    [GeneratedRegex(@"^[a-z][a-zA-Z]*\.([a-z][a-zA-Z]*\.)*([a-z][a-zA-Z]*)?$")]
    private static partial Regex TextKey();

    [GeneratedRegex(@"\{\w+\}|<icon=[\w-]+>")]
    private static partial Regex Insertion();
}
