using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Guilds;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Typing;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Checks;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Guilds;
using Kestrel.Tidewood.Game.Guilds.Chat;
using Kestrel.Tidewood.Game.Guilds.Emblems;
using Kestrel.Tidewood.Game.Guilds.Logbook;
using Kestrel.Tidewood.Game.Guilds.Membership;
using Kestrel.Tidewood.Game.Guilds.Ui;
using Kestrel.Tidewood.Game.Guilds.Ui.Forms;
using Kestrel.Tidewood.Game.Guilds.Ui.Invitations;
using Kestrel.Tidewood.Game.Guilds.Ui.Members;
using Kestrel.Tidewood.Game.Guilds.Ui.Search;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Profile;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Game.Tests.Island;
using Kestrel.Tidewood.Game.Ui.Dialogs;
using Kestrel.Tidewood.Game.Ui.Elements;
using Kestrel.Tidewood.Game.Ui.Inputs;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Tests.Guilds;

public sealed class GuildDialogTests : IDisposable
{
    readonly TestIsland island = new(sample: 9);

    public GuildDialogTests() => island.WaitForGuilds();

    IGuildService Guilds => island.Get<IGuildService>();

    public void Dispose() => island.Dispose();

    [Fact]
    public void A_guild_is_founded_with_all_that_was_chosen_and_left_again()
    {
        using var other = new TestIsland(guestOf: island);
        other.FoundGuild("Taken");
        var dialog = Open(island);
        Assert.Equal(GuildDialogTabType.Search, dialog.OpenTab);
        Press("guildDialog.create");
        var form = island.Player.Wait<GuildForm>();
        foreach (var (name, reason) in new[] { ("Ab", "That's too short"), ("Taken", "Another guild has this name") })
        {
            Type(form.NameInput, name);
            Press("guildForm.create");
            WaitForText(reason);
            island.Player.Until(() => !form.Find<CostButton>()!.IsBusy);
        }

        Type(form.NameInput, "Salty Gulls");
        Type(form.DescriptionInput, " <b>Early</b> boats ");
        Type(form.Find<GuildRequiredLevelSelector>()!, "8");
        island.Player.Click(form.Find<GuildJoinPolicySelector>()!.Find<SignButton>()!);
        Choose(form.Find<GuildLanguageSelector>()!, "de");
        Choose(form.Find<CountrySelector>()!, CountryType.Unavailable);
        Press("emblemEditor.open");
        Step(list: 1, forwards: true);
        Press("dialogs.choose");
        island.Ask(new AddItemsCheatRequest { Item = { TestIsland.Item("coins", 400 - island.Amount("coins")) } });
        Press("guildForm.create");
        island.Player.Click(island.Player.Wait<MissingResourcesViewController>().Find<CostButton>()!);
        island.Player.Click(island.Player.Wait<GuildCreationConfirmationDialog>().Find<CostButton>()!);

        island.Player.Until(() => dialog.OpenTab == GuildDialogTabType.Info);
        var expected = new GuildSettings
        {
            Language = "de", JoinPolicy = GuildJoinPolicyType.Closed, MinJoinLevel = 8, CountryCode = "ZZ",
            Description = "<b>Early</b> boats", IconId = Id("emblemAnchor") + 1,
            BorderId = Id("emblemShield"), PatternId = Id("emblemHalves"),
            ColorId = Id("emblemSea"),
        };
        Assert.Equal(expected, GuildSettings.Of(Guilds.CurrentGuild!));
        WaitForText("<b>Early</b> boats");
        Assert.Equal([GuildDialogTabType.Info, GuildDialogTabType.Inbox, GuildDialogTabType.Search], TabsOf(dialog));

        Press("guildDialog.leave");
        Press("guild.leave.yes");
        island.Player.Wait<GuildSearchContent>();
        Assert.Equal([GuildDialogTabType.Search, GuildDialogTabType.Create], TabsOf(dialog));
    }

