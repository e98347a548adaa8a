/*
 * Drives the inbox dialog through its widgets on a test island, then checks what the player sees
 * and what the services hold. The constructor enters a fresh island for each test. Send has the
 * server post a letter with wheat, Open clicks the HUD button, Select clicks a title, and Control
 * finds a widget by its text key. Between these steps the tests run the player for short spans, so
 * that the dialog can catch up before it is looked at.
 */
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Inbox;
using Kestrel.Tidewood.Game.Inbox.News;
using Kestrel.Tidewood.Game.Inbox.Ui;
using Kestrel.Tidewood.Game.Inbox.Ui.Messages;
using Kestrel.Tidewood.Game.Tests.Island;
using Kestrel.Tidewood.Game.Ui.Elements;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Tests.Inbox;

public sealed class InboxDialogTests : IDisposable
{
    readonly TestIsland island;
    /// <summary>
    /// Last argument of the latest link call, written by the callback in the constructor and
    /// awaited by the browser test.
    /// </summary>
    string opened = "";

    /// <summary>
    /// The link callback stores its last argument in a field, so a test can see which address was
    /// asked for without launching anything.
    /// </summary>
    public InboxDialogTests() => island = new TestIsland(sample: 8, configure: options => options with
    {
        Links = new((_, arguments) => Task.FromResult((opened = arguments[^1]) != "")),
    }).Enter();

    IInboxService Inbox => island.Get<IInboxService>();

    public void Dispose() => island.Dispose();

    [Fact]
    public void A_claim_whose_answer_is_lost_pays_once_and_then_the_letter_can_go()
    {
        var letter = Send(wheat: 7);
        var before = island.Amount("wheat");
        Open();
        Select(letter);
        // The letter still holds its wheat, so it can't be deleted yet.
        Assert.False(island.Player.Wait<DeleteMessageButton>().IsAvailable);

        island.LoseAnswer(() => island.Player.Click(Control("inbox.claim")!));
        island.Player.Until(() => Control("inbox.claimed") is not null);
        // Exactly 7 more: a claim that was repeated after the lost answer and paid twice would
        // give 14.
        Assert.Equal(before + 7, island.Amount("wheat"));

        // The first round cancels and the second confirms. The second can find the delete button
        // only if cancelling left the letter in place.
        foreach (var answer in new[] { "dialogs.cancel", "inbox.delete.yes" })
        {
            island.Player.RunFor(2);
            island.ClickSettled<DeleteMessageButton>();
            var question = island.Player.Wait<ConfirmInboxMessageDeletion>();
            island.Player.RunFor(.5);
            island.Player.Click(question.FindControl(answer)!);
        }
        island.Player.Until(() => Inbox.FindTitle(letter) is null);
        Assert.Null(island.Player.Find<ASpecificInboxMessageContentDisplay>());
        Assert.Equal(1, Inbox.GetUnreadMessageCount()); // The welcome letter.
    }

    [Fact]
    public void A_letter_calls_the_island_by_its_name()
    {
        // With TextIsLocaKey, HardCodedText holds a localization key, and the island's name has to
        // be filled in when that key is localized.
        var text = CompensationTypeConfig.Description(new()
        {
            CompensationType = CompensationType.TextIsLocaKey, HardCodedText = "navigation.exit.text",
        });
        Assert.StartsWith("Home Island will", island.Get<ILocalizationService>().Localize(text).Text);
    }

    [Fact]
    public void A_present_that_was_left_in_a_letter_stays_in_sight()
    {
        var button = island.Player.Wait<InboxHudButton>();
        Open();
        // ToList fixes the list beforehand, so that opening letters can't disturb the loop.
        foreach (var letter in Inbox.GetInboxMessageTitles(Inbox.IsListed).ToList())
        {
            // Checked before each selection: as long as a listed letter is still to be opened, the
            // HUD button shows no gift. It has to appear after the last one.
            Assert.False(ShowsGift());
            Select(letter.MessageId);
        }
        island.Player.Until(ShowsGift);

        island.Player.Click(Control("inbox.claim")!);
        island.Player.Until(() => !ShowsGift());

        bool ShowsGift() => button.All<IconView>().Any(icon => icon.Icon == "gift");
    }

