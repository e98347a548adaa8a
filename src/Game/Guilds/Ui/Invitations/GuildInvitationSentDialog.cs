using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Buttons;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Guilds.Ui.Invitations;

/// <summary>The guild has invited somebody.</summary>
sealed class GuildInvitationSentDialog(string texts, string picture, LocalizerParams playerName, int seconds)
    : ASentDialog(texts, picture, playerName, seconds);

/// <summary>Somebody has applied to a guild, or an earlier application or invitation still holds.</summary>
sealed class GuildApplicationSentDialog(string texts, string picture, LocalizerParams name, int seconds)
    : ASentDialog(texts, picture, name, seconds);

/// <summary>
/// Tells of an invitation or an application, and how long it holds. Needs the texts KEY.title, KEY.text and KEY.time.
/// </summary>
abstract class ASentDialog : View<bool>
{
    protected ASentDialog(string texts, string picture, LocalizerParams name, int seconds)
    {
        var expiration = new Localizer($"{texts}.time", LocalizerParams.CreateDurationFixed(seconds))
        {
            Style = TextStyles.Soft,
        };
        Add(new DialogFrame
        {
            Width = 900, Title = new Localizer($"{texts}.title"),
            Children =
            [
                new IconView(picture, 150),
                new Localizer($"{texts}.text", name) { Margin = new(45, 0) },
                new Row { Spacing = 12, Gather = Align.Center, Children = [new IconView("time", 42), expiration] },
                new Button
                {
                    Label = new Localizer("dialogs.ok"), Colors = Palette.Orange, MinWidth = 270,
                    AlignX = Align.Center, Action = () => Complete(true), Components = [Shortcut.MainButton()],
                },
            ],
        });
    }
}
