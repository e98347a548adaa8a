/*
 * Requests a player's profile and shows it with the accomplishments and the guild.
 * ShowProfileAsync stores the id, loads the profile and then waits for the dialog to close. Guild
 * events load it again through Refresh. All loads pass through UpdateAsync, which numbers them so
 * that a late answer can't overwrite a newer one. Setup then switches between the own and the
 * foreign header and fills the rest.
 */
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Guilds;
using Kestrel.Tidewood.Game.Guilds.Membership;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Game.Ui.Displays;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Profile;

/// <summary>One player as the server reports them: who they are, what they have achieved, and their guild.</summary>
public sealed class PlayerProfileDialog : View<bool>, IProfileDialog
{
    readonly OwnPlayerProfileInformation own = new() { Active = false };
    readonly OtherPlayerProfileInformation other = new() { Active = false };
    readonly PlayerAccomplishments accomplishments = new();
    readonly ProfileGuildInformationWidget guild = new();
    readonly Spinner spinner = new(120);
    readonly Column content;
    /// <summary>
    /// Whose profile is shown; 0 until ShowProfileAsync sets it, which also keeps Refresh idle.
    /// </summary>
    long playerId;
    /// <summary>
    /// Number of the load started last. An answer counts only if its own number still matches.
    /// </summary>
    int latestRequest;

    public PlayerProfileDialog()
    {
        var information = new UiNode { MinHeight = 294, Children = [own, other] };
        content = new() { Spacing = 21, Opacity = 0, Children = [information, accomplishments, guild] };
        Add(new DialogFrame
        {
            Width = 1200, Icon = "person", Title = new Localizer("profile.title"),
            Children = [new UiNode { Children = [content, spinner] }],
        });
    }

    /// <summary>Closes at once if there is no such player.</summary>
    public async Task ShowProfileAsync(long id)
    {
        playerId = id;
        // The player may give up while the answer is on its way.
        await await Task.WhenAny(UpdateAsync(), Ended);
        // Keeps the caller waiting while the profile is open. If the dialog was closed during
        // loading, this returns at once.
        await Ended;
    }

    protected override void OnEnabled()
    {
        Listen<GuildMemberUpdatedEvent>(update =>
        {
            if (update.MemberPlayerId == playerId) Refresh();
        });
        Listen<GuildUpdatedEvent>(_ => Refresh());
        Listen<GuildInboxUpdatedEvent>(_ => Refresh());
    }

    void Refresh()
    {
        if (playerId != 0) InBackground(UpdateAsync);
    }

    async Task UpdateAsync()
    {
        // If load 1 is still waiting when an event starts load 2, answer 1 finds latestRequest at
        // 2 and is dropped, whichever arrives first. The same check drops an answer that comes
        // after the dialog has closed.
        var number = ++latestRequest;
        var profile = await RequestUpdatedInformationAsync(playerId);
        if (number != latestRequest || Ended.IsCompleted) return;
        if (profile is null) CompleteWithDefault();
        else Setup(profile);
    }

    /// <summary>Null if the server doesn't know the player.</summary>
    async Task<PlayerProfileResponse?> RequestUpdatedInformationAsync(long id)
    {
        var guilds = Get<IGuildService>();
        var isOwn = id == Get<IPlayerService>().PlayerId.Current;
        try
        {
            var profile = await Get<INetworkService>()
                .SendNetworkMessageAsync(new PlayerProfileRequest { PlayerId = id }, isShared: true);
            // Another player may report the own guild while the local member list doesn't hold
            // them yet. The guild is then loaded before the profile is returned, so that what is
            // shown next can rely on the newer list. Without an own guild the comparison is false.
            if (!isOwn && guilds.CurrentGuild?.GuildId == profile.GuildId
                && !Get<IGuildMemberManagement>().TryGetMemberInfoById(id, out _))
                await guilds.GetGuildInfoAsync();
            return profile;
        }
        catch (NetworkException refusal) when (refusal.StatusCode == StatusCode.InvalidPlayerId)
        {
            return null;
        }
    }

    /// <summary>
    /// Can be called without a request, as a sample scene does. The player id is then still 0 and
    /// is compared with the own id like any other.
    /// </summary>
    internal void Setup(PlayerProfileResponse profile)
    {
        own.Active = playerId == Get<IPlayerService>().PlayerId.Current;
        other.Active = !own.Active;
        if (own.Active) own.Setup(new(profile.Visual));
        else other.Setup(playerId, profile);
        accomplishments.Show(profile.PlayerLevel, profile.League, profile.Social, isForeign: other.Active);
        guild.Show(profile);
        // The spinner covers the first load only. Later loads leave the old content visible until
        // the new answer replaces it.
        spinner.Active = false;
        content.Opacity = 1;
    }
}
