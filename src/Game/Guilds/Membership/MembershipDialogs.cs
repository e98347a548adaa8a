using Kestrel.Tidewood.Game.Progression.Names;
using Kestrel.Tidewood.Game.Ui.Dialogs;
using Kestrel.Tidewood.Protocol;
using static Kestrel.Tidewood.Game.Ui.Localization.LocalizerParams;

namespace Kestrel.Tidewood.Game.Guilds.Membership;

/// <summary>The questions before leaving. They warn the last member that the guild ends.</summary>
static class MembershipDialogs
{
    /// <param name="heir">Who will lead the guild instead of the player.</param>
    public static ConfirmDialog Leave(GuildParam guild, GuildMemberParam? heir) => Ask("guild.leave", guild, heir);

    public static ConfirmDialog LeaveWhenJoining(GuildParam guild, GuildMemberParam? heir) =>
        Ask("guild.change", guild, heir);

    static ConfirmDialog Ask(string texts, GuildParam guild, GuildMemberParam? heir) => new(
        texts, CreateUnlocalizedPlainText(guild.Name),
        heir is not null ? CreateText("guild.leave.heir", PlayerNames.ToText(heir.Name))
        : CreateText(guild.MemberCount > 1 ? "guild.leave.loss" : "guild.leave.last")) { Picture = "guild" };
}
