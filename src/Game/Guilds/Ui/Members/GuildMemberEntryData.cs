using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Guilds.Membership;
using Kestrel.Tidewood.Game.Profile.Pictures;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Guilds.Ui.Members;

/// <summary>What a row of the member list shows.</summary>
sealed record GuildMemberEntryData(
    long PlayerId, int Level, string PlayerName, string CountryCode,
    CustomizableProfilePictureData CustomizableProfilePictureData, LocalizerParams GuildRoleLocalizerParams)
{
    /// <summary>Member records don't tell it, so it stays 0.</summary>
    public long Experience { get; init; }

    public bool IsOnline { get; init; }
    public int LastLoginTimestamp { get; init; }

    /// <summary>
    /// While it runs it takes the place of the role. A leader is shown as the leader, so there it is 0.
    /// </summary>
    public int ProbationPeriodEndTimestamp { get; init; }

    /// <summary>-1 where it isn't known.</summary>
    public long ContributedFundAmount { get; init; } = -1;

    public bool IsOwnPlayer { get; init; }
    public bool IsOwnGuild { get; init; }

    /// <summary>The member wants help that the player can give now.</summary>
    public bool HasOpenHelpRequest { get; init; }

    /// <summary>Gets the member's id and the badge.</summary>
    public Action<long, UiNode>? OnHelpBadgePressed { get; init; }
}

/// <summary>Makes rows of the server's member records, in their order.</summary>
sealed class GuildMemberEntryDataFactory(Toolbox tools)
{
    readonly IGuildMemberManagement members = tools.Get<IGuildMemberManagement>();

    public List<GuildMemberEntryData> GetOwnMemberListEntries(Action<long, UiNode> onHelpBadgePressed) =>
    [
        .. members.GetCurrentGuildMembers().Select(member => GetMemberEntry(new()
        {
            GuildId = member.GuildId, PlayerId = member.PlayerId, Name = member.Name, Level = member.Level,
            Role = member.Role, Visual = member.Visual, CountryCode = member.CountryCode,
        }) with
        {
            IsOnline = member.Online, LastLoginTimestamp = member.LastLoginTime,
            ProbationPeriodEndTimestamp = member.Role == GuildRoleType.Leader ? 0 : member.ProbationTime,
            ContributedFundAmount = member.GuildFundContribution,
            OnHelpBadgePressed = onHelpBadgePressed,
        }),
    ];

    public List<GuildMemberEntryData> GetOtherGuildMemberListEntries(IEnumerable<PublicGuildMemberParam> members) =>
        [.. members.Select(GetMemberEntry)];

    GuildMemberEntryData GetMemberEntry(PublicGuildMemberParam member)
    {
        var ownId = tools.Get<IPlayerService>().PlayerId.Current;
        var isOwnGuild = member.GuildId == tools.Get<IGuildService>().CurrentGuild?.GuildId;
        var role = tools.Get<IBalancingDataService>().Current.Guild.GetGuildRoleLocalizerParams(member.Role);
        return new(member.PlayerId, member.Level, member.Name, member.CountryCode, new(member.Visual), role)
        {
            IsOwnPlayer = member.PlayerId == ownId,
            IsOwnGuild = isOwnGuild,
            HasOpenHelpRequest = isOwnGuild && !members.IsMemberInProbation(ownId)
                && tools.Get<IGuildHelpService>()
                    .DoesOtherPlayerHaveFulfillableHelpRequests(member.PlayerId, IGuildHelpService.AnyBoard),
        };
    }
}
