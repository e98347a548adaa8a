/*
 * Checks helpers on message lists and guild projects: a sort that keeps the order of equals, a
 * search by condition, and what a project reports with and without an activation.
 */
using Google.Protobuf.Collections;

namespace Kestrel.Tidewood.Protocol.Tests;

public sealed class MessageExtensionsTests
{
    [Fact]
    public void Sorting_keeps_equal_elements_in_their_order()
    {
        RepeatedField<string> words = ["pear", "fig", "plum", "nut"];
        // Sorts the list in place by length alone, so fig and nut tie, as do pear and plum, and
        // each pair must keep its order. The first word of four letters is then at index 2.
        words.Sort((a, b) => a.Length - b.Length);
        Assert.Equal("fig nut pear plum", string.Join(' ', words));
        Assert.Equal(2, words.FindIndex(word => word.Length == 4));
        Assert.Equal(-1, words.FindIndex(word => word == ""));
    }

    [Fact]
    public void A_guild_project_counts_as_queued_only_with_an_activation_without_end()
    {
        var project = new GuildProjectParam { BalancingId = 7 };
        // Without an activation the level falls back to 1 and the saved text is empty; with one,
        // the text starts with the BalancingId, 7.
        Assert.Equal((false, 1, ""), (project.IsQueued(), project.DifficultyLevel(), project.GetSaveStringValue()));
        project.Activation = new() { DifficultyLevel = 3 };
        Assert.Equal((true, 3, "7-0"), (project.IsQueued(), project.DifficultyLevel(), project.GetSaveStringValue()));
        Assert.False(project.TryGetGuildProjectTasks(out _));
    }
}
