/*
 * Registers the localization service, built from the content folder, device, save service and
 * clock, and adds two scenes for trying texts, one of which changes that service's debug options.
 */
using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;

namespace Kestrel.Tidewood.Game.Ui.Localization;

sealed class LocalizationFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        var texts = game.Service<ILocalizationService>(new LocalizationService(
            game.Options.Content, game.Options.Device, game.Get<ISaveService>(), game.Get<ITimeService>()));
        game.Scene("texts/typewriter", TypewriterScene.Create);
        game.Scene("texts/debug options", () => DebugOptionsScene(texts));
    }

    /// <summary>
    /// The heading follows each box at once, because a changed option makes the service announce
    /// the language, which a Localizer watches. "Only one sign" passes the opposite of its state,
    /// since the service's switch allows double signs.
    /// </summary>
    static Column DebugOptionsScene(ILocalizationService texts) => new()
    {
        Spacing = 18,
        Children =
        [
            new Localizer("tooltips.owned", 1250) { Style = TextStyles.Heading },
            new CheckBox { Label = "A sign after every text", Changed = texts.EnableDebugMode },
            new CheckBox { Label = "Only one sign", Changed = isOn => texts.EnableDoubleDebugSign(!isOn) },
            new CheckBox { Label = "A star as the sign", Changed = isOn => texts.SetDebugSign(isOn ? "*" : "|") },
            new CheckBox { Label = "Ids in place of texts", Changed = texts.EnableAlwaysShowTextIds },
        ],
    };
}
