/*
 * Builds a message window from a guild's name and a probation length, with one button that
 * completes the view with true.
 */
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Buttons;
using Kestrel.Tidewood.Game.Ui.Dialogs;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Guilds.Membership;

/// <summary>Greets a new member, and tells how long probation lasts.</summary>
sealed class WelcomeToGuildDialog : View<bool>
{
    public WelcomeToGuildDialog(GuildParam guild, int probationSeconds)
    {
        var name = LocalizerParams.CreateUnlocalizedPlainText(guild.Name);
        // Rounds up to whole minutes, so 61 seconds become 120 and 3600 stay 3600; dividing by
        // 60.0 keeps the fraction that the ceiling needs.
        var probation = LocalizerParams.CreateDurationFixed(Math.Ceiling(probationSeconds / 60.0) * 60);
        // At zero or less, the help text stands in for the probation text.
        var outlook = probationSeconds > 0
            ? LocalizerParams.CreateText("guild.welcome.probation", probation)
            : LocalizerParams.CreateText("guild.welcome.help");
        var close = new Button
        {
            Label = new Localizer("guild.welcome.yes"), Colors = Palette.Orange, Action = () => Complete(true),
            Components = [Shortcut.MainButton()],
        };
        Children = [new MessageFrame("guild.welcome", [name, outlook], close) { Picture = "guild" }];
    }
}
