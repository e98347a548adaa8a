using Kestrel.Tidewood.Game.Network.Environments;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Game.Ui.Buttons;

namespace Kestrel.Tidewood.Game.Profile;

/// <summary>Opens the player's own page in the community, if the world has one.</summary>
public sealed class OpenCommunityPage : OpenUrlButton
{
    protected override string? Address
    {
        get
        {
            var endpoint = Get<IServerEnvironmentService>().GetCurrentSelectedEnvironment().CommunityEndpoint;
            var pageId = Get<IPlayerService>().PlayerCommunityPageId;
            return endpoint == "" || pageId == "" ? null : $"{endpoint}?wid={Uri.EscapeDataString(pageId)}";
        }
    }
}
