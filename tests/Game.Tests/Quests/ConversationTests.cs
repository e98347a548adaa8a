using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Design.Quests.Conversations;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Quests.Characters;
using Kestrel.Tidewood.Game.Quests.Conversations;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Tests.Quests;

public sealed class ConversationTests : IDisposable
{
    readonly TestIsland island = new();

    public void Dispose() => island.Dispose();

    [Theory]
    [InlineData(0, "Gladly")]
    [InlineData(1, "The roof")]
    public void Taps_finish_the_text_and_go_on_but_only_an_answer_leaves_a_choice(int answer, string reply)
    {
        var shown = Show("teaBreak");
        ReadAndGoOn("A tea set");
        ReadAndGoOn("Did somebody");
        Assert.StartsWith("Did somebody", Said.Text.Text);

        island.Player.Click(island.Player.Wait<SpeechBubble>().All<Button>().ElementAt(answer));
        ReadAndGoOn(reply);

        // The gate before the last step is closed at this level.
        ReadAndGoOn("One cup");
        Assert.True(island.Finish(shown));
        Assert.Null(island.Player.Find<ConversationDialog>());
    }

    [Fact]
    public void A_skipped_conversation_was_shown_and_one_closed_by_force_or_asked_for_twice_was_not()
    {
        var closed = Show("teaBreak");
        island.Player.Wait<ConversationDialog>();
        Assert.False(island.Finish(Show("teaBreak")));
        island.Get<IUiStackingService>().ForceClose(UiStackingCategory.Dialog);
        Assert.False(island.Finish(closed));

        var skipped = Show("teaBreak");
        island.Player.Wait<Button>(button => button.Label.Text.Text == "Skip");
        island.Player.RunFor(.3);
        island.Player.Press(Key.Escape);
        island.Player.Wait<Typewriter>(text => text is { IsWriting: false, Text.Text: not "" });
        island.Player.RunFor(.1);
        var signs = island.Player.Ui[UiStackingCategory.World];
        Assert.Equal(0, signs.Opacity);
        island.Player.Press(Key.Escape);
        Assert.True(island.Finish(skipped));
        island.Player.Until(() => signs.Opacity == 1);
    }

    [Fact]
    public void Characters_change_sides_and_leave_and_a_steps_delay_holds_taps_back()
    {
        CharacterAppearance odile = new(Character.Odile), bram = new(Character.Bram), pim = new(Character.Pim);
        var graph = new ConversationGraph(new()
        {
            Name = "odileFriend2", CanSkipConversation = false,
            Steps =
            [
                new() { Says = odile, Characters = [odile, bram] },
                new() { Says = new(Character.Odile, CharacterEmotion.Sad), Characters = [pim, odile], SkipDelay = 5 },
            ],
        });
        var shown = island.Start(() => island.Get<IConversationService>().ShowConversationAsync(graph));
        ReadAndGoOn("I have moved");
        ReadAndGoOn("In ink");
        island.Player.Press(Key.Escape);
        island.Player.RunFor(1);

        var standing = island.Player.Wait<ConversationDialog>().All<CharacterInstance>().OrderBy(one => one.Position.X);
        Assert.Equal(graph.Steps[1].Characters, standing.Select(one => one.Appearance!.Value));
        island.Player.RunFor(4);
        island.Player.Press(Key.Enter);
        Assert.True(island.Finish(shown));
    }

    [Fact]
    public void Each_of_three_speakers_has_the_name_below_them()
    {
        CharacterAppearance[] speakers = [new(Character.Odile), new(Character.Bram), new(Character.Pim)];
        var graph = new ConversationGraph(new()
        {
            Name = "teaBreak",
            Steps = [.. speakers.Select(speaker => new ConversationStep { Says = speaker, Characters = speakers })],
        });
        _ = island.Start(() => island.Get<IConversationService>().ShowConversationAsync(graph));
        foreach (var speaker in speakers)
        {
            var name = island.Player.Wait<NameTag>();
            var figure = island.Player.Wait<CharacterInstance>(one => one.Appearance == speaker);
            Assert.Equal(figure.WindowBounds.Center.X, name.WindowBounds.Center.X, tolerance: 5);
            island.Player.Press(Key.Enter);
            island.Player.RunFor(1);
            island.Player.Press(Key.Enter);
            island.Player.RunFor(.1);
        }
    }

    Typewriter Said => island.Player.Wait<Typewriter>();

    Task<bool> Show(string name) => island.Start(() => island.Get<IConversationService>().ShowConversationAsync(name));

    void ReadAndGoOn(string beginning)
    {
        island.Player.Wait<Typewriter>(text => text.Text.Text.StartsWith(beginning));
        island.Player.ClickAt(new(960, 200));
        Assert.False(Said.IsWriting);
        island.Player.RunFor(.4);
        island.Player.ClickAt(new(960, 200));
    }
}
