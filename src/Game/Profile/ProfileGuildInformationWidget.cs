/*
 * Shows the guild part of a profile: emblem, name, level and role, or a notice that there is no
 * guild. Both layouts are built once, and Show switches between them by the guild id. The emblem
 * and the button lead to ViewGuildAsync, which closes the profile and brings up the guild, in a
 * dialog that is already open where one fits.
 */
using Kestrel.Tidewood.Design.Guilds;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Text;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Requests;
using Kestrel.Tidewood.Game.Guilds;
using Kestrel.Tidewood.Game.Guilds.Ui;
using Kestrel.Tidewood.Game.Profile.Pictures;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Profile;

/// <summary>A player's guild and their role in it, or that they have none.</summary>
sealed class ProfileGuildInformationWidget : Panel
{
    readonly CustomizableProfilePicture emblem = new(120);
    readonly Localizer name =
        new() { Style = TextStyles.Heading with { Size = 38, Align = TextAlign.Left }, MaxLines = 1 };
    readonly Localizer level = new(), role = new();
    readonly Caption noGuild = new() { Icon = "guild", IconSize = 66, Label = new Localizer("profile.noGuild") };
    readonly Row activeGuild;
    /// <summary>
    /// Set by Show and read when the player presses the emblem or the button, so a press leads to
    /// the guild shown last.
    /// </summary>
    long guildId;

    public ProfileGuildInformationWidget()
    {
        Style = Plates.Tray;
        Height = 150;
        Padding = new(24, 0);
        TextStyle = TextStyles.Soft with { Size = 30 };
        var facts = new Row { Spacing = 30, Children = [level, role] };
        activeGuild = new()
        {
            Spacing = 24, Active = false,
            Children =
            [
                new PressArea { ActionAsync = ViewGuildAsync, Children = [emblem] },
                new Column { Grow = 1, AlignY = Align.Center, Children = [name, facts] },
                new Button
                {
                    Label = new Localizer("profile.viewGuild"), AlignY = Align.Center, ActionAsync = ViewGuildAsync,
                },
            ],
        };
        Children = [activeGuild, noGuild];
    }

    public void Show(PlayerProfileResponse profile)
    {
        guildId = profile.GuildId;
        // Ids above 0 mean a guild. The fields below are filled in either case, as the row that
        // holds them is hidden without one.
        activeGuild.Active = guildId > 0;
        noGuild.Active = !activeGuild.Active;
        name.Shows = LocalizerParams.CreateUnlocalizedPlainText(profile.GuildName);
        level.Shows = LocalizerParams.CreateText("profile.guildLevel", profile.GuildLevel);
        emblem.Setup(profile.GuildVisualParam);
        // The role's name comes from the design. A role that the design doesn't know leaves the
        // text empty instead of failing.
        var known = Get<IBalancingDataService>().Current.Guild.GetGuildRole((GuildRoleEnum)profile.GuildRole);
        role.Shows = known is null ? null : LocalizerParams.CreateText(known.NameKey);
    }

    /// <summary>Takes the profile's place. The guild's dialog or a profile that lies behind is used again.</summary>
    Task ViewGuildAsync()
    {
        // Closed before the search, so that the guild doesn't open on top of the profile it
        // replaces.
        FindAbove<View>()?.CompleteWithDefault();
        // Player profiles are left out because they implement IProfileDialog too, but would take
        // the guild's id for a player's. Views that have ended can't be used again.
        var behind = Get<IUiStackingService>().Views
            .Where(view => view is not PlayerProfileDialog && !view.Ended.IsCompleted).ToList();
        var isOwn = guildId == Get<IGuildService>().CurrentGuild?.GuildId;
        // The own guild goes to the topmost guild dialog still open, another guild to the topmost
        // guild profile. If there is none, the opener creates the right one, as it makes the same
        // distinction between own and other guilds.
        if (isOwn && behind.OfType<GuildDialog>().LastOrDefault() is { } dialog)
            return dialog.ShowGuildDialogAsync(GuildDialogTabType.Info);
        return !isOwn && behind.OfType<IProfileDialog>().LastOrDefault() is { } guildProfile
            ? Get<IPlayerRequests>().TryAsync(guildProfile.ShowProfileAsync(guildId))
            : new ProfileDialogOpener(Stage, openGuildProfile: true).ShowProfileAsync(guildId);
    }
}