    [Fact]
    public void Late_answers_leave_the_buttons_with_the_letter_that_is_shown()
    {
        var (first, second, third) = (Send(wheat: 1), Send(wheat: 2), Send(wheat: 3));
        Open();
        // The second letter is opened now so that its contents are known before the wire goes
        // silent. The third stays unopened, so its contents have to come late.
        Select(second);
        Select(first);

        island.Wire.IsSilent = true;
        // Switched off while no answers come and on again after Restore, so that the steps between
        // run with requests outstanding.
        island.Player.WaitsForOutsideWork = false;
        island.Player.Click(Control("inbox.claim")!);
        island.Player.RunFor(.2);
        Select(third);
        Assert.Null(Control("inbox.claim"));
        Select(second);
        island.Wire.Restore();
        island.Player.WaitsForOutsideWork = true;
        // The third letter's answer arrives while the second is shown, and must not take over the
        // claim button.
        island.Player.Until(() => Inbox.FindTitle(third)!.IsRead);

        island.Player.Click(Control("inbox.claim")!);
        island.Player.Until(() => Control("inbox.claimed") is not null);
        var claimed = Inbox.GetInboxMessageTitles(
            title => title.AttachmentState == InboxMessageAttachmentStateType.CollectedAttachments);
        // The last click has to claim the second letter. A button bound to the late answer would
        // have claimed the third.
        Assert.Equal([first, second], claimed.Select(title => title.MessageId));
    }

    [Fact]
    public void A_letter_of_an_unknown_type_leaves_no_other_open_below_its_title()
    {
        Open();
        // A readable letter is opened first, so that there is a delete button that could wrongly
        // stay behind.
        Select(Send(wheat: 1));
        island.Player.Wait<DeleteMessageButton>();
        Inbox.AddOrUpdateInboxMessageTitles([new() { MessageId = 99, MessageType = (InboxMessageType)99 }]);

        Select(99);

        Assert.Null(island.Player.Find<DeleteMessageButton>());
        // Another arrival changes the list while the unreadable letter is selected, and the notice
        // has to outlast that.
        Send(wheat: 2);
        island.Player.RunFor(.5);
        Assert.True(island.Player.Wait<InboxContentInfoText>().IsEnabled); // It says that this one can't be read.
        island.Errors.Clear();
    }

    [Fact]
    public void News_count_as_read_once_their_tab_has_been_open_for_a_second()
    {
        var blog = island.Get<IBlogService>();
        var dialog = Open();
        // Half a second on the news tab leaves the one item unread, and one and a half bring the
        // count to 0. The 2 seconds on the inbox tab would let a timer that ran on after .5
        // finish, so the 1 also shows that leaving stops it.
        foreach (var (seconds, unread) in new[] { (.5, 1), (1.5, 0) })
        {
            dialog.ShowTab(InboxDialogTabType.News);
            island.Player.RunFor(seconds);
            island.Player.Wait<Label>(label => label.Text.Text == "The fish are back");
            dialog.ShowTab(InboxDialogTabType.Inbox);
            island.Player.RunFor(2);
            Assert.Equal(unread, blog.UnreadNewsCount);
        }
    }

    [Fact]
    public void News_that_dont_arrive_can_be_read_in_the_browser()
    {
        island.Wire.Say("<articles", of: "<article>");
        Open().ShowTab(InboxDialogTabType.News);
        island.Player.Until(() => Control("news.browser") is not null);
        island.Player.RunFor(.5);
        island.Player.Click(Control("news.browser")!);
        island.Player.Until(() => opened.EndsWith("/news"));
        island.Errors.Clear();
    }

    [Fact]
    public void Only_https_links_of_the_news_are_offered()
    {
        var article = Assert.Single(NewsArticle.Parse("""
            <article><h2>Salt &amp; tar</h2><p>See <a href="https://example.org/a">this</a>,
            not <a href="file:///etc/passwd">that</a>.</p></article>
            """));

        // The entity is decoded, the line break becomes a space, and the words of the refused link
        // stay in the paragraph although its address is dropped.
        Assert.Equal(("Salt & tar", "See this, not that."), (article.Heading, Assert.Single(article.Paragraphs)));
        Assert.Equal([("this", "https://example.org/a")], article.Links);
    }

    /// <summary>
    /// Returns the id from the server's answer, by which Select and FindTitle find the letter
    /// again.
    /// </summary>
    long Send(int wheat) => island.Ask(new SendInboxMessageCheatRequest
    {
        MessageType = InboxMessageType.ShipCompletedMessage, AttachmentItem = { TestIsland.Item("wheat", wheat) },
    }).MessageId;

    InboxDialog Open()
    {
        island.ClickSettled<InboxHudButton>();
        island.Player.RunFor(1);
        return island.Player.Wait<InboxDialog>();
    }

    void Select(long letter)
    {
        island.Player.Click(island.Player.Wait<InboxTitleCellView>(cell => cell.Item?.MessageId == letter));
        island.Player.RunFor(.5);
    }

    /// <summary>
    /// Null if no such control is there, which some tests check for; those that click rely on its
    /// presence.
    /// </summary>
    UiNode? Control(string text) => island.Player.Ui.FindControl(text);
}
