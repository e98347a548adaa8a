/*
 * Shows the game's version and the player's id, with one button that copies them and one that
 * opens the help page. The same localizable text feeds the panel and the clipboard, so both come
 * from one source.
 */
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Services.Support.Ui;

/// <summary>Leads to the help page, and copies what somebody who helps would ask for.</summary>
sealed class SupportDialog(Version version) : View<bool>
{
    protected override void OnCreated()
    {
        // The version and id are read once, here, so a dialog that is already open keeps the id it
        // started with.
        var details = LocalizerParams.CreateText("support.details",
            LocalizerParams.CreateUnlocalizedPlainText($"{version}"),
            LocalizerParams.CreateUnlocalizedPlainText($"{Get<IPlayerService>().PlayerId.Current}"));
        var copy = new Button { Icon = "list", Label = new Localizer("support.copy"), MinWidth = 300 };
        // Set after construction because the action needs the button itself as the place for its
        // floating text.
        copy.Action = () =>
        {
            // Localized at the press, since the clipboard needs finished text rather than
            // localizer parameters.
            Get<IClipboard>().Write(Get<ILocalizationService>().Localize(details).Text);
            Get<IFloatingTextService>().ShowText(copy, LocalizerParams.CreateText("support.copied"));
        };
        var help = new Button
        {
            Icon = "book", Label = new Localizer("support.helpPage"), Colors = Palette.Orange, MinWidth = 300,
            ActionAsync = Get<SupportDeskService>().OpenHelpPageAsync,
        };

        Add(new DialogFrame
        {
            Width = 960, Icon = "help", Title = new Localizer("support.title"),
            Children =
            [
                new IconView("compass", 150),
                new Localizer("support.text") { Margin = new(30, 0) },
                new Panel
                {
                    Style = Plates.Tray, Padding = new(36, 15), AlignX = Align.Center,
                    Children = [new Localizer { Shows = details, Style = TextStyles.Heading }],
                },
                new Row { Gather = Align.Center, Spacing = 30, Children = [copy, help] },
            ],
        });
    }
}
