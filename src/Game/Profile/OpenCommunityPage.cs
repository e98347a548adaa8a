using Kestrel.Tidewood.Game.Network.Environments;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Game.Ui.Buttons;

namespace Kestrel.Tidewood.Game.Profile;

/// <summary>Opens the player's own page in the community, if the world has one.</summary>
public sealed class OpenCommunityPage : OpenUrlButton
{
    protected override string? Address => AddressOf(
        Get<IServerEnvironmentService>().GetCurrentSelectedEnvironment().CommunityEndpoint,
        Get<IPlayerService>().PlayerCommunityPageId);

    internal static string? AddressOf(string endpoint, string pageId) =>
        endpoint == "" || pageId == "" ? null : $"{endpoint}?wid={Uri.EscapeDataString(pageId)}";
}
