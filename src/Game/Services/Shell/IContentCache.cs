using Kestrel.Tidewood.Engine.Platform;

namespace Kestrel.Tidewood.Game.Services.Shell;

/// <summary>Content that was downloaded: its catalogs, and the bundles that they name.</summary>
interface IContentCache
{
    /// <summary>Null if the game has no folder.</summary>
    string? CatalogFolder { get; }

    /// <summary>False if it can't be done now, such as while bundles are in use.</summary>
    bool ClearBundles();

    Task<IReadOnlyList<string>> CheckForCatalogUpdatesAsync();

    Task UpdateCatalogsAsync(IReadOnlyList<string> catalogs, bool cleansUnusedBundles);
}

/// <summary>All content comes with the game, so there is a cache folder to look after, but never an update.</summary>
sealed class LocalContentCache(Folders? folders) : IContentCache
{
    public LayerFault Fault { get; set; }

    public string? CatalogFolder => Folder("catalogs");

    public bool ClearBundles()
    {
        try
        {
            if (Fault != LayerFault.None) return false;
            if (Folder("bundles") is { } bundles && Directory.Exists(bundles))
                Directory.Delete(bundles, recursive: true);
            return true;
        }
        catch (Exception refused) when (refused is IOException or UnauthorizedAccessException)
        {
            return false;
        }
    }

    public Task<IReadOnlyList<string>> CheckForCatalogUpdatesAsync() =>
        Fault.AnswerAsync<IReadOnlyList<string>>([], []);

    public Task UpdateCatalogsAsync(IReadOnlyList<string> catalogs, bool cleansUnusedBundles) => Task.CompletedTask;

    string? Folder(string name) => folders is null ? null : Path.Combine(folders.Cache, name);
}
