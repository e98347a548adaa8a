/*
 * Holds the settings shared by all guilds: limits, costs, text patterns, probation, the choices
 * that dialogs offer, and which role may do what. The lookups scan these short lists and return
 * the first match, so a duplicate entry further down has no effect. Rights work differently:
 * Allows accepts a match in any entry. The actions it takes can come from GuildRoles, which maps
 * the role of the member concerned to the action needed.
 */
namespace Kestrel.Tidewood.Design.Guilds;

/// <summary>What holds for every guild.</summary>
public sealed record GuildType : IRecord<GuildType>
{
    public Id<GuildType> Id { get; init; }
    public string Name { get; init; } = "";

    /// <summary>Seconds after the last sign of life for which a member counts as online.</summary>
    public int OnlinePeriodDuration { get; init; }

    public int SearchLimit { get; init; }

    /// <summary>The guild item that its levels ask for.</summary>
    public InventoryItemData Experience { get; init; }

    /// <summary>Limits how often a guild changes its country.</summary>
    public Id<GuildActionCounterType>? CountryChangeCounter { get; init; }

    public InventoryItemData GuildMemberSlots { get; init; }
    public InventoryItemData TournamentBooster { get; init; }
    public Requirements? Requirements { get; init; }
    public IReadOnlyList<ItemTransaction> Cost { get; init; } = [];
    public TextPattern NamePattern { get; init; } = new();
    public TextPattern DescriptionPattern { get; init; } = new();
    public TextPattern NoticePattern { get; init; } = new();
    public IReadOnlyList<GuildRight> Action { get; init; } = [];
    public int ProbationPeriodDuration { get; init; }
    public int ProbationActivationLevel { get; init; }
    public IReadOnlyList<ProbationTier> ProbationTier { get; init; } = [];
    public int TournamentBoosterAcquisitionCooldown { get; init; }

    /// <summary>The language ids that the server accepts.</summary>
    public IReadOnlyList<string> AvailableLanguage { get; init; } = [];

    public int MemberHelpDailyLimit { get; init; }
    public IReadOnlyList<InventoryItemData> GuildEmblemDefaultItem { get; init; } = [];

    // What the guild dialogs offer, in this order.
    public IReadOnlyList<GuildLanguage> AvailableLanguages { get; init; } = [];
    public IReadOnlyList<GuildJoinPolicy> AvailableJoinPolicies { get; init; } = [];
    public IReadOnlyList<GuildRole> AvailableGuildRoles { get; init; } = [];

    /// <summary>Ids are compared case-sensitively.</summary>
    public GuildLanguage? GetGuildLanguage(string languageId) =>
        AvailableLanguages.FirstOrDefault(language => language.LanguageId == languageId);

    /// <summary>
    /// Null if the dialogs don't offer this policy, so a caller can't count on a name for each enum
    /// value.
    /// </summary>
    public GuildJoinPolicy? GetJoinPolicy(GuildJoinPolicyKind kind) =>
        AvailableJoinPolicies.FirstOrDefault(policy => policy.JoinPolicy == kind);

    /// <summary>
    /// Null for a role that isn't listed.
    /// </summary>
    public GuildRole? GetGuildRole(GuildRoleEnum role) =>
        AvailableGuildRoles.FirstOrDefault(known => known.Role == role);

    /// <summary>
    /// Entries for the same action add up, and an action without an entry is denied to everyone.
    /// Rank plays no part: a Leader needs to be listed like any other role. To see whether a
    /// CoLeader may kick a Deputy, ask for CoLeader with KickDeputy.
    /// </summary>
    public bool Allows(GuildRoleEnum role, GuildAction action) =>
        Action.Any(right => right.Type == action && right.Roles.Contains(role));
}

/// <summary>
/// Bounds and expression for one kind of guild text. They are only data here; whoever takes the
/// text in has to apply them.
/// </summary>
public sealed record TextPattern
{
    public int MinLength { get; init; }
    public int MaxLength { get; init; }
    public string Regex { get; init; } = "";
}

/// <summary>
/// Grants one action to the roles listed; with the default empty list it grants it to nobody.
/// </summary>
public sealed record GuildRight
{
    public GuildAction Type { get; init; }
    public IReadOnlyList<GuildRoleEnum> Roles { get; init; } = [];
}

public sealed record ProbationTier
{
    public int Tier { get; init; }
    public int ProbationPeriodDuration { get; init; }
    public int Cooldown { get; init; }
}

/// <summary>By ascending rank.</summary>
public enum GuildRoleEnum { Outsider, Applicant, Invitee, Member, Deputy, CoLeader, Leader }

/// <summary>
/// The values are implicit and follow the order of the lines, so an insertion in the middle
/// renumbers all that come after it.
/// </summary>
public enum GuildAction
{
    CreateGuild,
    JoinGuild,
    UpdateGuild,
    InvitePlayer,
    PromoteApplicant,
    PromoteMember,
    PromoteDeputy,
    DemoteDeputy,
    PromoteCoLeader,
    DemoteCoLeader,
    DemoteLeader,
    KickInvited,
    KickMember,
    KickDeputy,
    KickCoLeader,
    KickLeader,
    LeaveGuild,
    StartProject,
    CancelProject,
    AdminChatRoom,
    UpgradeGuildBuilding,
    ViewGuildInbox,
    DiscardCruiseTournamentMission,
}
