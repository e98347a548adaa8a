using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Ui.Displays;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Ui.Dialogs;

sealed class DialogsFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        game.Service(game.Service(new BackNavigation()).Handlers);
        game.Service(new DialogEnding());
        game.Scene("dialogs/message", () => new MessageDialog("navigation.exit") { Picture = "sailboat" });
        game.Scene("dialogs/confirm", () => new ConfirmDialog("navigation.exit") { Picture = "sailboat" });
        game.Scene("dialogs/hold", () => new HoldToConfirmDialog("navigation.exit"));
        game.Scene("dialogs/selection", () => new SelectionDialog<string>(
            LocalizerParams.CreateText("dialogs.choose"),
            [.. game.Options.Design.Resources.Select(good => new Choice<string>(good.Name, LocalizerParams.CreateText(good.NameKey()), good.Icon))]));
        game.Scene("dialogs/skip", () => new SkipTimerDialog(SkipTimerType.Construction, (int)game.Options.Clock.GetUtcNow().ToUnixTimeSeconds() + 700));
    }
}
