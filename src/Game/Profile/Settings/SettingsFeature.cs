using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Services.Support.Ui;
using Kestrel.Tidewood.Game.Ui.Buttons;
using Kestrel.Tidewood.Game.Ui.Hud;

namespace Kestrel.Tidewood.Game.Profile.Settings;

sealed class SettingsFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        game.Service(new SettingsService());
        game.Service<IGameSettingsService>(new GameSettingsService());
        game.Scene("settings", () => new SettingsDialog());
        game.Scene("links/community", () => new OpenCommunityPage { Icon = "globe" });
        game.Hud(HudPlace.TopRight, 50, () => new Button
        {
            Icon = "gear", Width = 66, Height = 66, Padding = new(6, 3, 6, 9), AlignY = Align.Center,
            ActionAsync = () => game.Get<IUiStackingService>().AskAsync(new SettingsDialog { EntryPoint = "Hud" }),
            Components = [new SupportDeskUpdateAvailableBadge()],
        });
    }
}
