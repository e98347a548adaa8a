using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Ui.Effects;

namespace Kestrel.Tidewood.Game.Ui.Hud;

sealed class HudFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        var hud = game.Stage.Tools.Add(new Hud());
        game.Service<IPassingCounters>(new PassingCounters());
        var (constants, home) = (game.Options.Design.Constants, game.Options.Design.BuildingGrounds[0]);
        hud[HudCorner.TopLeft].Add(new LevelCounter());
        hud[HudCorner.TopRight].Add(new AmountCounter(home.Workers));
        hud[HudCorner.TopRight].Add(new AmountCounter(constants.SoftCurrency) { More = 250 });
        hud[HudCorner.TopRight].Add(new AmountCounter(constants.HardCurrency) { More = 20 });
        hud[HudCorner.BottomRight].Add(new StorageButton());
    }
}
