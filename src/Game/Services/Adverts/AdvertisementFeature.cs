/*
 * Adds rewarded videos to the game: registers and starts a back-end, supplies the advertising id
 * for the login, checks the placements in the content and offers scenes that show the dialogs and
 * buttons. ChooseBackEnd looks at the plugin options first and at the constructor's choice second.
 * The rest of the game deals with the registered service and need not know which back-end was
 * taken.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Content;
using Kestrel.Tidewood.Design.Services;
using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Services.Adverts.Networks;
using Kestrel.Tidewood.Game.Services.Adverts.Ui;
using Kestrel.Tidewood.Game.Services.Consent;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Services.Adverts;

/// <summary>
/// EngineEditor is reached through the default arm in ChooseBackEnd, so a value added here gets the
/// editor's service until it has an arm of its own.
/// </summary>
enum AdvertisementBackEnd { Mediation, DirectVideo, EngineEditor }

/// <summary>Rewarded videos.</summary>
/// <param name="primary">Who is asked for a video first.</param>
sealed class AdvertisementFeature(AdvertisementBackEnd primary = AdvertisementBackEnd.Mediation) : IFeature
{
    public void AddTo(GameSetup game)
    {
        var adverts = game.Service(ChooseBackEnd(game));
        game.StartService("Advertisement", adverts.Initialize);
        var identifier = game.Service(new LocalAdvertisingIdClient());
        // Consent is asked when the login is filled in, not at setup, so a later choice by the
        // player counts. Without it the id goes out empty.
        game.AddToLogin(login => login.AdvertisingId =
            game.Stage.Tools.IsAllowed(ConsentCategory.AdNetwork) ? identifier.GetAdvertisementId() : "");
        game.ContentCheck(CheckPlacements);
        game.Scene("adverts/countdown", () => new InGameAdvertisementDialog());
        game.Scene("adverts/give-up", InGameAdvertisementDialog.CreateCancelConfirmation);
        game.Scene("adverts/buttons", () => Buttons(game));
    }

    AAdvertisementService ChooseBackEnd(GameSetup game)
    {
        var (stage, plugins) = (game.Stage, game.Options.Plugins);
        // When adverts are switched off there is still a service, so starting it and asking it for
        // videos need no special case.
        if (!plugins.ShouldAdvertisementServiceInitialize) return new EmptyAdvertisementService(stage);

        // Null when switched off, in which case a request that finds no video simply ends without
        // a reward.
        var fallback = plugins.ShouldFallbackAdvertisementServiceInitialize
            ? new InGameAdvertisementService(stage)
            : null;
        var views = game.Get<IUiStackingService>();
        // Only the chosen arm is evaluated, so the local mediation or video network is registered
        // just for the back-end that uses it.
        return primary switch
        {
            AdvertisementBackEnd.Mediation => new MediationAdvertisementService(
                stage, game.Service(new LocalAdMediation(views, game.Options.Device.CountryCode)),
                [new(PlatformUtils.GetCurrentPlatform(), "Rewarded")], fallback),
            AdvertisementBackEnd.DirectVideo => new DirectVideoAdvertisementService(
                stage, game.Service(new LocalDirectVideoNetwork(views)), appId: "local", fallback),
            _ => new EngineEditorAdvertisementService(stage, fallback),
        };
    }

    static void CheckPlacements(DesignData design, ContentReport report)
    {
        // Goes through all placements and adds to a report, so that one run can name several empty
        // ones.
        foreach (var placement in design.AdvertisementPlacements)
            report.If(placement.PlacementId == "", placement, nameof(placement.Name),
                "Ad Placement is Empty. Please check the asset");
    }

    static UiNode Buttons(GameSetup game)
    {
        var placement = AdvertisementPlacement.GuildProject;
        var limited = new VideoAdvertisementButton(placement);
        // Disabled by hand, so that the scene shows the limit text without a limit having been
        // reached.
        limited.EnableDisabledButton(
            LocalizerParams.CreateText("adverts.limitReached", LocalizerParams.CreateDurationFixed(5400)),
            forceDisable: true);
        return new Row
        {
            Spacing = 30, Gather = Align.Center,
            Children =
            [
                new Column { Spacing = 21, Children = [new VideoAdvertisementButton(placement), limited] },
                Requirement(has: 12, isWatched: false),
                Requirement(has: 17, isWatched: true),
                Requirement(has: 40, isWatched: false),
            ],
        };

        // The need is fixed at 40 wheat and a video is worth 5. The calls above show 28 missing
        // before a video, 23 missing after one (12 + 5 = 17), and a need that is met without any.
        UiNode Requirement(long has, bool isWatched)
        {
            var display = new VideoRewardedItemRequirementsDisplay(placement);
            var wheat = game.Get<IBalancingDataService>().Current.Resources["wheat"].Item;
            display.Setup(new(wheat, 40), has, advertisementReward: 5, isWatched);
            return display;
        }
    }
}
