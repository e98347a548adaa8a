using Kestrel.Tidewood.Game.Ui.Dialogs;
using Kestrel.Tidewood.Protocol;
using static Kestrel.Tidewood.Game.Ui.Localization.LocalizerParams;

namespace Kestrel.Tidewood.Game.Guilds.Membership;

/// <summary>The questions before leaving. They warn the last member that the guild ends.</summary>
static class MembershipDialogs
{
    public static ConfirmDialog Leave(GuildParam guild) => Ask("guild.leave", guild);

    public static ConfirmDialog LeaveWhenJoining(GuildParam guild) => Ask("guild.change", guild);

    static ConfirmDialog Ask(string texts, GuildParam guild) => new(
        texts, CreateUnlocalizedPlainText(guild.Name),
        CreateText(guild.MemberCount > 1 ? "guild.leave.loss" : "guild.leave.last")) { Picture = "guild" };
}
