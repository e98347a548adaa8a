/*
 * Keeps the last known list of the guild's invitations and applications, and runs the dialogs and
 * requests for inviting, answering and applying. Lists from the server pass through
 * SetUpdatedGuildInboxContent, which stores them and sends GuildInboxUpdatedEvent. Apart from that
 * list, the player's own applications are remembered by guild name until they run out, are
 * answered, or a guild is joined. Inviting, answering, declining and applying ask the player
 * before they send. Refusals that have a dialog end in false; others reach the caller as
 * exceptions.
 */
using System.Diagnostics.CodeAnalysis;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Inbox;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Protocol;
using static Kestrel.Tidewood.Protocol.GuildInvitationState;
using static Kestrel.Tidewood.Protocol.StatusCode;

namespace Kestrel.Tidewood.Game.Guilds.Membership;

sealed class GuildInboxManagement : GameService, IGuildInboxManagement
{
    /// <summary>By the guild's name, when the player's application to it ends at the latest.</summary>
    readonly Dictionary<string, int> applications = [];

    /// <summary>
    /// Null until a list has arrived, which TryGetLastKnownGuildInboxContent reports as unknown. An
    /// empty list counts as known.
    /// </summary>
    IReadOnlyList<GuildInvitationParam>? content;

    INetworkService Network => Get<INetworkService>();

    IGuildInvitationDialogHelper Dialogs => Get<IGuildInvitationDialogHelper>();

    /// <summary>
    /// In seconds, and used for invitations and applications alike.
    /// </summary>
    int InvitationLive => Design.Constants.InvitationLive;

    public void SetUpdatedGuildInboxContent(IReadOnlyList<GuildInvitationParam> updated)
    {
        content = updated;
        Events.SendEvent(new GuildInboxUpdatedEvent());
    }

    public async Task<IReadOnlyList<GuildInvitationParam>> GetUpdatedGuildInboxContentAsync()
    {
        var answer = await Network.AskAcrossReconnectsAsync(new GuildInvitationInfoRequest());
        SetUpdatedGuildInboxContent(answer.Invitation);
        return answer.Invitation;
    }

    public bool TryGetLastKnownGuildInboxContent([NotNullWhen(true)] out IReadOnlyList<GuildInvitationParam>? known) =>
        (known = content) is not null;

    /// <summary>
    /// A guild without an entry gives 0 and so false. If InvitationLive is 600, an application sent
    /// at 1000 holds through 1599 and is over at 1600.
    /// </summary>
    public bool HasApplied(string guildName) =>
        applications.GetValueOrDefault(guildName) > Get<ITimeService>().CurrentUtcTimestampInt;

    /// <summary>
    /// An entry may also be an application, so its state decides. No entry gives false.
    /// </summary>
    public bool IsInvited(long playerId) => Find(playerId)?.GuildInvitationState.IsInvitation() == true;

    public int GetMarkedInboxContentCount() => content?.Count(entry => entry.Marked) ?? 0;

    public async Task MarkInboxContentAsSeen(long playerId)
    {
        // Without a known entry there is nothing to mark, and no request is sent.
        if (Find(playerId) is null) return;
        var answer = await Network.SendNetworkMessageAsync(
            new GuildInvitationSetMarkRequest { PlayerId = playerId, Mark = false }, isShared: true);
        var seen = answer.Invitation ?? throw new InvalidDataException("The answer has no invitation.");
        // Copied after the wait, so changes that came in meanwhile are kept and the stored list
        // itself isn't altered. The answer replaces the entry of the same player, or is added if
        // that entry is gone by now.
        List<GuildInvitationParam> updated = [.. content ?? []];
        var place = updated.FindIndex(entry => entry.PlayerId == seen.PlayerId);
        if (place < 0) updated.Add(seen);
        else updated[place] = seen;
        SetUpdatedGuildInboxContent(updated);
    }

    public async Task<bool> InvitePlayerAsync(long inviteePlayerId, int inviteePlayerLevel, string inviteePlayerName)
    {
        if (Get<OwnGuild>().Record is null)
        {
            Log.Error<GuildInboxManagement>("Tried sending invitation while not in a guild");
            return false;
        }
        if (!await ConfirmLevelAsync(inviteePlayerLevel, inviteePlayerName)) return false;
        if (!await Dialogs.ConfirmInviteAsync(inviteePlayerName)) return false;

        // A refusal that the known entries foretell saves the request. The result is Ok or one of
        // three refusals, as SendInvitationAsync throws the others, so the last arm below stands
        // for ActiveInvitation.
        var status = ForeseenRefusal(inviteePlayerId) ?? await SendInvitationAsync(inviteePlayerId);
        await (status switch
        {
            Ok => Dialogs.ShowInvitationSentDialogAsync(inviteePlayerName, InvitationLive),
            ActiveApplication => Dialogs.ShowInviteeHasPendingApplicationDialogAsync(inviteePlayerName),
            GuildInvitationLimitReached => Dialogs.ShowGuildInvitationLimitReachedDialogAsync(),
            _ => Dialogs.ShowRecentlyReceivedInviteDialogAsync(inviteePlayerName, InvitationLive),
        });
        return status == Ok;
    }

