/*
 * Registers gallery scenes under "membership/", each of which opens one view. Plain scenes only
 * build their view, outsider scenes leave the current guild first, and leader scenes make sure the
 * player is in a guild founded here. Founding and leaving go through the real services, after
 * which a leader scene puts sample members, a help request and inbox entries into the client's
 * services. The scenes share the player's one guild, so opening an outsider scene makes the next
 * leader scene found another.
 */
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Guilds.Emblems;
using Kestrel.Tidewood.Game.Guilds.Membership;
using Kestrel.Tidewood.Game.Guilds.Ui.Forms;
using Kestrel.Tidewood.Game.Guilds.Ui.Invitations;
using Kestrel.Tidewood.Game.Guilds.Ui.Members;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Ui.Dialogs;
using Kestrel.Tidewood.Protocol;

using static Kestrel.Tidewood.Game.Ui.Localization.LocalizerParams;

namespace Kestrel.Tidewood.Game.Guilds.Ui;

/// <summary>Gallery scenes. The guild is a real one; its members and its inbox are made up on the client.</summary>
sealed class GuildUiScenes(GameSetup game)
{
    const string GuildName = "Salty Gulls", Description = "Early boats, late breakfasts. We help with every crate, "
        + "and nobody minds if you are away for a week.";

    /// <summary>
    /// Members counts up from here, 900_001 to 900_008, and Invitation starts 100 higher, at
    /// 900_101, so that applicants and members never share an id.
    /// </summary>
    const long FirstMemberId = 900_001;

    static readonly string[] Names = ["Marlin", "Pippa", "Old Tobias", "Saskia", "Noor", "Benedikt", "Ilse", "Yusuf"];
    /// <summary>
    /// Read with the same index as Names, so both lists must stay equally long; a name without a
    /// country makes Members throw.
    /// </summary>
    static readonly string[] Countries = ["GB", "NL", "DE", "SE", "FR", "AT", "DK", "TR"];

    /// <summary>
    /// Raised before the guild is created, so a failed attempt uses up a name too. The first guild
    /// is plain "Salty Gulls"; for the second the counter already stands at 2 when the name is
    /// built, which gives "Salty Gulls 2".
    /// </summary>
    int founded;

    IGuildService Guilds => game.Get<IGuildService>();

    IGuildMemberManagement GuildMembers => game.Get<IGuildMemberManagement>();

    int Now => game.Get<ITimeService>().CurrentUtcTimestampInt;

    GuildVisualParam Emblem => EmblemsFeature.Sample(game.Options.Design, 1);

    GuildSettings Settings =>
        new GuildSettings { Language = "en", CountryCode = "GB", MinJoinLevel = 7, Description = Description }
            .With(Emblem);

    /// <summary>
    /// The one who asks is the second sample member, so the id matches an entry that Members
    /// creates.
    /// </summary>
    OrderHelpParam HelpRequest => new()
    {
        PlayerId = FirstMemberId + 1, BalancingId = OrderboardSlotType.Ship.Value,
        Position = new() { Requirement = new() { BalancingId = game.Options.Design.Resources["bread"].Id.Value } },
    };

    public void Add()
    {
        AsOutsider("search", () => new GuildDialog(GuildDialogTabType.Search));
        AsOutsider("create", () => new GuildDialog(GuildDialogTabType.Create));
        AsOutsider("profile", () => new GuildProfileDialog { Sample = Profile() });
        AsLeader("info", () => new GuildDialog(GuildDialogTabType.Info));
        AsLeader("inbox", () => new GuildDialog(GuildDialogTabType.Inbox));
        AsLeader("edit", () => new GuildEditDialog());
        AsLeader("notice", () => new GuildLogDialogDescription { Width = 1200 });
        // Index 3 is Saskia, an ordinary member. The dialog closes itself when it can't find its
        // member, so the scene depends on AsLeader having added the samples first.
        AsLeader("role", () => new AssignRoleToMemberDialog(FirstMemberId + 3));
        Scene("found", () => new GuildCreationConfirmationDialog(GuildName, Settings));
        Scene("emblem", () => new GuildEmblemSelectionDialog(Emblem));
        Scene("hand-over", () => new GiveUpLeadershipConfirmationDialog(Names[1]));
        Scene("kick", () => new KickPlayerConfirmationDialog(Names[1]));
        Scene("country", () => new CountrySelector { Width = 600 });
        AddMessages();
    }

    void AddMessages()
    {
        var who = CreateUnlocalizedPlainText(Names[2]);
        Scene("full", () => new SingleButtonDialog("guildDialog.full"));
        Scene("level-too-low", () => new SingleButtonDialog("guildDialog.levelTooLow"));
        Scene("invitation/lowLevel", () => new InviteeLevelWarningDialog(12, 8, Names[2]));
        // Each word is both a scene name and a text key: "invite" becomes the scene
        // "membership/invitation/invite" with the texts "guildInvitation.invite". The noRoom text
        // is passed to all four.
        Each("invite acceptApplication accept full apply",
            texts => new GuildConfirmationDialog(texts, "mail", who, CreateText("guildInvitation.noRoom")));
        Each("revoke declineApplication decline",
            texts => new GuildConfirmationDialog(texts, "mail", who) { IsDestructive = true });
        Each("hasApplied limit expired pendingInvitation", texts => new SingleButtonDialog(texts, who));
        // 259_200 seconds are three days.
        Each("sent", texts => new GuildInvitationSentDialog(texts, "mail", who, seconds: 259_200));
        Each("recentlyInvited applicationAccepted applicationSent pendingApplication",
            texts => new GuildApplicationSentDialog(texts, "mail", who, seconds: 259_200));

        void Each(string names, Func<string, View> create)
        {
            foreach (var name in names.Split(' ')) Scene($"invitation/{name}", () => create($"guildInvitation.{name}"));
        }
    }

