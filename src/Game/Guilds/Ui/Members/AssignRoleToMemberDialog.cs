/*
 * Lets the player pick a new role for one guild member and sends it to the guild service. The
 * dialog keeps only the member's id and looks the member up when needed, since the member list can
 * change while it is open. If the member disappears, it closes by itself. Pressing the button
 * checks the choice, asks for confirmation when leadership is handed over, and closes the dialog
 * only once the service reports success.
 */
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Guilds.Membership;
using Kestrel.Tidewood.Game.Progression.Names;
using Kestrel.Tidewood.Game.Ui.Dialogs;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

using static Kestrel.Tidewood.Game.Ui.Localization.LocalizerParams;

namespace Kestrel.Tidewood.Game.Guilds.Ui.Members;

/// <summary>Gives a member another role. There is one co-leader at most, and handing over asks first.</summary>
public sealed class AssignRoleToMemberDialog : View<bool>
{
    readonly GuildRoleScrollerController roles = new() { Padding = 21 };
    /// <summary>
    /// Also given to the role list in OnCreated, so both speak of the same member.
    /// </summary>
    readonly long memberPlayerId;
    readonly Button assign;

    public AssignRoleToMemberDialog(long memberPlayerId)
    {
        this.memberPlayerId = memberPlayerId;
        assign = new()
        {
            Label = new Localizer("guildMembers.assign"), Colors = Palette.Orange, MinWidth = 270,
            AlignX = Align.Center, ActionAsync = OnAssignRoleButtonClickedAsync,
        };
        Add(new DialogFrame
        {
            Width = 780, Icon = "rosette", Title = new Localizer("guildMembers.role"),
            Children = [new Panel { Style = Plates.Tray, Children = [roles] }, assign],
        });
    }

    /// <summary>Ends when the dialog closes.</summary>
    public static Task ShowPossibleRolesByMemberId(IUiStackingService views, long memberPlayerId) =>
        views.AskAsync(new AssignRoleToMemberDialog(memberPlayerId));

    protected override void OnCreated() => roles.Initialize(memberPlayerId);

    protected override void OnEnabled()
    {
        Listen<GuildMemberUpdatedEvent>(_ => CloseIfMemberIsGone());
        // The event only reports later changes; a member who left before the dialog opened is
        // caught here.
        CloseIfMemberIsGone();
    }

    void CloseIfMemberIsGone()
    {
        // Ends with the default result, as a successful assignment does, so the result doesn't
        // tell the two apart.
        if (!Get<IGuildMemberManagement>().TryGetMemberInfoById(memberPlayerId, out _)) CompleteWithDefault();
    }

    async Task OnAssignRoleButtonClickedAsync()
    {
        // Without a selected role the press does nothing and the dialog stays open.
        if (!roles.TryGetSelectedRole(out var role)) return;
        var guilds = Get<IGuildService>();
        // Any co-leader in the client's member list stops the change, even when it is this very
        // member. With Marlin as co-leader, choosing that role for Saskia only shows the text at
        // the button, and no request is made.
        if (role == GuildRoleType.CoLeader
            && Get<IGuildMemberManagement>().GetCurrentGuildMembers().Any(member => member.Role == role))
        {
            await Get<IFloatingTextService>().ShowTextAsync(assign, CreateText("guildMembers.coLeaderExists"));
            return;
        }
        // A no leaves the dialog open, so that another role can be chosen.
        if (role == GuildRoleType.Leader && !await ConfirmHandOverAsync()) return;
        // A refusal by the service also keeps the dialog open for another try.
        if (await guilds.AssignRoleToPlayerAsync(role, memberPlayerId)) CompleteWithDefault();
    }

    /// <summary>
    /// The member may have gone since the dialog opened. Then there is no name to ask about, and
    /// the missing member counts as a no, so leadership isn't handed over.
    /// </summary>
    async Task<bool> ConfirmHandOverAsync()
    {
        if (Get<IGuildMemberManagement>().TryGetMemberInfoById(memberPlayerId, out var member))
            return await Get<IUiStackingService>().AskAsync(new GiveUpLeadershipConfirmationDialog(member.Name));
        Log.Error<AssignRoleToMemberDialog>($"Could not find a member with id {memberPlayerId}!");
        return false;
    }
}

/// <summary>
/// The name is that of the member who takes over, not of the leader who gives up the role.
/// </summary>
sealed class GiveUpLeadershipConfirmationDialog : ConfirmDialog
{
    public GiveUpLeadershipConfirmationDialog(string playerName)
        : base("guildMembers.handOver", PlayerNames.ToText(playerName)) => (Picture, IsDestructive) = ("crown", true);
}
