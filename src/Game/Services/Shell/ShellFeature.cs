/*
 * Runs the tidying of the content cache as a start step that tolerates failure, and offers the
 * address of the store page as a service.
 */
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Core.Application;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Services.Shell;

/// <summary>What surrounds the game: the cache of its content, and its page in a store.</summary>
sealed class ShellFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        var cache = new AddressableCacheInitializer(new LocalContentCache(game.Options.Folders), game.Options.Settings);
        game.StartService("AddressableCache", cache.InitializeAsync);
        game.Service(new AppStoreUrlProvider());
    }
}

sealed class AppStoreUrlProvider : GameService, IAppStoreUrlProvider
{
    public string StoreUrl { get; private set; } = "";

    /// <summary>
    /// Looked up once, when the service is initialized, so a later change of language leaves
    /// StoreUrl as it was.
    /// </summary>
    protected override void Initialize() => StoreUrl = Get<ILocalizationService>().Url("store.url");
}
