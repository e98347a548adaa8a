using Kestrel.Tidewood.Engine.Text;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;

namespace Kestrel.Tidewood.Engine.Ui.Pointer;

/// <summary>What players know a thing by: the words and numbers on it, and the icons beside them.</summary>
static class Wording
{
    /// <summary>
    /// Without what only ticks or marks news. Empty if there is no word: pictures alone may differ in other ways.
    /// </summary>
    public static List<object> Of(UiNode thing)
    {
        List<object> said = [];
        Add(thing, said);
        return said.Exists(part => part is RichText text && text.Text.Any(char.IsLetter)) ? said : [];
    }

    /// <summary>
    /// Whether a control took the place of one that was destroyed, and nobody can tell: it says the same, and so does
    /// the row in which it stands. Of a view that has closed, nothing is known in the next one.
    /// </summary>
    public static bool IsSame(UiNode gone, UiNode now)
    {
        if (gone.Exists || gone.FindAbove<View>() is not null || gone.GetType() != now.GetType()) return false;
        var own = Of(gone);
        if (own.Count == 0) return false;
        for (UiNode? before = gone, after = now; before is not null; before = before.Parent as UiNode)
        {
            var said = Of(before);
            if (after is null || !said.SequenceEqual(Of(after))) return false;
            if (said.Count > own.Count) break;
            after = after.Parent as UiNode;
        }
        return true;
    }

    static void Add(UiNode node, List<object> said)
    {
        if (node is Label { Text: var text } and not Countdown && text.Text.Any(char.IsLetterOrDigit)) said.Add(text);
        if (node is IconView { Icon: not "" and var icon }) said.Add(icon);
        foreach (var child in node.Children)
            if (child is UiNode { Active: true } shown) Add(shown, said);
    }
}
