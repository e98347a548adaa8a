using System.Text.Json;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Core;

namespace Kestrel.Tidewood.Game.Network.Environments;

/// <summary>The content that the game loads, and its version.</summary>
public interface IContentCatalogs
{
    /// <summary>The application's version while it is empty.</summary>
    string AssetVersion { get; set; }

    /// <summary>Fetches the catalogs that differ in the current <see cref="AssetVersion"/>.</summary>
    Task UpdateCatalogsAsync();
}

/// <summary>All content comes with the game, so there is never a catalog to fetch.</summary>
sealed class ShippedContentCatalogs(Version application) : IContentCatalogs
{
    public string AssetVersion { get => field == "" ? $"{application}" : field; set; } = "";

    public Task UpdateCatalogsAsync()
    {
        Log.Debug<ShippedContentCatalogs>($"Asset version {AssetVersion} is wanted; that of {application} is used.");
        return Task.CompletedTask;
    }
}

/// <summary>Asks the gateway which content belongs to this version of the game. It never fails the start.</summary>
sealed class AssetVersionInitializer(Version application) : GameService
{
    public async Task InitializeAsync()
    {
        var catalogs = Get<IContentCatalogs>();
        var previous = catalogs.AssetVersion;
        catalogs.AssetVersion = await GetGatewayAssetVersionAsync() ?? $"{application}";
        if (catalogs.AssetVersion == previous) return;
        try
        {
            await catalogs.UpdateCatalogsAsync();
        }
        catch (Exception exception) when (exception is not OperationCanceledException)
        {
            Log.Exception<AssetVersionInitializer>(exception);
        }
    }

    async Task<string?> GetGatewayAssetVersionAsync()
    {
        var address = new Uri(Get<IServerEnvironmentService>().Gateway, $"public/clientVersion/{application}");
        var answer = await Get<RestClient>().GetAsync(address.AbsoluteUri);
        try
        {
            if (answer.Read<ClientVersionWrapper>()?.ClientVersion is { } version) return version.AssetVersion ?? "";
            var problem = answer.Text == ""
                ? $"DownloadHandlerText is null. WebRequest error: {answer.Error}"
                : $"Error Parsing Gateway Information: {answer.Text}";
            Log.Warning<AssetVersionInitializer>($"{problem}. Using Application.version: {application}");
        }
        catch (JsonException exception)
        {
            Log.Warning<AssetVersionInitializer>(
                $"Returning application version for the asset version. \n {exception}");
        }
        return null;
    }
}
