using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;

namespace Kestrel.Tidewood.Game.Ui.Hud;

/// <summary>The frame of the HUD. All that is in it comes from other features.</summary>
sealed class HudFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        var hud = game.Service(new Hud());
        game.WhenComplete(() =>
        {
            foreach (var control in game.All<HudControl>().OrderBy(control => control.Order))
                hud.Add(control.Place, control.Create(), control.ShownWhen?.Invoke());
            foreach (var overlay in game.All<HudOverlay>()) hud.Add(overlay.Create());
            game.Get<UiRoot>()[UiStackingCategory.Hud].Add(hud);
        });
    }
}

sealed record HudControl(HudPlace Place, int Order, Func<UiNode> Create, Func<IValue<bool>>? ShownWhen);

sealed record HudOverlay(Func<UiNode> Create);

public static class HudSetup
{
    /// <summary>Puts a control into the HUD.</summary>
    /// <param name="order">See <see cref="HudPlace"/>.</param>
    /// <param name="shownWhen">Asked once all services stand. Without it the control is always shown.</param>
    public static void Hud(
        this GameSetup game, HudPlace place, int order, Func<UiNode> create, Func<IValue<bool>>? shownWhen = null) =>
        game.Add(new HudControl(place, order, create, shownWhen));

    /// <summary>Lays something over the HUD that finds its own place, such as the controls of a mode.</summary>
    public static void HudOverlay(this GameSetup game, Func<UiNode> create) => game.Add(new HudOverlay(create));
}
