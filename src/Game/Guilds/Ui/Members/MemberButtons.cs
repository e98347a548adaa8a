/*
 * Two buttons that send a guild command about one player, who must be set through Initialize or
 * Setup before the press. A press runs ExecuteAsync, which logs an error and sends nothing if it
 * has no player to act on. Kicking asks through KickPlayerConfirmationDialog first; inviting
 * leaves the questions to the guild service.
 */
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Guilds.Membership;
using Kestrel.Tidewood.Game.Progression.Names;
using Kestrel.Tidewood.Game.Ui.Dialogs;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Guilds.Ui.Members;

/// <summary>Removes a member from the guild after asking, and closes the dialog that it stands in.</summary>
public sealed class KickPlayerButton : Button
{
    long playerIdToKick;

    public KickPlayerButton()
    {
        Label = new Localizer("guildMembers.kick.yes");
        Colors = Palette.Red;
        ActionAsync = ExecuteAsync;
    }

    /// <summary>
    /// Keeps only the id. The name for the question is looked up at the press.
    /// </summary>
    public void Initialize(long playerId) => playerIdToKick = playerId;

    async Task ExecuteAsync()
    {
        var guilds = Get<IGuildService>();
        // Found before the awaits, so closing doesn't depend on where the button stands once the
        // answers are in.
        var dialog = FindAbove<View>();
        if (!Get<IGuildMemberManagement>().TryGetMemberInfoById(playerIdToKick, out var member))
        {
            Log.Error<KickPlayerButton>($"Could not kick player! No member found with id {playerIdToKick}");
            return;
        }
        // A "no" ends here without a command, and a kick that answers false leaves the dialog
        // open.
        if (await Get<IUiStackingService>().AskAsync(new KickPlayerConfirmationDialog(member.Name))
            && await guilds.KickMemberAsync(member.PlayerId))
            dialog?.CompleteWithDefault();
    }
}

sealed class KickPlayerConfirmationDialog : ConfirmDialog
{
    public KickPlayerConfirmationDialog(string playerName)
        : base("guildMembers.kick", PlayerNames.ToText(playerName)) => (Picture, IsDestructive) = ("door", true);
}

/// <summary>Invites a player into the own guild; the guild service asks what there is to ask.</summary>
public sealed class InvitePlayerToGuildButton : Button
{
    (long Id, int Level, string Name) invitee = (0, 0, "");

    public InvitePlayerToGuildButton()
    {
        Icon = "guild";
        Label = new Localizer("guildInvitation.invite.yes");
        Colors = Palette.Orange;
        ActionAsync = ExecuteAsync;
    }

    public void Setup(long playerId, int level, string name) => invitee = (playerId, level, name);

    Task ExecuteAsync()
    {
        // The id is 0 until Setup has run, so 0 or less counts as not set.
        if (invitee.Id > 0) return Get<IGuildService>().InvitePlayerAsync(invitee.Id, invitee.Level, invitee.Name);
        Log.Error<InvitePlayerToGuildButton>("Information for invite button is not set, can't execute invite");
        return Task.CompletedTask;
    }
}
