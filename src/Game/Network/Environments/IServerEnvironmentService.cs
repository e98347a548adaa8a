using System.Diagnostics.CodeAnalysis;
using System.Net.Security;
using System.Security.Cryptography.X509Certificates;
using Kestrel.Tidewood.Engine.Conditions;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Network.Environments;

/// <summary>The environments that the gateway lists, and the one that this game plays in.</summary>
public interface IServerEnvironmentService
{
    /// <summary>This version is under review, and was redirected to the environment for that.</summary>
    bool IsApprovalEnvironment { get; }

    /// <summary>Who the player plays with. It is the one that was chosen, not one that a server has named.</summary>
    ServerAddress Server { get; }

    /// <summary>Replaces the gateway's address by what has been found out about the server there.</summary>
    void Identify(ServerAddress server);

    /// <summary>The one address that the game is given. It ends with a slash.</summary>
    Uri Gateway { get; }

    string GatewayEndpointAllEnvironmentsUrl { get; }

    string BlogVersionCheckUrl { get; }

    void SetAvailableEnvironments(IReadOnlyList<ServerEnvironmentData> environments);

    /// <summary>Replaces the list with the built-in environments.</summary>
    void SetEnvironmentsToDefault();

    /// <summary>One of those that the gateway lists, or a built-in one.</summary>
    void SetCurrentSelectedEnvironment(string id, bool isApprovalEnvironment);

    /// <summary>Plays on another server than that of the gateway, which has a list of its own.</summary>
    void ChooseServer(ServerAddress server);

    /// <summary>The built-in ones while the list is empty.</summary>
    IReadOnlyList<ServerEnvironmentData> GetAllServerEnvironments();

    /// <summary>False unless the selected environment is listed.</summary>
    bool TryGetCurrentSelectedEnvironment([NotNullWhen(true)] out ServerEnvironmentData? environment);

    ServerEnvironmentData GetCurrentSelectedEnvironment();

    /// <summary>Where this version of the game plays when it asks for <paramref name="id"/>.</summary>
    ServerEnvironmentData GetTargetEnvironment(string id, out bool isRedirectedToApproval);

    ServerEnvironmentStatusInfo GetPlatformDependentServerStatusInfo(ServerEnvironmentData environment);

    /// <summary>Whether the certificate is the one that the server at this address must show.</summary>
    bool Accepts(Uri address, X509Certificate? certificate, SslPolicyErrors errors);
}

public sealed class IsApprovalEnvironmentCondition(
    IServerEnvironmentService environments, bool shouldNotBeApprovalEnvironment = false) : AScriptableCondition
{
    public override bool IsConditionTrue() => environments.IsApprovalEnvironment != shouldNotBeApprovalEnvironment;
}
