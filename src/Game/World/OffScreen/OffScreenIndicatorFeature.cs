/*
 * Wires the off-screen badges into the game: it registers the service, which is also the UI layer,
 * the badge's view template and the system that has the service place the badges.
 */
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Ui.Hud;

namespace Kestrel.Tidewood.Game.World.OffScreen;

/// <summary>Badges at the window's edge for what lies outside it. Other features say what gets one.</summary>
sealed class OffScreenIndicatorFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        var layer = game.Service(new OffScreenIndicatorService());
        game.View(OffScreenIndicator.Template, OffScreenIndicator.Create);
        game.System<OffScreenIndicatorSystem>();
        // Waits for setup to complete, since it needs the HUD's panels and the UI root.
        game.WhenComplete(() =>
        {
            layer.Add(new OffScreenIndicatorEdgeRectsRegisterer(game.Get<IHud>().Panels));
            game.Get<UiRoot>()[UiStackingCategory.World].Add(layer);
        });
    }
}

/// <summary>
/// Runs last among the views, so badges are placed after that group's other work.
/// </summary>
[RunsIn(SystemGroup.Views, Place.Last)]
sealed class OffScreenIndicatorSystem : GameSystem
{
    protected override void Update(float delta) => Get<OffScreenIndicatorService>().PlaceIndicators(delta);
}