    public async Task<bool> AnswerApplicationInvitationAsync(
        long playerId, int playerLevel, string playerName, GuildAnswer answer)
    {
        // Accepting an application can take two confirmations, as the applicant may be below the
        // guild's minimum level. An answer without an arm throws before anything is sent.
        var isConfirmed = answer switch
        {
            GuildAnswer.GuildDecline => await Dialogs.ConfirmDeclineApplicationAsync(playerName),
            GuildAnswer.GuildRevoke => await Dialogs.ConfirmRevokeInviteAsync(playerName),
            GuildAnswer.GuildInvite => await Dialogs.ConfirmGuildAcceptApplicationAsync(playerName)
                && await ConfirmLevelAsync(playerLevel, playerName),
            _ => throw new ArgumentException($"GuildAnswer {answer} is not handled"),
        };
        if (!isConfirmed) return false;

        var request = new GuildApplicationAnswerRequest { PlayerId = playerId, Answer = answer };
        // The list in the answer replaces the known one before the dialog below opens, so the
        // inbox behind it is already up to date.
        SetUpdatedGuildInboxContent((await Network.SendNetworkMessageAsync(request)).Invitation);
        if (answer == GuildAnswer.GuildInvite)
            await Dialogs.ShowApplicationAcceptedDialogAsync(playerName, InvitationLive);
        return true;
    }

    public async Task<AcceptInvitationResult> AcceptInvitationAsync(
        long guildId, string guildName, long invitationMessageId)
    {
        // The server is asked before the player, so that no question is put about an invitation
        // that is gone. This doesn't join: the caller gets the player's choice together with the
        // invitation, or false and null if there was none.
        var status = await Network.SendNetworkMessageAsync(new GuildInvitationStatusRequest { GuildId = guildId });
        if (status.Invitation is { } invitation)
            return new(await Dialogs.ConfirmAcceptInvitationAsync(guildName), invitation);
        await TellInvitationIsGoneAsync(invitationMessageId);
        return new(false, null);
    }

    public async Task TellInvitationIsGoneAsync(long invitationMessageId)
    {
        await Dialogs.ShowInvitationExpiredDialogAsync();
        // Runs once the notice is closed. It deletes the one letter, unlike
        // DeleteInvitationsAsync, which takes all that the guild has sent.
        await Get<IInboxService>().DeleteInboxMessageAsync(invitationMessageId);
    }

    public async Task<bool> DeclineInvitationAsync(long guildId, string guildName)
    {
        if (!await Dialogs.ConfirmDeclineInvitationAsync(guildName)) return false;
        try
        {
            await Network.SendNetworkMessageAsync(
                new GuildInvitationAnswerRequest { GuildId = guildId, Answer = GuildAnswer.GuildDecline });
        }
        catch (NetworkException refusal) when (refusal.StatusCode == InvalidInvitation)
        {
            // The server rejects the invitation as invalid, so its letters have no more use and go
            // as well, while the caller still gets the refusal. After other refusals the letters
            // stay.
            await DeleteInvitationsAsync(guildName);
            throw;
        }
        await DeleteInvitationsAsync(guildName); // It may have sent several.
        return true;
    }

    public async Task<bool> ApplyToGuildAsync(long guildId, string guildName)
    {
        if (!await Dialogs.ConfirmSendingApplicationAsync(guildName)) return false;
        try
        {
            await Network.SendNetworkMessageAsync(new GuildApplicationRequest { GuildId = guildId });
            // Done before the dialog, so HasApplied is already true while the dialog is open.
            RememberApplication(guildName);
            await Dialogs.ShowApplicationSentDialogAsync(guildName, InvitationLive);
            return true;
        }
        catch (NetworkException refusal) when (refusal.StatusCode is DeclineInvitation or ActiveApplication)
        {
            // When the earlier application was sent isn't known here, so the full time counts from
            // now, which gives the latest possible end. DeclineInvitation shows the same dialog
            // but isn't remembered as an application.
            if (refusal.StatusCode == ActiveApplication) RememberApplication(guildName);
            await Dialogs.ShowPendingApplicationAvailableDialogAsync(guildName, InvitationLive);
        }
        catch (NetworkException refusal) when (refusal.StatusCode == ActiveInvitation)
        {
            await Dialogs.ShowPendingInvitationAvailableDialogAsync();
        }
        return false;
    }

