/*
 * Shows a guild's emblem and name with buttons to open its profile, decline or accept. Show copies
 * the guild's id and name into fields, and the buttons read those fields when pressed, so they act
 * on the message shown last. The guild service does the work behind all three buttons.
 */
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Text;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Guilds;
using Kestrel.Tidewood.Game.Profile.Pictures;
using Kestrel.Tidewood.Game.Progression.Names;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;
using static Kestrel.Tidewood.Game.Ui.Localization.LocalizerParams;

namespace Kestrel.Tidewood.Game.Inbox.Ui.Messages;

/// <summary>An invitation, or the yes to an application. The guild service asks, decides and deletes.</summary>
sealed class GuildInviteMessageContentDisplay : AMessageContentDisplay<GuildInviteMessage>
{
    readonly CustomizableProfilePicture emblem = new(114);
    readonly Localizer name = new() { Style = TextStyles.Heading with { Align = TextAlign.Left }, Grow = 1 };
    /// <summary>
    /// Set by Show together with guildName. The button lambdas capture this object and not the
    /// values, so they need no rewiring when another message is shown.
    /// </summary>
    long guildId;
    string guildName = "";

    public GuildInviteMessageContentDisplay() : base(GuildInviteMessage.CreateReadMessage)
    {
        Picture.Add(emblem);
        var profile = new Button
        {
            Icon = "guild", Label = new Localizer("letters.invitation.profile"),
            ActionAsync = () => Guilds.OpenGuildProfileAsync(guildId),
        };
        Body.Add(new Panel
        {
            Style = Plates.Tray, Padding = new(30, 18), Children = [new Row { Children = [name, profile] }],
        });
        Buttons.Add(new Button
        {
            Label = new Localizer("letters.invitation.decline"), Colors = Palette.Red, MinWidth = 270,
            ActionAsync = () => Guilds.DeclineInvitationAsync(guildId, guildName),
        });
        // Accepting also passes the message id, which declining does not.
        Buttons.Add(new Button
        {
            Label = new Localizer("letters.invitation.accept"), Colors = Palette.Orange, MinWidth = 270,
            ActionAsync = () => Guilds.AcceptInvitationAsync(guildId, guildName, ShownMessageId),
        });
    }

    IGuildService Guilds => Get<IGuildService>();

    protected override void Show(GuildInviteMessage message)
    {
        // The guild's name and emblem are packed as a serialized protobuf message inside the
        // title, while its id comes from the body. Parsing comes first, so malformed bytes throw
        // before a field or widget has changed.
        var guild = InboxMessageGuildInvitationTitleParam.Parser.ParseFrom(message.Title.TitleProtoMessage);
        guildId = message.Body.GuildId;
        guildName = guild.GuildName;
        emblem.Setup(guild.GuildVisualParam);
        name.Shows = CreateUnlocalizedPlainText(guildName);
        // An accepted application names the inviter as well as the guild; other message types take
        // the invitation text with the guild alone.
        Description.Shows = message.Title.MessageType == InboxMessageType.GuildInvitationFromApplication
            ? CreateText("letters.application.text", PlayerNames.ToText(message.Body.InviterName), name.Shows)
            : CreateText("letters.invitation.text", name.Shows);
    }
}