    void Scene(string name, Func<UiNode> create) => game.Scene($"membership/{name}", create);

    /// <summary>
    /// The view is built only after the leaving is done, so that it finds no current guild when it
    /// reads one.
    /// </summary>
    void AsOutsider(string name, Func<UiNode> create) => game.Scene($"membership/{name}", async () =>
    {
        await LeaveAsync();
        return create();
    });

    void AsLeader(string name, Func<UiNode> create) => game.Scene($"membership/{name}", async () =>
    {
        // A numbered guild such as "Salty Gulls 2" passes as well and is used again. Without a
        // guild the comparison yields null, which also differs from true, so one is founded.
        if (Guilds.CurrentGuild?.Name.StartsWith(GuildName, StringComparison.Ordinal) != true)
        {
            await LeaveAsync();
            // A guild that has closed keeps its name.
            await Guilds.CreateGuildAsync(founded++ == 0 ? GuildName : $"{GuildName} {founded}", Settings);
        }
        // Has to come before the samples, as they are appended to whatever member list the client
        // holds at that point.
        await Guilds.GetGuildInfoAsync();
        var guildId = Guilds.CurrentGuild!.GuildId;
        GuildMembers.SetCurrentMembers([.. GuildMembers.GetCurrentGuildMembers(), .. Members(guildId)]);
        // Counted from the merged list, so that the number shown agrees with the real and the
        // sample members together.
        Guilds.UpdateGuildMemberCount(GuildMembers.GetCurrentGuildMembers().Count);
        game.Get<IGuildHelpService>().SetOrderHelpParams([HelpRequest]);
        // The numbers 0 to 3 serve as sample index and as state value, so the four entries show
        // four different states.
        game.Get<IGuildInboxManagement>().SetUpdatedGuildInboxContent([.. Enumerable.Range(0, 4).Select(Invitation)]);
        return create();
    });

    /// <summary>
    /// Does nothing without a guild. The client forgets its guild only after the request has gone
    /// through; if sending throws, the current guild stays set.
    /// </summary>
    async Task LeaveAsync()
    {
        if (Guilds.CurrentGuild is not { } guild) return;
        await game.Get<INetworkService>().SendNetworkMessageAsync(new LeaveGuildRequest { GuildId = guild.GuildId });
        Guilds.SetCurrentGuild(null);
    }

    /// <summary>
    /// Values are spread by index to show many cases. Levels fall from 24 to 10, and donations from
    /// 4200 to 525. The last login lies 600 seconds back for index 0 and 600 * 3125 = 1,875,000
    /// seconds, about 22 days, for index 5; the remainder then starts again, which keeps the power
    /// small. Only index 4, Noor, is in probation, with 25 minutes left.
    /// </summary>
    IEnumerable<GuildMemberParam> Members(long guildId) => Names.Select((name, i) => new GuildMemberParam
    {
        GuildId = guildId, PlayerId = FirstMemberId + i, Name = name, Level = 24 - 2 * i, CountryCode = Countries[i],
        Role = i switch { 0 => GuildRoleType.CoLeader, < 3 => GuildRoleType.Deputy, _ => GuildRoleType.Member },
        Online = i % 3 == 0, LastLoginTime = Now - 600 * (int)Math.Pow(5, i % 6), Visual = Picture(i),
        GuildFundContribution = 4200 / (i + 1), ProbationTime = i == 4 ? Now + 1500 : 0,
    });

    /// <summary>
    /// Names are taken from the end, so entry 0 is Yusuf and entry 3 is Noor. The entries are 300,
    /// 9300, 36,300 and 81,300 seconds old, which makes entry 0 the newest. It also has no inviter,
    /// so its cell hides the sender.
    /// </summary>
    GuildInvitationParam Invitation(int i) => new()
    {
        PlayerId = FirstMemberId + 100 + i, PlayerName = Names[^(i + 1)], PlayerLevel = 9 + 3 * i,
        PlayerVisual = Picture(10 + i), GuildInvitationState = (GuildInvitationState)i,
        CreationTime = Now - 300 - 9000 * i * i, InviterName = i == 0 ? "" : Names[0],
    };

    /// <summary>
    /// Maps the samples of Members to the public form, which leaves out presence, donations and
    /// probation. GuildMember has no "new" before its braces, so the members are added to the
    /// collection that the response already holds.
    /// </summary>
    GuildPublicInfoResponse Profile() => new()
    {
        Guild = new()
        {
            GuildId = long.MaxValue, Name = GuildName, Level = 4, Description = Description, Language = "en",
            CountryCode = "GB", MemberCount = Names.Length, MemberLimit = 27, MinJoinLevel = 9,
            JoinPolicy = GuildJoinPolicyType.Application, GuildVisualParam = Emblem,
        },
        GuildMember =
        {
            Members(long.MaxValue).Select(member => new PublicGuildMemberParam
            {
                GuildId = member.GuildId, PlayerId = member.PlayerId, Name = member.Name, Level = member.Level,
                Role = member.Role, Visual = member.Visual, CountryCode = member.CountryCode,
            }),
        },
    };

    /// <summary>
    /// ElementAt throws when the design has too few pictures. Members uses indexes 0 to 7 and
    /// Invitation 10 to 13, so at least 14 are needed.
    /// </summary>
    PlayerVisualParam Picture(int index) => new()
    {
        ProfilePictureId = game.Options.Design.InventoryItems(InventoryGroupType.ProfilePictures).ElementAt(index).Id,
    };
}
