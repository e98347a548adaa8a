/*
 * Offers a button to the community page if the server environment and the player's page id yield
 * an address, and otherwise drops out of the layout. The check runs each time the node is enabled,
 * so a change in between shows only at the next enabling.
 */
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Game.Network.Environments;
using Kestrel.Tidewood.Game.Profile;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Shop.Ui;

/// <summary>A button to the community's own shop. In a world without a community it leaves no gap.</summary>
public sealed class SaveMoreButtonHandler : UiNode
{
    OpenCommunityPage? button;

    bool IsCommunityAvailable => OpenCommunityPage.AddressOf(
        Get<IServerEnvironmentService>().GetCurrentSelectedEnvironment().CommunityEndpoint,
        Get<IPlayerService>().PlayerCommunityPageId) is not null;

    protected override void OnEnabled()
    {
        IgnoresLayout = !IsCommunityAvailable;
        if (!IgnoresLayout)
            button ??= Add(new OpenCommunityPage { Icon = "globe", Label = new Localizer("shop.saveMore") });
        // Hides a button from an earlier enabling if the address is gone, and does nothing if none
        // was ever made.
        button?.Active = !IgnoresLayout;
    }
}
