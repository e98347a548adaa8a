using Kestrel.Tidewood.Design.Content.Checks;

namespace Kestrel.Tidewood.Design.Content;

/// <summary>The names of all icons and 3D models.</summary>
public sealed record ContentArt(IReadOnlySet<string> Icons, IReadOnlySet<string> Models);

/// <summary>Looks at the loaded design and reports what is wrong with it.</summary>
public delegate void ContentRule(DesignData design, ContentReport report);

/// <summary>Finds everything in the content folder that an author must put right.</summary>
public static class ContentCheck
{
    static readonly ContentRule[] Checks =
    [
        NumberCheck.Run,
        TextCheck.Run,
        ReferenceCheck.Run,
        PictureCheck.Run,
        LevelCheck.Run,
        GroundCheck.Run,
        StorageCheck.Run,
        SpawnZoneCheck.Run,
        EventCheck.Run,
        OfferCheck.Run,
        TournamentCheck.Run,
        SeasonCheck.Run,
        FishingCheck.Run,
        ConversationCheck.Run,
        NpcCheck.Run,
        CostCheck.Run,
        ReachCheck.Run,
        QuestCheck.Run,
    ];

    /// <param name="folder">The content folder.</param>
    /// <param name="art">The pictures that records may name; null = don't look.</param>
    /// <param name="more">What single features need of the content.</param>
    public static IReadOnlyList<ContentProblem> Run(
        string folder, ContentArt? art = null, params IReadOnlyList<ContentRule> more)
    {
        var groups = Path.Combine(folder, "groups");
        var names = Directory.Exists(groups) ? Directory.GetDirectories(groups).Select(Path.GetFileName) : [];
        return [.. names.Prepend(DesignData.DefaultGroup)
            .SelectMany(group => Check(folder, group!, art, [.. Checks, .. more])).Distinct()
            .OrderBy(problem => problem.File, StringComparer.Ordinal).ThenBy(problem => problem.Line)];
    }

    static IReadOnlyList<ContentProblem> Check(string folder, string group, ContentArt? art, ContentRule[] checks)
    {
        var report = new ContentReport(folder, art);
        var design = new ContentLoader(folder, group, report.Add, report.Places).Load();

        // A wrong name leaves a gap behind, over which every other check would stumble.
        if (report.Problems.Count == 0)
            foreach (var check in checks)
                check(design, report);
        return report.Problems;
    }
}
