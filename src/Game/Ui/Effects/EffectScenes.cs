/*
 * Builds two sample scenes whose effects start with the press of a button: a floating text and
 * flying reward pellets. The services are fetched inside the actions, so they are needed at the
 * press and not when a scene is built.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Ui.Effects;

sealed class EffectScenes(GameSetup game)
{
    public UiNode FloatingTexts()
    {
        // The action refers to the button itself, so the variable needs a value before the lambda
        // is created. The action runs after the assignment and sees the real button.
        Button button = null!;
        return button = new() { Label = "Why?", Colors = Palette.Orange, Action = () =>
            game.Get<IFloatingTextService>().ShowText(button, LocalizerParams.CreateText("dialogs.hold")) };
    }

    public UiNode Pellets()
    {
        Button button = null!;
        var design = game.Options.Design;
        var (coins, population) = (design.Resources["coins"], design.Resources["population"]);
        var counter = new IconView(coins.Icon, 120);
        return new Row
        {
            Spacing = 500,
            Children =
            [
                button = new()
                {
                    Label = "Collect", Colors = Palette.Orange, Action = () =>
                    {
                        var pellets = game.Get<IRewardPelletService>();
                        // The counter accepts coins and nothing else, so the 3 population in the
                        // gains don't match this target.
                        pellets.AddTarget(counter, item => item == coins.Item);
                        ItemAmount[] gains = [new(coins.Item, 25), new(population.Item, 3)];
                        // The pellets start at the middle of the button. The Finally does nothing,
                        // as this scene keeps no amounts to update.
                        pellets.Fly(button.WindowBounds.Center, gains, _ => new Finally(() => { }));
                    },
                },
                counter,
            ],
        };
    }
}
