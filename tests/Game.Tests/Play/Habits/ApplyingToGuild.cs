/*
 * Plays an application to a guild from the search to the refusal of its invitation. TryAct picks a
 * guild through the service, TryApply applies on screen and waits for the letter, and TryDecline
 * answers it in the inbox. FindInvitation links the steps: the letter must be there after the
 * first and gone after the second.
 */
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Guilds;
using Kestrel.Tidewood.Game.Inbox;
using Kestrel.Tidewood.Game.Inbox.Ui;
using Kestrel.Tidewood.Game.Ui.Dialogs;
using Kestrel.Tidewood.Game.Ui.Elements;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Tests.Play.Habits;

/// <summary>Asks a guild that chooses its members for a place, is invited, and stays with the old friends.</summary>
sealed class ApplyingToGuild() : Occasional(first: 7, visitsBetween: 1000)
{
    protected override bool TryAct(Islander player)
    {
        var guilds = player.Get<IGuildService>();
        // Acts only while already in a guild, and wants another that takes applications, has a
        // free place and asks for no higher level than the player's. Without one, nothing is
        // tried.
        if (!guilds.IsPlayerInGuild || player.Do(() => guilds.GetRecommendedGuildsAsync("", 50, 0)).FirstOrDefault(
            each => each.JoinPolicy == GuildJoinPolicyType.Application && each.MinJoinLevel <= player.Level
                && each.MemberCount < each.MemberLimit) is not { } wanted) return false;
        // Declining is tried only once the invitation has come. True is returned even if the
        // attempt fails.
        player.TryByHand("apply to guild", () => TryApply(player, wanted) && TryDecline(player));
        return true;
    }

    static bool TryApply(Islander player, GuildSearchParam guild)
    {
        player.Press(JoiningGuild.Find(player, guild)?.FindControl("guildDialog.apply"));
        player.Press(player.See<ConfirmDialog>()?.All<Button>().LastOrDefault());
        player.Hand.RunFor(1);
        player.LookUp();
        player.Hand.Sleep(TimeSpan.FromMinutes(2)); // Its leader thinks it over.
        // Looks up to 100 times, .1 seconds apart, so the letter has about ten more seconds after
        // the two minutes.
        for (var wait = 0; wait < 100 && FindInvitation(player) is null; wait++) player.Hand.RunFor(.1);
        return FindInvitation(player) is not null;
    }

    /// <summary>After a look at what accepting would mean.</summary>
    static bool TryDecline(Islander player)
    {
        player.Press("inbox.title");
        var letters = player.See<InboxDialog>();
        Answer("letters.invitation.accept");
        // Clears away what accepting brought up but keeps the inbox, whose controls the second
        // answer needs.
        player.CloseAll(until: letters);
        Answer("letters.invitation.decline");
        player.Press(player.See<ConfirmDialog>()?.All<Button>().LastOrDefault());
        player.Hand.RunFor(1);
        player.LookUp();
        return FindInvitation(player) is null;

        void Answer(string answer)
        {
            // The letter is picked anew for each answer. Without an invitation the id is null and
            // no row matches.
            player.Press(player.SeeRow<InboxTitleCellView>(title => title.Item.MessageId == FindInvitation(player)));
            player.Hand.RunFor(.5);
            player.Press(letters?.FindControl(answer));
        }
    }

    /// <summary>
    /// Null if no such letter is there, which both the waiting and the final check rely on.
    /// </summary>
    static long? FindInvitation(Islander player) => player.Get<IInboxService>().GetInboxMessageTitles(title =>
        title.MessageType == InboxMessageType.GuildInvitationFromApplication).FirstOrDefault()?.MessageId;
}
