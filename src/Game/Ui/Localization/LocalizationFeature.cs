using Kestrel.Tidewood.Game.Core;

namespace Kestrel.Tidewood.Game.Ui.Localization;

sealed class LocalizationFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        game.Service<ILocalizationService>(new LocalizationService(game.Options.Content, game.Options.Device));
        game.Scene("texts/typewriter", TypewriterScene.Create);
    }
}
