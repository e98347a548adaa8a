/*
 * Builds a column of tabs from the roles in the balancing data: the member's present role and
 * those that the player's promote and demote rights reach. Initialize has to run first, as it
 * fills the map from toggle to role that TryGetSelectedRole reads. The first selection and later
 * changes both go through ShowRights, which rewrites the text under the tabs.
 */
using Kestrel.Tidewood.Engine.Text;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Guilds.Membership;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Guilds.Ui.Members;

/// <summary>
/// A member's role, and those that the player may give them. One is chosen, and its rights stand below.
/// </summary>
sealed class GuildRoleScrollerController : Column
{
    readonly ToggleGroup group = new();
    readonly Dictionary<Toggle, GuildRoleType> roles = [];
    readonly Localizer rights = new()
    {
        Style = TextStyles.Note with { Align = TextAlign.Center }, Height = 75,
    };

    public GuildRoleScrollerController() => Spacing = 12;

    public void Initialize(long memberPlayerId)
    {
        if (!Get<IGuildMemberManagement>().TryGetMemberInfoById(memberPlayerId, out var member)) return;
        foreach (var known in Get<IBalancingDataService>().Current.Guild.AvailableGuildRoles)
        {
            var role = (GuildRoleType)known.Role;
            // && binds before ||: a role below Member is dropped even if the member has it, while
            // their present role needs no right to be listed.
            if (role < GuildRoleType.Member || role != member.Role && !MayGive(role)) continue;
            var warning = role == GuildRoleType.Leader ? "warning" : "";
            var toggle = Add(new Tab(warning, new Localizer(known.NameKey)) { Group = group });
            toggle.ValueChanged += isOn =>
            {
                if (isOn) ShowRights(known.NameKey);
            };
            toggle.SetSilently(role == member.Role);
            // The silent set above doesn't report a change, so the rights of the first choice are
            // shown by hand.
            if (toggle.IsOn) ShowRights(known.NameKey);
            roles[toggle] = role;
        }
        // Added after the loop, so that it stands under the last tab. For an unknown member the
        // column stays empty.
        Add(rights);
    }

    public bool TryGetSelectedRole(out GuildRoleType role)
    {
        // Outsider only fills the out value when nothing is chosen; the result is false then.
        role = group.On is { } chosen ? roles[chosen] : GuildRoleType.Outsider;
        return group.On is not null;
    }

    void ShowRights(string role) => rights.Shows = LocalizerParams.CreateText($"{role}.rights");

    /// <summary>By promoting from the role below, or demoting from the one above.</summary>
    bool MayGive(GuildRoleType role)
    {
        var guilds = Get<IGuildService>();
        var members = Get<IGuildMemberManagement>();
        // Neighbours go by enum number: role 3 is open to whoever may promote from 2 or demote
        // from 4.
        return guilds.TryGetGuildPromoteActionByRole(role - 1, out var up) && members.CanPlayerPerformAction(up)
            || guilds.TryGetGuildDemoteActionByRole(role + 1, out var down) && members.CanPlayerPerformAction(down);
    }
}
