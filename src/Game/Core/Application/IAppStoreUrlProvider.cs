namespace Kestrel.Tidewood.Game.Core.Application;

public interface IAppStoreUrlProvider
{
    /// <summary>The game's page in its store, in the language of the start. Empty if it has none.</summary>
    string StoreUrl { get; }
}