    [Fact]
    public void An_emblem_is_saved_at_once_and_alone_and_the_rest_only_where_it_was_changed()
    {
        island.FoundGuild();
        Open(island);
        Press("guildDialog.edit");
        var form = island.Player.Wait<GuildForm>();
        Type(form.DescriptionInput, "Not saved yet");
        Press("emblemEditor.open");
        Step(list: 3, forwards: false);
        WaitForText("Wine red opens at guild level 8");
        Press("dialogs.choose");
        Step(list: 3, forwards: true, quickPresses: 2);
        Press("dialogs.choose");

        island.Player.Until(() => Guilds.CurrentGuild!.GuildVisualParam.Color == Id("emblemSea") + 1);
        Assert.Equal("", Guilds.CurrentGuild!.Description);

        Guilds.SetCurrentGuild(new(Guilds.CurrentGuild) { MinJoinLevel = 9 }); // By another officer.
        Press("guildForm.saveChanges");
        island.Player.Until(() => form.IsDestroyed);
        Assert.Equal(("Not saved yet", 9), (Guilds.CurrentGuild.Description, Guilds.CurrentGuild.MinJoinLevel));
    }

    [Fact]
    public void The_settings_close_when_the_guild_is_lost_behind_a_choice()
    {
        island.FoundGuild();
        Open(island);
        Press("guildDialog.edit");
        var form = island.Player.Wait<GuildForm>();
        Press("emblemEditor.open");
        Guilds.SetCurrentGuild(null);
        Press("dialogs.choose");
        island.Player.Until(() => form.IsDestroyed);
    }

    [Fact]
    public void The_required_level_stays_between_the_opening_of_guilds_and_the_top()
    {
        Open(island);
        Press("guildDialog.create");
        var field = island.Player.Wait<GuildRequiredLevelSelector>();
        (string, string)[] typings = [("15", "15"), ("150", "30"), ("15x", "15"), ("1", "7"), ("x", "7"), ("x5", "7")];
        foreach (var (keys, level) in typings)
        {
            Type(field, "");
            foreach (var key in keys) island.Player.Type($"{key}");
            field.DeactivateInputField();
            Assert.Equal(level, field.Text);
        }
    }

    [Fact]
    public void A_guild_is_found_joined_and_handed_over()
    {
        island.FoundGuild();
        using var guest = new TestIsland(guestOf: island);
        guest.WaitForGuilds();
        var own = Open(island);
        Press("guildDialog.inbox");
        var dialog = Open(guest);
        guest.Player.Click(guest.Player.Wait<GuildSearchItemView>());
        Press("guildDialog.join", guest);
        Press("guild.welcome.yes", guest);
        guest.Player.Wait<GuildInfoContent>();
        Assert.Equal([GuildDialogTabType.Info, GuildDialogTabType.Search], TabsOf(dialog));
        Assert.Null(dialog.FindControl("guildDialog.edit"));

        island.Player.Until(() => Guilds.CurrentGuild!.MemberCount == 2);
        Assert.Equal(GuildDialogTabType.Inbox, own.OpenTab);
        Press("guildDialog.info");
        var newcomer = guest.Get<IPlayerService>().PlayerId.Current;
        island.Player.Wait<GuildMemberCellView>(row => row.Item.PlayerId == newcomer);
        var views = island.Get<IUiStackingService>();
        var roles = island.Start(() => views.AskAsync(new AssignRoleToMemberDialog(newcomer)));
        island.Player.Click(island.Player.Wait<AssignRoleToMemberDialog>().FindControl("guild.role.leader")!);
        Press("guildMembers.assign");
        Press("dialogs.cancel");
        Assert.True(island.Get<IGuildMemberManagement>().CanPlayerPerformAction(GuildAction.PromoteCoLeader));
        Press("guildMembers.assign");
        Press("guildMembers.handOver.yes");
        island.Finish(roles);

        guest.Player.Until(() => dialog.FindControl("guildDialog.edit") is not null);
        Assert.Contains(GuildDialogTabType.Inbox, TabsOf(dialog));
    }

