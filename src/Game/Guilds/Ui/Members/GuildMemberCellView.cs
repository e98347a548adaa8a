/*
 * Shows one guild member in a reusable list cell, for the own guild and for others. The
 * constructor builds the widgets and their actions, OnCreated sets the icon that is the same for
 * all members, and Fill writes a member into the cell. The role and the probation countdown share
 * one place, and ShowProbation decides which is seen. Pressing the plate opens the member's
 * profile, while the help badge calls back through the entry.
 */
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Text;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Countries;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Profile;
using Kestrel.Tidewood.Game.Profile.Pictures;
using Kestrel.Tidewood.Game.Progression.Names;
using Kestrel.Tidewood.Game.Ui.Displays;
using Kestrel.Tidewood.Game.Ui.Localization;

using static Kestrel.Tidewood.Game.Ui.Localization.LocalizerParams;

namespace Kestrel.Tidewood.Game.Guilds.Ui.Members;

/// <summary>One member. Presence, donations and wishes for help are only known within the own guild.</summary>
sealed class GuildMemberCellView : ListCell<GuildMemberEntryData>
{
    static readonly PlateStyle OwnPlate = Plates.Card with { Colors = Palette.Sky };

    static readonly TextStyle NameStyle = TextStyles.Heading with { Size = 30, Align = TextAlign.Left };

    readonly CustomizableProfilePicture picture = new(84);
    readonly LevelDisc level = new(45);
    readonly OnlineStatusDisplay online = new();
    readonly CountryFlagLoader flag = new(42) { ShouldDisableWhenUnavailable = true };
    readonly Localizer name = new() { MaxLines = 1 }, role = new() { MaxLines = 1 }, funds = new() { MaxLines = 1 };
    /// <summary>
    /// Starts hidden, as the role is what shows until Fill finds a probation that is still running.
    /// </summary>
    readonly Countdown probation = new() { MaxLines = 1, Active = false };
    readonly ItemIcon fundsIcon = new(size: 42);
    /// <summary>
    /// The plate lies inside the PressArea and mustn't keep presses from reaching it.
    /// </summary>
    readonly Panel plate = new() { BlocksPointer = false, Padding = new(15, 0, 21, 0) };
    readonly Row contribution;
    readonly Button helpBadge;

    public GuildMemberCellView()
    {
        Height = 111;
        contribution = new() { Spacing = 9, Children = [funds, fundsIcon] };
        helpBadge = new() { Icon = "box", Colors = Palette.Orange, Width = 78, Padding = new(12, 0, 0, 6) };
        helpBadge.AlignY = Align.Center;
        helpBadge.Add(new AlertBadge(36) { Margin = new(0, -6, -6, 0) });
        // Item is read at the press, so the action fits the member now shown. An entry without a
        // callback makes the press do nothing.
        helpBadge.Action = () => Item.OnHelpBadgePressed?.Invoke(Item.PlayerId, helpBadge);
        probation.Write = left => Get<ILocalizationService>()
            .Localize(CreateText("guildMembers.inProbation", CreateDurationTicking(left.TotalSeconds)));
        // Brings the role back as soon as the time is up, without waiting for the list to be
        // filled again.
        probation.Ended = () => ShowProbation(false);
        var words = new Column
        {
            Grow = 1, Gather = Align.Center,
            Children = [new Row { Spacing = 12, Children = [name, flag] }, role, probation],
        };
        plate.Add(new Row
        {
            Spacing = 21,
            Children =
            [
                new UiNode { AlignY = Align.Center, Children = [picture, level, online] },
                words, helpBadge, contribution,
            ],
        });
        Children = [new PressArea { ActionAsync = OpenPlayerProfileAsync, Children = [plate] }];
    }

    protected override void OnCreated()
    {
        // The icon comes from the game's design data and doesn't depend on the member, so it is
        // set once and not in every Fill.
        var design = Get<IBalancingDataService>().Current;
        fundsIcon.Item = design.Resources["guildFunds"].Item;
    }

    /// <summary>
    /// The same player keeps the same identity when an update brings a new entry object.
    /// </summary>
    protected override object IdentityOf(GuildMemberEntryData member) => member.PlayerId;

    /// <summary>
    /// Has to set everything that differs between members, in both directions, because the cell may
    /// still hold the looks of the one before.
    /// </summary>
    protected override void Fill(GuildMemberEntryData member)
    {
        level.Level = member.Level;
        name.Shows = PlayerNames.ToText(member.PlayerName);
        contribution.Active = member.IsOwnGuild;
        funds.Shows = member.ContributedFundAmount;
        online.Active = member.IsOwnGuild;
        // The own player is shown as online whatever the entry says.
        online.UpdateOnlineStatusDisplay(member.IsOwnPlayer || member.IsOnline, member.LastLoginTimestamp);
        picture.Setup(new ProfilePictureData(member.IsOwnPlayer, member.CustomizableProfilePictureData));
        helpBadge.Active = member.HasOpenHelpRequest;
        flag.SetFlag(member.CountryCode);
        role.Shows = member.GuildRoleLocalizerParams;
        probation.EndTimestamp = member.ProbationPeriodEndTimestamp;
        // An end of 0, meaning no probation, always lies in the past, so the role shows. An end at
        // Now + 1500 shows the countdown for 25 minutes, and an end equal to the current second
        // counts as over.
        ShowProbation(member.ProbationPeriodEndTimestamp > Get<ITimeService>().CurrentUtcTimestampInt);

        // The plain style is written too, or a cell once used for the own player would keep its
        // colours for somebody else.
        plate.Style = member.IsOwnPlayer ? OwnPlate : Plates.Card;
        var ownColor = Palette.Blue.Bottom.Shaded(.7f);
        name.Style = funds.Style = member.IsOwnPlayer ? NameStyle with { Color = ownColor } : NameStyle;
        role.Style = probation.Style = member.IsOwnPlayer ? TextStyles.Note with { Color = ownColor } : TextStyles.Note;
    }

    /// <summary>
    /// Exactly one of the two lines is active after each call, so they never stand together and
    /// never leave a gap.
    /// </summary>
    void ShowProbation(bool isInProbation)
    {
        probation.Active = isInProbation;
        role.Active = !isInProbation;
    }

    /// <summary>It takes the place of a profile that is open behind the list.</summary>
    Task OpenPlayerProfileAsync()
    {
        var views = Get<IUiStackingService>();
        // A profile in front means that one has just been opened, for instance by a second press,
        // so no other is stacked on it.
        if (views.Front is PlayerProfileDialog) return Task.CompletedTask;
        // ToList takes a copy first, since completing a dialog can change the collection that is
        // being walked through.
        foreach (var open in views.Views.OfType<PlayerProfileDialog>().ToList()) open.CompleteWithDefault();
        return new ProfileDialogOpener(Stage).ShowProfileAsync(Item.PlayerId);
    }
}
