/*
 * Passes a text key and its placeholders on to ConfirmDialog and adds a picture; the warning about
 * a low level is the same dialog with key and picture fixed.
 */
using Kestrel.Tidewood.Game.Progression.Names;
using Kestrel.Tidewood.Game.Ui.Dialogs;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Guilds.Ui.Invitations;

/// <summary>Asks before an invitation or an application is sent or answered.</summary>
class GuildConfirmationDialog : ConfirmDialog
{
    public GuildConfirmationDialog(string texts, string picture, params LocalizerParams[] placeholders)
        : base(texts, placeholders) => Picture = picture;
}

/// <summary>
/// The placeholders go in as requirement, invitee's level and name, for example 12, 8 and "Old
/// Tobias".
/// </summary>
sealed class InviteeLevelWarningDialog(int guildLevelRequirement, int inviteeLevel, string inviteeName)
    : GuildConfirmationDialog(
        "guildInvitation.lowLevel", "warning", guildLevelRequirement, inviteeLevel, PlayerNames.ToText(inviteeName));
