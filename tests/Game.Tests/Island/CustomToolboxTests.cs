/*
 * Checks that a toolbox finds tools by type, in the order they were added, and that a custom
 * toolbox can be laid over a regular one.
 */
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Island.Visits;

namespace Kestrel.Tidewood.Game.Tests.Island;

public sealed class CustomToolboxTests
{
    [Fact]
    public void The_first_of_a_type_is_found_and_all_of_it_are_removed()
    {
        var tools = new CustomToolbox();
        tools.AddToolRange("first", "second");
        tools.AddTool(new Version(1, 2));
        Assert.Equal("first", tools.Get<string>());

        var regular = new Toolbox();
        regular.AddTool("regular");
        // From here on the custom tools answer first, so "first" hides "regular".
        regular.SetToolbox(tools);
        Assert.Equal("first", regular.Get<string>());

        tools.RemoveTool<string>();
        var failure = Assert.Throws<InvalidOperationException>(() => tools.Get<string>());
        Assert.Equal("Tool String not found", failure.Message);
        // Removing the strings must leave tools of other types alone.
        Assert.Equal(new Version(1, 2), tools.Get<object>(typeof(Version)));
    }
}
