using Kestrel.Tidewood.Game.Core;

namespace Kestrel.Tidewood.Game.Ui.Elements;

/// <summary>Lets the tutorial find controls that it doesn't own.</summary>
sealed class UiElementsFeature : IFeature
{
    public void AddTo(GameSetup game) => game.Service(new UiElementRegistryService());
}