    [Fact]
    public void An_application_is_new_until_it_was_seen_and_can_be_accepted()
    {
        var guildId = island.FoundGuild(policy: GuildJoinPolicyType.Application);
        using var guest = new TestIsland(guestOf: island);
        guest.WaitForGuilds();
        _ = guest.Get<IGuildService>().OpenGuildProfileAsync(guildId);
        Press("guildDialog.apply", guest);
        guest.Player.Wait<ConfirmDialog>();
        guest.Player.RunFor(.5);
        guest.Player.Press(Key.Enter);
        guest.Player.Wait<GuildApplicationSentDialog>();

        var badge = island.Player.Wait<GuildHudButton>().Find<CountBadge>(inactiveToo: true)!;
        island.Player.Until(() => badge.Count == 1);
        Open(island);
        Press("guildDialog.inbox");
        island.Player.Click(island.Player.Wait<GuildInboxCellView>().Find<PlayerProfileDialogButton>()!);
        island.Player.Wait<PlayerProfileDialog>();
        island.Player.RunFor(5);
        Assert.Equal(1, badge.Count);
        island.Player.Press(Key.Escape);
        island.Player.Until(() => badge.Count == 0);

        Press("guildInvitation.acceptApplication.yes");
        island.Player.Click(island.Player.Wait<ConfirmDialog>().FindControl("guildInvitation.acceptApplication.yes")!);
        Press("dialogs.ok");
        WaitForText("Accepted, and has yet to confirm");

        Press("dialogs.ok", guest);
        guest.Start(() => guest.Get<IGuildService>().ApplyToGuildAsync(guildId, "Salty Gulls", 0));
        Press("guildInvitation.apply.yes", guest);
        guest.Player.Wait<Label>(label => label.Text.Text == "You are invited!");
        Press("dialogs.ok", guest);
        Press("guildDialog.join", guest);
        guest.Player.Wait<WelcomeToGuildDialog>();
    }

    [Fact]
    public void An_invitee_who_found_the_guild_full_can_be_written_to()
    {
        var guildId = island.FoundGuild();
        using var guest = new TestIsland(guestOf: island);
        guest.WaitForGuilds();
        island.Ask(new GuildInvitationRequest { InvitedPlayerId = guest.Get<IPlayerService>().PlayerId.Current });
        guest.Ask(new GuildInvitationChatRequest { GuildId = guildId });

        var dialog = Open(island);
        Press("guildDialog.inbox");
        Press("guildInbox.chat");
        Type(island.Player.Wait<ChatPanel>().Find<TextField>()!, "We'll make room");
        island.Player.Press(Key.Enter);
        island.Player.RunFor(.5);
        Assert.True(dialog.Ended.IsCompleted);
        guest.Player.Until(() => guest.Get<IChatService>().GetAllChatRooms().Count == 1);
    }

    [Fact]
    public void Suggestions_come_a_page_at_a_time_and_begin_anew_after_the_last_or_in_another_language()
    {
        var design = ShippedContent.Edited("guilds", text => text.Replace("\"searchLimit\": 30", "\"searchLimit\": 1"));
        using var seeker = new TestIsland(design: design.StartingAt(9));
        using var other = new TestIsland(guestOf: seeker);
        seeker.FoundGuild("Gulls");
        other.FoundGuild("Terns");
        Open(seeker);
        Press("guildDialog.search", seeker);
        var search = seeker.Player.Wait<GuildSearchContent>();
        foreach (var name in new[] { "Gulls", "Terns", "Gulls" })
        {
            seeker.Player.Wait<GuildSearchItemView>(row => row.Item.Name == name);
            seeker.Player.Click(search.FindControl("guildDialog.search")!);
            seeker.Player.RunFor(.5);
        }

        var terns = other.Get<IGuildService>();
        other.Run(() => terns.UpdateGuildAsync(GuildSettings.Of(terns.CurrentGuild!) with { Language = "de" }));
        Choose(search.Find<SelectionField>()!, "de", seeker);
        seeker.Player.Wait<GuildSearchItemView>(row => row.Item.Name == "Terns");

        search.Find<TextField>()!.Text = "Terns";
        Choose(search.Find<SelectionField>()!, "en", seeker);
        seeker.Player.Wait<Label>(label => label.Text.Text.StartsWith("No guild of that name"));
    }

    [Fact]
    public void A_typed_notice_survives_news_of_members_until_it_is_saved()
    {
        island.FoundGuild();
        var editor = new GuildLogDialogDescription { Width = 900, Align = Align.Center };
        island.Player.Ui[UiStackingCategory.Dialog].Add(editor);
        var input = editor.Find<TextField>()!;
        Assert.Equal("", input.Text);
        Assert.Contains(input.All<Label>(), hint => hint.Text.Text.Contains("Salty Gulls"));
        Assert.Null(editor.FindControl("guildForm.save"));

        Type(input, "Sail on Sunday ");
        island.Events.SendEvent(new GuildMemberUpdatedEvent(GuildMemberUpdatedEvent.GlobalUpdateId));
        Press("guildForm.save");
        island.Player.Until(() => editor.FindControl("guildForm.save") is null);
        Assert.Equal("Sail on Sunday", Guilds.CurrentGuild!.InternalNotice);
    }

