/*
 * Builds the DesignData of one content folder and group. Load collects the files of each list,
 * gathers the names from all of them and reads the records after that, so a record can name
 * another whose file comes later. Mistakes go to the callback, and the design is returned even so.
 */
using Kestrel.Tidewood.Design.Island;

namespace Kestrel.Tidewood.Design.Content;

/// <summary>Reads all lists: first every name, then the records that use them.</summary>
sealed class ContentLoader(string folder, string group, Action<ContentProblem> report, ContentPlaces? places = null)
{
    readonly ContentFolder files = new(folder, group, report);

    public DesignData Load()
    {
        if (!Directory.Exists(folder))
            throw new DirectoryNotFoundException($"There is no content in {folder}.");
        var names = new ContentNames(report);
        var reader = new RecordReader(names, report, places);
        var lists = ContentList.All.Select(list => (List: list, Files: files.Of(list.Name)))
            .Where(list => list.Files.Count > 0).ToList();
        foreach (var (list, parts) in lists)
            foreach (var file in parts)
                names.Gather(list, file);

        // Initializers run in the order written, so the fingerprint stands last: each ReadSingle
        // first adds its files to the hash.
        var design = new DesignData
        {
            Constants = ReadSingle<Constants>(reader, "constants"),
            Start = ReadSingle<StartState>(reader, "start"),
            Archipelago = ReadSingle<ArchipelagoImmutableData>(reader, "archipelago"),
            Fingerprint = files.Fingerprint,
        };
        foreach (var (list, parts) in lists)
            list.Fill(design, parts.SelectMany(file => reader.ReadList(file, list.RecordType).Cast<object>()));
        return design;
    }

    /// <summary>
    /// The last file wins as a whole. What it leaves out gets the type's default, not the value of
    /// an earlier file.
    /// </summary>
    T ReadSingle<T>(RecordReader reader, string name) where T : class, new() =>
        files.Of(name).Select(file => reader.Read(file, typeof(T)) as T).LastOrDefault() ?? new();
}
