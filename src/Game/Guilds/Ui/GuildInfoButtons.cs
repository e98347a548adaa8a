/*
 * Offers the actions a player has on the guild of a card. UpdateButtons stores the guild and sets
 * which buttons are active; the press handlers then read that stored guild, so it must match what
 * the card shows. Inbox updates and enabling run the same choice again, because applications,
 * permissions and the unlock can change without a new guild being passed in.
 */
using Kestrel.Tidewood.Design.Guilds;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Guilds.Membership;
using Kestrel.Tidewood.Game.Guilds.Ui.Forms;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Game.Progression.Unlocks;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

using static Kestrel.Tidewood.Game.Ui.Localization.LocalizerParams;

namespace Kestrel.Tidewood.Game.Guilds.Ui;

/// <summary>Join, apply, edit and leave: those that fit the guild on a card.</summary>
sealed class GuildInfoButtons : Column
{
    readonly Button join, disabledJoin, apply, edit, leave;
    /// <summary>
    /// Its GuildId of 0 marks that no guild has been passed in yet.
    /// </summary>
    PublicGuildParam guild = new();

    public GuildInfoButtons()
    {
        Spacing = 18;
        Gather = Align.Center;
        Children =
        [
            join = Create("guildDialog.join", Palette.Orange, JoinAsync),
            disabledJoin = Create("guildDialog.join", Palette.Grey, ExplainDisabledJoinAsync),
            apply = Create("guildDialog.apply", Palette.Orange, ApplyAsync),
            edit = Create("guildDialog.edit", Palette.Blue, EditAsync),
            leave = Create("guildDialog.leave", Palette.Red, () => Guilds.LeaveGuildAsync()),
        ];
        // Answers a press while the button is unavailable, which UpdateButtons makes it once the
        // player has applied.
        apply.Refused = () => Get<IFloatingTextService>().ShowText(apply, CreateText(
            "guildInvitation.pendingApplication.text", CreateUnlocalizedPlainText(guild.Name)));
        disabledJoin.Icon = "lock";
        edit.Icon = "pencil";
    }

    public event Action? Joined;

    IGuildService Guilds => Get<IGuildService>();

    FeatureUnlockType Feature => Get<IFeatureUnlockService>().GuildFeatureUnlockAsset;

    /// <summary>
    /// Asked anew each time, so an unlock counts without any reset here.
    /// </summary>
    bool IsUnlocked => Get<IFeatureUnlockService>().IsFeatureUnlocked(Feature.Id);

    /// <summary>
    /// For another guild with policy Open and guilds unlocked, only join is active. For the
    /// player's own guild, leave is active, and edit too if the role allows it.
    /// </summary>
    public void UpdateButtons(PublicGuildParam shown)
    {
        guild = shown;
        // Without a guild the right side is null, which equals no id, so isOwn is false.
        var isOwn = guild.GuildId == Guilds.CurrentGuild?.GuildId;
        join.Active = guild.JoinPolicy == GuildJoinPolicyType.Open && !isOwn && IsUnlocked;
        disabledJoin.Active = !IsUnlocked;
        apply.Active = guild.JoinPolicy == GuildJoinPolicyType.Application && !isOwn;
        // Set before the label, which reads it back to choose between apply and applied.
        apply.IsAvailable = !Get<IGuildInboxManagement>().HasApplied(guild.Name);
        apply.Label = new Localizer(apply.IsAvailable ? "guildDialog.apply" : "guildDialog.applied") { MaxLines = 1 };
        edit.Active = isOwn && Get<IGuildMemberManagement>().CanPlayerPerformAction(GuildAction.UpdateGuild);
        leave.Active = isOwn;
    }

    protected override void OnEnabled()
    {
        Listen<GuildInboxUpdatedEvent>(_ => ShowNews());
        ShowNews();
    }

    void ShowNews()
    {
        // Keeps the buttons hidden until the card has been filled; otherwise enabling would offer
        // actions on guild 0.
        if (guild.GuildId != 0) UpdateButtons(guild);
    }

    /// <summary>
    /// Buttons start inactive, so none shows before UpdateButtons has run.
    /// </summary>
    static Button Create(string text, Gradient colors, Func<Task> action) =>
        new() { Label = new Localizer(text) { MaxLines = 1 }, Colors = colors, ActionAsync = action, Active = false };

    async Task JoinAsync()
    {
        if (!IsUnlocked)
        {
            await ShowLockedHintAsync();
            return;
        }
        // Only a successful join raises Joined. The profile dialog closes on it, so raising it
        // after a refusal would close the card too early.
        if (await Guilds.JoinGuildAsync(guild.GuildId, guild.MinJoinLevel, guild.MemberCount, guild.MemberLimit))
            Joined?.Invoke();
    }

    /// <summary>Guilds may have opened to the player since the card was filled.</summary>
    Task ExplainDisabledJoinAsync() =>
        !IsUnlocked ? ShowLockedHintAsync()
        : Get<IPlayerService>().PlayerLevel.Current < guild.MinJoinLevel
            ? ShowHintAsync(CreateText("guildDialog.requiresHigherLevel"))
        : Task.CompletedTask;

    Task ApplyAsync() => Guilds.ApplyToGuildAsync(guild.GuildId, guild.Name, guild.MinJoinLevel);

    Task EditAsync() => Get<IUiStackingService>().AskAsync(new GuildEditDialog());

    Task ShowLockedHintAsync() =>
        ShowHintAsync(CreateText("guildDialog.notUnlocked", Feature.Requirements?.MinPlayerLevel ?? 0));

    Task ShowHintAsync(LocalizerParams hint) => Get<IFloatingTextService>().ShowTextAsync(disabledJoin, hint);
}
