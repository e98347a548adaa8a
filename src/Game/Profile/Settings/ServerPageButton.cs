using Kestrel.Tidewood.Game.Network.Environments;
using Kestrel.Tidewood.Game.Ui.Buttons;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Profile.Settings;

/// <summary>Opens a page whose address stands in the texts. A bare path means a page of the game's server.</summary>
sealed class ServerPageButton(string urlKey) : OpenUrlButton
{
    protected override bool MayOpenOwnServer => true;

    protected override string Address =>
        new Uri(Get<IServerEnvironmentService>().Gateway, Get<ILocalizationService>().Url(urlKey)).AbsoluteUri;
}
