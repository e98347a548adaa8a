using Kestrel.Tidewood.Game.Progression.Names;
using Kestrel.Tidewood.Game.Ui.Dialogs;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;
using static Kestrel.Tidewood.Game.Ui.Localization.LocalizerParams;

namespace Kestrel.Tidewood.Game.Guilds.Membership;

/// <summary>The questions before leaving. They warn the last member that the guild ends.</summary>
static class MembershipDialogs
{
    /// <param name="heir">Who will lead the guild instead of the player.</param>
    public static ConfirmDialog Leave(GuildParam guild, GuildMemberParam? heir) =>
        new("guild.leave", CreateUnlocalizedPlainText(guild.Name), Loss(guild, heir))
        {
            Picture = "guild", IsDestructive = true,
        };

    /// <param name="probation">For so many seconds, the new guild is closed to the player in part.</param>
    /// <inheritdoc cref="Leave"/>
    public static ConfirmDialog LeaveWhenJoining(GuildParam guild, GuildMemberParam? heir, int probation) => new(
        "guild.change", CreateUnlocalizedPlainText(guild.Name), Loss(guild, heir),
        probation == 0
            ? CreateUnlocalizedPlainText("")
            : CreateText("guild.change.probation", CreateDurationFixed(probation)))
    {
        Picture = "guild", IsDestructive = true,
    };

    static LocalizerParams Loss(GuildParam guild, GuildMemberParam? heir) =>
        heir is not null ? CreateText("guild.leave.heir", PlayerNames.ToText(heir.Name))
        : CreateText(guild.MemberCount > 1 ? "guild.leave.loss" : "guild.leave.last");
}
