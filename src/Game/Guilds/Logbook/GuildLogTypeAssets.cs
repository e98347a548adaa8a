/*
 * Builds the localized text and the difficulty that GuildLogDialog shows for a log entry. The
 * entry's type decides what its numbers mean: players become names from the member list or a
 * server lookup, projects and roles become texts from the design data. An entry whose numbers
 * don't fit gives null, and the dialog leaves it out. Since names may have to be fetched,
 * describing an entry can involve a wait.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Guilds;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Guilds.Membership;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Game.Progression.Names;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;
using static Kestrel.Tidewood.Game.Ui.Localization.LocalizerParams;

namespace Kestrel.Tidewood.Game.Guilds.Logbook;

/// <summary>Turns the numbers of a log entry into its sentence.</summary>
sealed class GuildLogTypeAssets(Toolbox tools)
{
    DesignData Design => tools.Get<IBalancingDataService>().Current;

    /// <summary>Null for an entry that can't be told: too few numbers, or an unknown type, role or project.</summary>
    public async Task<LocalizerParams?> TryGetDescriptionLocaParamsAsync(GuildLogParam entry)
    {
        // The arms are tried in order. The first rejects entries without numbers or with a first
        // number below 1, so the later ones can rely on it. Numbers beyond a pattern are ignored.
        // In a role entry [7, 3, 1, 2], players 7 and 3 and role 2 go into the text and the 1 is
        // skipped. An arm whose project or role isn't found falls through to null.
        return (entry.Type, entry.Parameters.ToArray()) switch
        {
            (_, [] or [< 1, ..]) => null,
            (GuildLogType.GuildLevelUp, [var level, ..]) => Text("levelUp", level),
            (GuildLogType.ANewPlayerJoined, [var player, ..]) => Text("joined", await Name(player)),
            (GuildLogType.APlayerLeft, [var player, ..]) => Text("left", await Name(player)),
            (GuildLogType.APlayerGotKicked, [var player, var by, ..]) =>
                Text("kicked", await Name(player), await Name(by)),
            (GuildLogType.AnyPromotionsAndDemotionsOfPlayersGuildRanks, [var player, var by, _, var id, ..])
                when Role(id) is { } role => Text("role", await Name(player), await Name(by), role),
            (GuildLogType.ProjectStarts, [var player, var id, ..]) when Project(id) is { } project =>
                Text("projectStarted", await Name(player), project),
            (GuildLogType.ProjectWasCanceled, [var player, var id, ..]) when Project(id) is { } project =>
                Text("projectCancelled", await Name(player), project),
            (GuildLogType.ProjectWasCompleted, [var id, ..]) when Project(id) is { } project =>
                Text("projectCompleted", project),
            (GuildLogType.ProjectFailed, [var id, ..]) when Project(id) is { } project =>
                Text("projectFailed", project),
            (GuildLogType.FundDonation, [var player, var amount, ..]) =>
                Text("donation", await Name(player), amount),
            (GuildLogType.MinLevelChange, [var player, var level, ..]) =>
                Text("minLevel", await Name(player), level),
            (GuildLogType.EmblemChange, [var player, ..]) => Text("emblem", await Name(player)),
            _ => null,
        };

        Task<LocalizerParams> Name(long playerId) => GetGuildMemberNameAsync(playerId);
    }

    /// <summary>Of an entry about a project; otherwise -1.</summary>
    public static int GetDifficulty(GuildLogParam entry) =>
        entry.Type is GuildLogType.ProjectStarts or GuildLogType.ProjectWasCanceled
            or GuildLogType.ProjectWasCompleted or GuildLogType.ProjectFailed
            ? (int)entry.Parameters.LastOrDefault(value => value >= 1, -1)
            : -1;

    /// <summary>
    /// Names become keys such as guildLog.levelUp, so a new arm needs a text under its key.
    /// </summary>
    static LocalizerParams Text(string name, params LocalizerParams[] placeholders) =>
        CreateText($"guildLog.{name}", placeholders);

    /// <summary>
    /// Null for an id that the current design data lacks, which makes the calling arm fail its
    /// condition.
    /// </summary>
    LocalizerParams? Project(long id) =>
        Design.GuildProjects.Find(new((int)id)) is { } project ? CreateText(project.NameKey()) : null;

    /// <summary>
    /// Zero counts as no role, whatever the lookup would give for it.
    /// </summary>
    LocalizerParams? Role(long id) =>
        id != 0 && Design.Guild.GetGuildRole((GuildRoleEnum)id) is { } role ? CreateText(role.NameKey) : null;

    async Task<LocalizerParams> GetGuildMemberNameAsync(long playerId)
    {
        // Players in the member list need no request; the others are looked up on the server.
        if (tools.Get<IGuildMemberManagement>().TryGetMemberInfoById(playerId, out var member))
            return PlayerNames.ToText(member.Name);

        try
        {
            var former = await tools.Get<IPlayerInfoLookupService>().GetPlayerInfoAsync(playerId);
            return PlayerNames.ToText(former.PlayerName);
        }
        catch (Exception trouble) when (trouble.IsRequestFailure())
        {
            // Keeps one failed lookup from failing the whole page. Other exceptions still pass on
            // to the caller.
            return CreateText("names.unknownPlayer");
        }
    }
}
