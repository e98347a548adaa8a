using Kestrel.Tidewood.Game.Core;

namespace Kestrel.Tidewood.Game.Ui.Dialogs;

sealed class DialogsFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        game.Scene("dialogs/message", () => new MessageDialog("navigation.exit"));
        game.Scene("dialogs/confirm", () => new ConfirmDialog("navigation.exit"));
        game.Scene("dialogs/hold", () => ConfirmDialog.ToHold("navigation.exit"));
    }
}
