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
    /// <param name="probation">For so many seconds, the next guild is closed to the player in part.</param>
    public static ConfirmDialog Leave(GuildParam guild, GuildMemberParam? heir, int probation) =>
        Create("guild.leave", guild, heir, probation);

    /// <inheritdoc cref="Leave"/>
    public static ConfirmDialog LeaveWhenJoining(GuildParam guild, GuildMemberParam? heir, int probation) =>
        Create("guild.change", guild, heir, probation);

    static ConfirmDialog Create(string key, GuildParam guild, GuildMemberParam? heir, int probation) => new(
        key, CreateUnlocalizedPlainText(guild.Name), Loss(guild, heir),
        probation == 0
            ? CreateUnlocalizedPlainText("")
            : CreateText($"{key}.probation", CreateDurationFixed(probation)))
    {
        Picture = "guild", IsDestructive = true,
    };

    static LocalizerParams Loss(GuildParam guild, GuildMemberParam? heir) =>
        heir is not null ? CreateText("guild.leave.heir", PlayerNames.ToText(heir.Name))
        : CreateText(guild.MemberCount > 1 ? "guild.leave.loss" : "guild.leave.last");
}
