/*
 * Draws one guild as a row of a recycling list. The constructor builds the parts once, and Fill
 * writes each new guild into them. A press acts on the current Item: the own guild sends an event
 * that asks for the info tab, another one has its profile opened by the guild service.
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
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Guilds.Ui.Search;

/// <summary>A guild in the search. A press leads to its profile; for the own guild, to its tab.</summary>
sealed class GuildSearchItemView : ListCell<GuildSearchParam>
{
    readonly CustomizableEmblem emblem = new(93);
    readonly LevelDisc level = new(45);
    readonly CountryFlagLoader flag = new(57);
    readonly Label name = new() { Style = TextStyles.Heading with { Align = TextAlign.Left }, MaxLines = 1, Grow = 1 };
    readonly MemberCountFact members = new() { Width = 240 };
    readonly GuildFact joinPolicy = new("unlock", "guildForm.joinPolicy") { Width = 330 };
    /// <summary>
    /// Lets presses through to the PressArea around it, so the whole row reacts.
    /// </summary>
    readonly Panel plate = new() { BlocksPointer = false, Padding = new(21, 0, 27, 0) };

    public GuildSearchItemView()
    {
        Height = 117;
        plate.Add(new Row
        {
            Spacing = 24,
            Children =
            [
                new UiNode { AlignY = Align.Center, Children = [emblem, level] },
                flag, name, members, joinPolicy, new SignView(SignShape.Right, Palette.Blue, 42),
            ],
        });
        Children = [new PressArea { ActionAsync = OnGuildItemButtonClickedAsync, Children = [plate] }];
    }

    /// <summary>
    /// Without a guild the right side is null and equals no id, so this is false. It is worked out
    /// at each use: after the player joins or leaves a guild, a press follows at once, but the
    /// plate's style waits for the next Fill.
    /// </summary>
    bool IsOwnGuild => Item.GuildId == Get<IGuildService>().CurrentGuild?.GuildId;

    /// <summary>
    /// The cell still holds the values of the guild it showed before, so whatever depends on the
    /// guild must be set here, including the plain style for guilds that aren't the own.
    /// </summary>
    protected override void Fill(GuildSearchParam guild)
    {
        plate.Style = IsOwnGuild ? Plates.ChosenCard : Plates.Card;
        level.Level = guild.Level;
        members.Show(guild.MemberCount, guild.MemberLimit);
        name.Text = guild.Name;
        flag.SetFlag(guild.CountryCode);
        emblem.Setup(guild.GuildVisualParam);
        joinPolicy.Shows = Get<IBalancingDataService>().Current.Guild.JoinPolicyText(guild.JoinPolicy);
        joinPolicy.Icon = guild.JoinPolicy.Icon();
    }

    async Task OnGuildItemButtonClickedAsync()
    {
        // The own guild needs no request, only a change of tab.
        if (IsOwnGuild) Stage.Events.SendEvent(new GuildDialogTabSwitchRequestedEvent(GuildDialogTabType.Info));
        else await Get<IGuildService>().OpenGuildProfileAsync(Item.GuildId);
    }
}
