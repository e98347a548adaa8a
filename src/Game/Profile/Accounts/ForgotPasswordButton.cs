/*
 * Builds the address of the password page from the authentication endpoint of the selected
 * environment, the code of the loaded language and the tracking instance id, each read anew
 * whenever Address is asked for.
 */
using Kestrel.Tidewood.Game.Network.Environments;
using Kestrel.Tidewood.Game.Services.Tracking;
using Kestrel.Tidewood.Game.Ui.Buttons;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Profile.Accounts;

/// <summary>Opens the account server's page about lost passwords.</summary>
sealed class ForgotPasswordButton : OpenUrlButton
{
    protected override bool MayOpenOwnServer => true;

    protected override string Address =>
        $"{Get<IServerEnvironmentService>().GetCurrentSelectedEnvironment().AuthenticationEndpoint}/web/"
        + $"{Get<ILocalizationService>().LanguageCodeFromLoadedLanguage}/rp/index.html"
        + $"?i={Get<IWexoTrackingService>().InstanceId}";
}