    [Fact]
    public void An_open_logbook_shows_each_new_notice_also_after_a_lost_connection()
    {
        island.FoundGuild();
        island.Start(() => island.Get<IUiStackingService>().AskAsync(Guilds.GuildLogDialogViewAsset()));
        var notice = island.Player.Wait<GuildLogDialogDescription>().Find<TextField>()!;
        Guilds.UpdateGuildAsync(GuildSettings.Of(Guilds.CurrentGuild!) with { InternalNotice = "Regatta on Friday" });
        island.Player.Until(() => notice.Text == "Regatta on Friday");

        island.Run(island.Get<IPlayerGameState>().RefreshAsync);
        Assert.Equal("Regatta on Friday", notice.Text);
    }

    [Fact]
    public void A_logbook_that_the_server_withholds_can_be_asked_for_again()
    {
        island.FoundGuild();
        island.Wire.RefuseNextCommand(CommandCode.GuildLogInfo, StatusCode.CommandFailed);
        island.Start(() => island.Get<IUiStackingService>().AskAsync(Guilds.GuildLogDialogViewAsset()));
        var log = island.Player.Wait<GuildLogScroller>(list => list.Items.Count == 1);
        Press("guildLog.more");
        island.Player.Until(() => log.Items.Count > 1, what: "the entries");
        Assert.Null(island.Player.Ui.FindControl("guildLog.more")); // There are no older ones.
    }

    [Theory]
    [InlineData(CommandCode.GuildInfo)]
    [InlineData(CommandCode.OrderHelpInfo)]
    public void A_connection_that_breaks_only_delays_the_dialog(CommandCode lost)
    {
        island.FoundGuild();
        island.Wire.LoseNextAnswer(lost);
        island.Player.Click(island.Player.Wait<GuildHudButton>());
        island.Player.Wait<GuildDialog>();
        Assert.Equal("en", Guilds.CurrentGuild?.Language);
    }

    static GuildDialog Open(TestIsland game)
    {
        game.Player.Click(game.Player.Wait<GuildHudButton>());
        return game.Player.Wait<GuildDialog>();
    }

    static IEnumerable<GuildDialogTabType> TabsOf(GuildDialog dialog) =>
        dialog.All<GuildDialogTab>().Select(tab => tab.TabType);

    void Press(string text, TestIsland? game = null)
    {
        var player = (game ?? island).Player;
        player.Until(() => player.Ui.FindControl(text) is not null, what: text);
        player.Click(player.Ui.FindControl(text)!);
        player.RunFor(.5);
    }

    void Type(TextField field, string text)
    {
        island.Player.Click(field);
        island.Player.Press(Key.A, Key.LeftControl);
        island.Player.Press(Key.Delete);
        island.Player.Type(text);
    }

    void Choose(SelectionField field, string id, TestIsland? game = null)
    {
        var player = (game ?? island).Player;
        player.Click(field);
        var choice = player.Wait<SelectionDialog>();
        player.RunFor(.5);
        choice.Find<ScrollView>()!.Scroll = 0;
        player.Click(player.Wait<ListCell<SelectionData>>(cell => cell.Item.Id == id));
        Press("dialogs.choose", game);
    }

    /// <summary>Presses an arrow of the emblem editor.</summary>
    void Step(int list, bool forwards, int quickPresses = 1)
    {
        var options = island.Player.Wait<GuildEmblemSelectionDialog>().All<GuildEmblemScrollerController>();
        var arrow = options.ElementAt(list).All<SignButton>().ElementAt(forwards ? 1 : 0);
        for (var press = 0; press < quickPresses; press++)
        {
            island.Player.Click(arrow);
            island.Player.RunFor(.13); // The button is ready again, while the list still moves.
        }
        island.Player.RunFor(.5);
    }

    void WaitForText(string text) => island.Player.Wait<Label>(label => label.Text.Text == text);

    static int Id(string resource) => TestIsland.Design.Resources[resource].Id.Value;
}
