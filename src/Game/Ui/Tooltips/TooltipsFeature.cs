using Kestrel.Tidewood.Game.Core;

namespace Kestrel.Tidewood.Game.Ui.Tooltips;

/// <summary>Bubbles that explain what the pointer rests on.</summary>
sealed class TooltipsFeature : IFeature
{
    public void AddTo(GameSetup game) => game.Service(new TooltipService());
}
