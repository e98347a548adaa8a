using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Game.Core;

namespace Kestrel.Tidewood.Game.Services.Shell;

/// <summary>Tidies the cache of downloaded content at each start.</summary>
/// <param name="requiredCacheId">Raising it in a new version clears the bundles once on every machine.</param>
sealed class AddressableCacheInitializer(IContentCache cache, ISaveService saved, int requiredCacheId = 1)
{
    public async Task InitializeAsync()
    {
        Guard.Run(DeleteCachedCatalogs);
        ClearBundleCacheIfNeeded();
        try
        {
            if (await cache.CheckForCatalogUpdatesAsync() is [_, ..] catalogs)
                await cache.UpdateCatalogsAsync(catalogs, cleansUnusedBundles: true);
        }
        catch (Exception exception) when (exception is not OperationCanceledException)
        {
            // The shipped catalog is good enough to play with.
            Log.Debug<AddressableCacheInitializer>($"The catalogs stay as they are: {exception.Message}");
        }
    }

    void DeleteCachedCatalogs()
    {
        if (!Directory.Exists(cache.CatalogFolder)) return;
        foreach (var file in Directory.GetFiles(cache.CatalogFolder, "catalog_*")) File.Delete(file);
    }

    void ClearBundleCacheIfNeeded()
    {
        if (saved.Get(SaveKeys.LastClearedCacheIdKey) >= requiredCacheId || !cache.ClearBundles()) return;
        saved.Set(SaveKeys.LastClearedCacheIdKey, requiredCacheId);
        saved.Save();
    }
}
