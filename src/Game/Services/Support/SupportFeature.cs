/*
 * Builds the support desk first, since the desk service takes it as its backend, then starts that
 * service under the name SupportDesk.
 */
using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Services.Support.Ui;

namespace Kestrel.Tidewood.Game.Services.Support;

sealed class SupportFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        var device = game.Options.Device;
        var desk = game.Service(new LocalSupportDesk(game.Get<IUiStackingService>(), CreateDialog));
        var support = game.Service(new SupportDeskService(desk, [new(PlatformUtils.GetCurrentPlatform())], device));
        game.StartService("SupportDesk", support.InitializeSupportDeskSdk);
        game.Scene("support", CreateDialog);

        // The desk and the "support" scene share this factory; each call builds a fresh dialog.
        SupportDialog CreateDialog() => new(device.Version);
    }
}
