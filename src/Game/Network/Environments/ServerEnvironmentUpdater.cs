using System.Text.Json;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Network.Ui;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Network.Environments;

/// <summary>Downloads the list of environments from the gateway.</summary>
sealed class ServerEnvironmentUpdater : GameService
{
    IServerEnvironmentService Environments => Get<IServerEnvironmentService>();

    /// <summary>
    /// Once, at start-up. Whoever was given an address hears soon if nobody answers there. In the player's own world
    /// the built-in environments will do.
    /// </summary>
    public async Task SelectEnvironmentAsync()
    {
        for (var tries = 0; !await UpdateEnvironmentsAsync(setDefaultsOnFailure: true); tries++)
        {
            if (Environments.Server.IsOwn || Loop.IsQuitting) break;
            await Get<IUiStackingService>().AskAsync(
                NetworkErrorDialog.NobodyThere(Environments.Gateway, () => UpdateEnvironmentsAsync(), tries));
        }
        var target = Environments.GetTargetEnvironment(ServerEnvironmentService.Production, out var isRedirected);
        Environments.SetCurrentSelectedEnvironment(target.Id, isRedirected);
    }

    /// <returns>Whether the gateway is there, or another server in its place.</returns>
    /// <param name="setDefaultsOnFailure">Otherwise a failure keeps the last list.</param>
    public async Task<bool> UpdateEnvironmentsAsync(bool setDefaultsOnFailure = false)
    {
        var answer = await Get<RestClient>().GetAsync(Environments.GatewayEndpointAllEnvironmentsUrl);
        if (Loop.IsQuitting) return false;
        try
        {
            if (answer.IsSuccess)
            {
                var list = answer.Read<ServerEnvironmentsWrapper>() ?? throw new JsonException("The answer is empty.");
                var environments = list.ServerEnvironments ?? [];
                if (!environments.All(IsAtGateway))
                    throw new JsonException("The server names addresses that aren't its own.");
                Environments.SetAvailableEnvironments(environments);
                return true;
            }
            Log.Warning<ServerEnvironmentUpdater>($"Error during server environment web request: {answer}");
        }
        catch (JsonException exception)
        {
            var consequence = setDefaultsOnFailure ? "Setting server environment variables to default. \n " : "";
            Log.Error<ServerEnvironmentUpdater>($"{consequence}{exception}");
        }
        if (setDefaultsOnFailure) Environments.SetEnvironmentsToDefault();
        return answer.IsSuccess || answer.IsRefusedCertificate;
    }

    /// <summary>
    /// Otherwise a server could lead the game, with the player's tokens, anywhere in the player's network.
    /// </summary>
    bool IsAtGateway(ServerEnvironmentData? environment)
    {
        if (environment is null) return false;
        var gateway = new ServerAddress(Environments.Gateway);
        string[] endpoints =
        [
            environment.GameEndpoint, environment.AuthenticationEndpoint,
            environment.NotificationEndpoint, environment.HighscoreEndpoint,
        ];
        return endpoints.All(endpoint => endpoint == ""
            || Uri.TryCreate(endpoint, UriKind.Absolute, out var address) && gateway.Includes(address));
    }
}
