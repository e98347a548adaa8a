/*
 * Fetches the list of environments from the gateway and keeps the entry whose Id is "production".
 * UpdateEnvironmentsAsync must have succeeded once before CurrentEnvironment can be read, unless
 * the setter has filled it. When a later request fails, the last known entry stays in place, and
 * readers such as ServerGate go on with it.
 */
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Core;

namespace Kestrel.Tidewood.Game.Network;

public interface IServerEnvironmentService
{
    ServerEnvironmentData CurrentEnvironment { get; }

    /// <summary>Asks again where the servers are, and how they are.</summary>
    Task UpdateEnvironmentsAsync();
}

/// <summary>Where the servers of one world are, and whom they let in.</summary>
public sealed record ServerEnvironmentData
{
    public string Id { get; init; } = "";
    public string GameEndpoint { get; init; } = "";
    public string AuthenticationEndpoint { get; init; } = "";
    public string NotificationEndpoint { get; init; } = "";
    public string HighscoreEndpoint { get; init; } = "";
    public string CommunityEndpoint { get; init; } = "";
    public bool AndroidMaintenance { get; init; }
    public int AndroidMinVersion { get; init; }
}

sealed record ServerEnvironmentsWrapper(ServerEnvironmentData[] ServerEnvironments);

/// <summary>Knows one address, the gateway's, and learns all others there.</summary>
sealed class ServerEnvironmentService(Task<Uri> gateway) : GameService, IServerEnvironmentService
{
    const string Target = "production";

    ServerEnvironmentData? current;

    public ServerEnvironmentData CurrentEnvironment
    {
        get => current ?? throw new InvalidOperationException("Await UpdateEnvironmentsAsync first.");
        internal set => current = value;
    }

    public async Task UpdateEnvironmentsAsync()
    {
        try
        {
            // The path is relative, so a gateway ending in /a/ gives /a/public/environment/all,
            // while one ending in /a loses the a.
            current = await FindAsync(new(await Loop.Outside(gateway), "public/environment/all"));
        }
        catch (HttpRequestException cause) when (current is not null)
        {
            // The exception FindAsync throws for a missing entry lands here too. On the first call
            // there is nothing to fall back on, and the failure reaches the caller.
            Log.Warning<ServerEnvironmentService>($"The servers are taken to be where they were: {cause.Message}");
        }
    }

    async Task<ServerEnvironmentData> FindAsync(Uri list) =>
        (await Get<RestClient>().GetAsync<ServerEnvironmentsWrapper>(list.AbsoluteUri))
        .ServerEnvironments.FirstOrDefault(environment => environment.Id == Target)
        ?? throw new HttpRequestException($"{list} knows no server for players");
}
