/*
 * Lays out a guild's card and fills it from a PublicGuildParam. ShowGuildInfo is the one place
 * that writes to the parts, and it hands the same guild to the buttons. Other guilds are passed in
 * by the owner of the card; with ShowsOwnGuild the card converts the player's guild to the same
 * type and refreshes on guild events.
 */
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Text;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Countries;
using Kestrel.Tidewood.Game.Guilds.Emblems;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Guilds.Ui;

/// <summary>A guild's card: its emblem, what it says of itself, whom it takes, and what the player can do.</summary>
sealed class GuildInfoWidget : Panel
{
    readonly CustomizableEmblem emblem = new(204);
    readonly LevelDisc level = new(66);
    readonly Label name = new() { Style = TextStyles.Heading with { Size = 42, Align = TextAlign.Left }, MaxLines = 1 };
    readonly Label description = new() { Style = TextStyles.Soft with { Align = TextAlign.Left } };
    readonly CountryFlagLoader flag = new(57) { ShouldDisableWhenUnavailable = true };
    readonly GuildInfoButtons buttons = new() { Width = 300 };

    readonly MemberCountFact memberCount = new();
    /// <summary>
    /// An empty icon name keeps the icon of language inactive; the country flag stands in front of
    /// it instead.
    /// </summary>
    readonly GuildFact
        joinPolicy = new("unlock", "guildForm.joinPolicy"),
        requiredLevel = new("star", "guildForm.requiredLevel"),
        language = new("", "guildForm.language");

    public GuildInfoWidget()
    {
        Style = Plates.Card;
        Height = 270;
        Padding = new(30, 18, 30, 21);
        var words = new ScrollArea { Grow = 1, Margin = new(0, 3), Content = description };
        var facts = new Row
        {
            Spacing = 42,
            Children = [memberCount, joinPolicy, requiredLevel, new Row { Spacing = 12, Children = [flag, language] }],
        };
        Add(new Row
        {
            Spacing = 36,
            Children =
            [
                new UiNode { AlignY = Align.Center, Children = [emblem, level] },
                new Column { Width = 900, Children = [name, words, facts] },
                buttons,
            ],
        });
    }

    /// <summary>A join from this card has made the shown guild the player's.</summary>
    public event Action OnGuildJoined { add => buttons.Joined += value; remove => buttons.Joined -= value; }

    /// <summary>It shows and follows the player's guild, instead of what it is given.</summary>
    public bool ShowsOwnGuild { get; init; }

    /// <summary>
    /// Can be called again at any time; each part is overwritten, so nothing of the previous guild
    /// remains.
    /// </summary>
    public void ShowGuildInfo(PublicGuildParam guild)
    {
        // Design data that turns the guild's language id and policy into names.
        var choices = Get<IBalancingDataService>().Current.Guild;
        level.Level = guild.Level;
        name.Text = guild.Name;
        description.Text = guild.Description;
        requiredLevel.Shows = guild.MinJoinLevel;
        // At 29 of 30 the usual caption stays; at 30 of 30 it changes to the one for a full guild.
        memberCount.Show(guild.MemberCount, guild.MemberLimit);
        language.Shows = choices.LanguageText(guild.Language);
        flag.SetFlag(guild.CountryCode);
        joinPolicy.Shows = choices.JoinPolicyText(guild.JoinPolicy);
        joinPolicy.Icon = guild.JoinPolicy.Icon();
        // Also decides whether this is the player's own guild, by comparing ids.
        buttons.UpdateButtons(guild);
        emblem.Setup(guild.GuildVisualParam);
    }

    protected override void OnEnabled()
    {
        // Fills the card at once, since the events below only report later changes.
        ShowOwnGuildInfo();
        Listen<GuildUpdatedEvent>(_ => ShowOwnGuildInfo());
        Listen<GuildMemberUpdatedEvent>(update =>
        {
            // Only the player's own entry matters here, since a new role can change whether edit
            // is offered. Updates about other members are ignored.
            if (update.MemberPlayerId == Get<IPlayerService>().PlayerId.Current) ShowOwnGuildInfo();
        });
    }

    void ShowOwnGuildInfo()
    {
        // Without a guild the card keeps what it last showed. Cards for other guilds stop here
        // too, so guild events don't overwrite them.
        if (!ShowsOwnGuild || Get<IGuildService>().CurrentGuild is not { } own) return;
        // Anything new that ShowGuildInfo reads must be copied here as well, or the own card shows
        // its default. GuildId is needed for the buttons: it marks the guild as the player's own,
        // and 0 would stop their refresh.
        ShowGuildInfo(new()
        {
            GuildId = own.GuildId, Level = own.Level, Name = own.Name, Description = own.Description,
            MinJoinLevel = own.MinJoinLevel, MemberCount = own.MemberCount, MemberLimit = own.MemberLimit,
            Language = own.Language, CountryCode = own.CountryCode, JoinPolicy = own.JoinPolicy,
            GuildVisualParam = own.GuildVisualParam,
        });
    }
}
