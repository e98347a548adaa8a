/*
 * Registers the settings services and the ways into the settings dialogs: the gear button in the
 * HUD, the "community" quest guidance and a list of named scenes. The services come first; what
 * follows are mostly factories, so a button or dialog is built when its lambda runs, not while the
 * feature is being added.
 */
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Profile.Feedback;
using Kestrel.Tidewood.Game.Profile.Settings.Graphics;
using Kestrel.Tidewood.Game.Profile.Voucher;
using Kestrel.Tidewood.Game.Quests;
using Kestrel.Tidewood.Game.Services.Support.Ui;
using Kestrel.Tidewood.Game.Ui.Hud;

namespace Kestrel.Tidewood.Game.Profile.Settings;

sealed class SettingsFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        // The inner call registers GameSettingsService and hands the instance on to the
        // constructor of AudioSettingsService, so the nesting fixes their order.
        game.Service(new AudioSettingsService(game.Service(new GameSettingsService())));
        game.Service(new GraphicsSettingsService());
        game.Service(new WindowSettingsService());

        var views = game.Get<IUiStackingService>();
        game.Hud(HudPlace.TopRight, 50, () => new Button
        {
            Icon = "gear", Width = 66, Height = 66, Padding = new(6, 3, 6, 9), AlignY = Align.Center,
            ActionAsync = () => views.AskAsync(new SettingsOverviewDialog { EntryPoint = "Hud" }),
            Components = [new SupportDeskUpdateAvailableBadge()],
        });
        game.QuestGuidance(new("community", _ =>
        {
            // Asking runs in the background and the answer is true at once, so the guidance
            // doesn't wait until the player closes the dialog.
            Guard.InBackground(() => views.AskAsync(new CommunityDialog()));
            return Task.FromResult(true);
        }));

        game.Scene("settings/overview", () => new SettingsOverviewDialog());
        game.Scene("settings/audio", () => new SettingsDialog());
        game.Scene("settings/graphics", () => new GraphicsSettingsDialog());
        game.Scene("settings/gameplay", () => new GamePlaySettingsDialog());
        game.Scene("settings/about", () => new AboutTheGameDialog());
        game.Scene("settings/community", () => new CommunityDialog());
        game.Scene("settings/restart", () => new RestartRequiredDialog());
        game.Scene("settings/feedback", () => new FeedbackDialog());
        game.Scene("settings/rating", () => new RateUsDialog());
        game.Scene("settings/voucher", () => new VoucherDialog());
        // Outside this scene the code comes from the server's answer, so here a sample has to be
        // set before the dialog opens.
        game.Scene("settings/voucher-confirmed", () => new VoucherCodeConfirmedDialog().SetVoucherCode("AHOY"));
    }
}