    public async Task<bool> NotifyGuildFullWhenAcceptingInvitationAsync(long guildId)
    {
        await Network.SendNetworkMessageAsync(new GuildInvitationChatRequest { GuildId = guildId });
        // A refusal throws, so true means that the request went through.
        return true;
    }

    public async Task DeleteInvitationsAsync(string guildName)
    {
        var inbox = Get<IInboxService>();
        // Letters of other kinds give null from InviterOf and so don't match.
        var letters = inbox.GetInboxMessageTitles(letter => InviterOf(letter) == guildName);
        if (letters.Count > 0) await inbox.DeleteMultipleInboxMessagesAsync(letters.Select(letter => letter.MessageId));
    }

    protected override void Initialize()
    {
        // An empty list and not null, because outside a guild the inbox is known to be empty.
        Events.AddListener<GuildLostEvent>(_ => SetUpdatedGuildInboxContent([]));
        Events.AddListener<GuildJoinedEvent>(_ => applications.Clear());
        Events.AddListener<InboxMessagePushedEvent>(pushed =>
        {
            foreach (var letter in pushed.PushedMessageTitleParams) ForgetApplicationsAfter(letter);
        });
    }

    void RememberApplication(string guildName)
    {
        applications[guildName] = Get<ITimeService>().CurrentUtcTimestampInt + InvitationLive;
        Events.SendEvent(new GuildInboxUpdatedEvent());
    }

    /// <summary>Whoever applies again hears at once if the guild has invited them, or still has to answer.</summary>
    void ForgetApplicationsAfter(InboxMessageTitleParam letter)
    {
        // Its title doesn't say which guild has refused.
        if (IsRefusal(letter)) applications.Clear();
        else if (InviterOf(letter) is not { } guildName || !applications.Remove(guildName)) return;
        // Listeners are told after a refusal or a removed application. An invitation from a guild
        // without a remembered application has returned above.
        Events.SendEvent(new GuildInboxUpdatedEvent());
    }

    /// <summary>
    /// The type decides how the title's bytes are to be parsed, so it is checked first.
    /// </summary>
    static bool IsRefusal(InboxMessageTitleParam letter) =>
        letter.MessageType == InboxMessageType.CompensationMessage
        && InboxMessageCompensationTitleParam.Parser.ParseFrom(letter.TitleProtoMessage).HardCodedText
            == "letters.declined.title";

    /// <summary>The name of the guild; null for any other letter.</summary>
    static string? InviterOf(InboxMessageTitleParam letter) =>
        letter.MessageType is InboxMessageType.GuildInvitation or InboxMessageType.GuildInvitationFromApplication
            ? InboxMessageGuildInvitationTitleParam.Parser.ParseFrom(letter.TitleProtoMessage).GuildName
            : null;

    GuildInvitationParam? Find(long playerId) => content?.FirstOrDefault(entry => entry.PlayerId == playerId);

    /// <summary>False as well if the player has lost the guild meanwhile.</summary>
    async Task<bool> ConfirmLevelAsync(int level, string name)
    {
        var own = Get<OwnGuild>();
        if (own.IsPartial) await Get<GuildFlows>().RefreshAsync(); // Such a record lacks the minimum level.
        // The record is read after the refresh, which can replace or clear it.
        return own.Record is { } guild
            && await Dialogs.ConfirmIfInviteBelowGuildLevelRequirementAsync(guild.MinJoinLevel, level, name);
    }

    /// <summary>What the known entries already tell against an invitation.</summary>
    StatusCode? ForeseenRefusal(long inviteeId) => Find(inviteeId)?.GuildInvitationState switch
    {
        GuildApplication or GuildJoinApplication => ActiveApplication,
        GuildJoinChat or GuildJoin => ActiveInvitation,
        _ when GetActiveInvitationCount() >= Design.Constants.MaxGuildInvitations => GuildInvitationLimitReached,
        _ => null,
    };

    /// <summary>
    /// 0 as long as no list is known; the limit is then left to the server.
    /// </summary>
    int GetActiveInvitationCount() => content?.Count(entry => entry.GuildInvitationState.IsInvitation()) ?? 0;

    /// <summary>Answers success, or one of the refusals that have a dialog.</summary>
    async Task<StatusCode> SendInvitationAsync(long inviteeId)
    {
        try
        {
            var request = new GuildInvitationRequest { InvitedPlayerId = inviteeId };
            SetUpdatedGuildInboxContent((await Network.SendNetworkMessageAsync(request)).Invitation);
            return Ok;
        }
        catch (NetworkException refusal) when (refusal.StatusCode
            is ActiveInvitation or GuildInvitationLimitReached or ActiveApplication)
        {
            // Returned and not thrown, so that InvitePlayerAsync can show the matching dialog.
            return refusal.StatusCode;
        }
    }
}
