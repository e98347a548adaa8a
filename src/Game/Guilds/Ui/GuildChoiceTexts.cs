/*
 * Turns protocol values of a guild into localizable texts, and a join policy into an icon name.
 * The three text methods share one path: find the entry in the guild design data, then wrap its
 * NameKey. Their fallback reads entry 0, so none of the lists in GuildType may be empty.
 */
using Kestrel.Tidewood.Design.Guilds;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

using static Kestrel.Tidewood.Game.Ui.Localization.LocalizerParams;

namespace Kestrel.Tidewood.Game.Guilds.Ui;

/// <summary>Names of languages, join policies and roles. An unknown one is logged and shown as the first.</summary>
static class GuildChoiceTexts
{
    public static LocalizerParams LanguageText(this GuildType guilds, string languageId)
    {
        var language = guilds.GetGuildLanguage(languageId);
        if (language is null) Log.Error<GuildType>($"Could not find guild language for language id {languageId}");
        return CreateText((language ?? guilds.AvailableLanguages[0]).NameKey);
    }

    public static LocalizerParams JoinPolicyText(this GuildType guilds, GuildJoinPolicyType type)
    {
        // The cast carries only the number over, so both enums must number the policies alike. The
        // cast for roles below relies on the same.
        var policy = guilds.GetJoinPolicy((GuildJoinPolicyKind)type);
        if (policy is null) Log.Error<GuildType>($"Could not find guild join policy for policy type {type}");
        return CreateText((policy ?? guilds.AvailableJoinPolicies[0]).NameKey);
    }

    public static LocalizerParams GetGuildRoleLocalizerParams(this GuildType guilds, GuildRoleType type)
    {
        var role = guilds.GetGuildRole((GuildRoleEnum)type);
        if (role is null) Log.Error<GuildType>($"Did not find guild role for role {type}");
        return CreateText((role ?? guilds.AvailableGuildRoles[0]).NameKey);
    }

    /// <summary>
    /// Any policy other than Open and Application gets the lock.
    /// </summary>
    public static string Icon(this GuildJoinPolicyType policy) => policy switch
    {
        GuildJoinPolicyType.Open => "unlock",
        GuildJoinPolicyType.Application => "note",
        _ => "lock",
    };
}
