/*
 * Registers two scenes for trying out the input widgets, each handed over as a factory that builds
 * a row. In one, a button checks a validated name field; in the other, a stepper drives three
 * number displays at once.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Typing;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Ui.Displays;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Ui.Inputs;

sealed class InputsFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        game.Scene("inputs/validated field", () => ValidatedField(game.Options.Design));
        game.Scene("inputs/numbers", Numbers);
    }

    static Row ValidatedField(DesignData design)
    {
        var field = new ValidatedInputField
        {
            Width = 600, Tools = [new InputFieldCharacterLimitDisplay(), new ClearInputButton()],
        };
        field.Setup(design.Constants.RegExPlayerNameFull, minLength: 3, maxLength: 20);
        field.SetTextWithoutNotify("Seagull!");
        // The result is dropped because the check itself puts the reason above the field when it
        // refuses the text.
        var check = new Button { Label = new Localizer("dialogs.ok"), Action = () => field.IsTextValid() };
        return new() { Spacing = 24, Children = [field, check] };
    }

    static Row Numbers()
    {
        var single = new LocalizerNumberAnimator { Width = 150, ScaleShakeAmount = -.1f };
        var pair = new LocalizerNumberAnimator { Width = 240 };
        var capped = new NumberLimitLocalizer { Width = 90, Style = TextStyles.Number };
        var stepper = new IncrementDecrementButtonDisplay
        {
            Changed = times =>
            {
                // One step count feeds all three on different scales: a count of 4 gives 5000
                // here, 120 out of 300 for the pair and 120 for the capped one.
                single.SetValue(times * 1250);
                pair.SetProportionalValue(times * 30, 300);
                capped.SetNumber(times * 30);
            },
        };
        stepper.SetRange(1, 10, 4);
        return new() { Spacing = 24, Children = [stepper, single, pair, capped] };
    }
}
