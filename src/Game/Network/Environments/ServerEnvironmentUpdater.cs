using System.Text.Json;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Core;

namespace Kestrel.Tidewood.Game.Network.Environments;

/// <summary>Downloads the list of environments from the gateway.</summary>
sealed class ServerEnvironmentUpdater : GameService
{
    IServerEnvironmentService Environments => Get<IServerEnvironmentService>();

    /// <summary>Once, at start-up. It never fails: without a gateway the built-in environments serve.</summary>
    public async Task SelectEnvironmentAsync()
    {
        await UpdateEnvironmentsAsync(setDefaultsOnFailure: true);
        var target = Environments.GetTargetEnvironment(ServerEnvironmentService.Production, out var isRedirected);
        Environments.SetCurrentSelectedEnvironment(target.Id, isRedirected);
    }

    /// <param name="setDefaultsOnFailure">Otherwise a failure keeps the last list.</param>
    public async Task UpdateEnvironmentsAsync(bool setDefaultsOnFailure = false)
    {
        var answer = await Get<RestClient>().GetAsync(Environments.GatewayEndpointAllEnvironmentsUrl);
        if (Loop.IsQuitting) return;
        try
        {
            if (answer.IsSuccess)
            {
                var list = answer.Read<ServerEnvironmentsWrapper>() ?? throw new JsonException("The answer is empty.");
                Environments.SetAvailableEnvironments(list.ServerEnvironments ?? []);
                return;
            }
            Log.Warning<ServerEnvironmentUpdater>($"Error during server environment web request: {answer}");
        }
        catch (JsonException exception)
        {
            var consequence = setDefaultsOnFailure ? "Setting server environment variables to default. \n " : "";
            Log.Error<ServerEnvironmentUpdater>($"{consequence}{exception}");
        }
        if (setDefaultsOnFailure) Environments.SetEnvironmentsToDefault();
    }
}
