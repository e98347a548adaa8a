/*
 * Registers the service for floating texts and a scene to try it: a single orange button that,
 * when pressed, has that same service show a text at the button itself.
 */
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Ui.Effects;

sealed class EffectsFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        var texts = game.Service<IFloatingTextService>(new FloatingTextService());
        game.Scene("effects/floating texts", () =>
        {
            var button = new Button { Label = new Localizer("dialogs.ok"), Colors = Palette.Orange };
            button.Action = () => texts.ShowText(button, LocalizerParams.CreateText("dialogs.hold"));
            return button;
        });
    }
}
