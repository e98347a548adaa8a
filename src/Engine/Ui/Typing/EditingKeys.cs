/*
 * Turns a key stroke into a change of the editor: Strike handles deleting, selecting all and the
 * clipboard, and asks Target where another key takes the caret. The layout serves only for places
 * that depend on lines or reading direction. A key without a matching case or target changes
 * nothing.
 */
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Engine.Text;

namespace Kestrel.Tidewood.Engine.Ui.Typing;

/// <summary>What the keys of a keyboard do to a text.</summary>
sealed class EditingKeys(TextEditor editor, IClipboard clipboard)
{
    /// <summary>Passwords can't be copied or cut.</summary>
    public bool IsSecret { get; set; }

    /// <summary>A pasted text that a slow program still has to send.</summary>
    public Task<string>? LatePaste { get; private set; }

    /// <param name="layout">Tells where lines begin and end.</param>
    public void Strike(Key key, bool shift, bool control, TextLayout layout)
    {
        var caret = editor.Caret;
        switch (key)
        {
            case Key.Backspace: editor.DeleteTo(control ? editor.PreviousWord(caret) : editor.Previous(caret)); break;
            // At the end of the text with nothing selected, the key falls to the default case,
            // where Target gives null.
            case Key.Delete when caret < editor.Text.Length || editor.Start < editor.End:
                editor.DeleteTo(control ? editor.NextWord(caret) : editor.Next(caret));
                break;
            case Key.A when control: editor.Select(0, editor.Text.Length); break;
            case Key.C when control: Copy(); break;
            // The guard itself does the copying; if that is refused, nothing is cut. Inserting an
            // empty text removes the selection.
            case Key.X when control && Copy(): editor.Insert(""); break;
            case Key.V when control:
            case Key.Insert when shift: Paste(); break;
            default: if (Target(key, shift, control, layout) is { } place) editor.MoveTo(place, select: shift); break;
        }
    }

    bool Copy()
    {
        if (IsSecret || editor.Selected == "") return false;
        clipboard.Write(editor.Selected);
        return true;
    }

    void Paste()
    {
        var text = clipboard.ReadAsync();
        if (text.IsCompleted) editor.Insert(text.Result);
        else LatePaste = text;
    }

    int? Target(Key key, bool shift, bool control, TextLayout layout)
    {
        var caret = editor.Caret;
        // Without shift, Left and Right go to an edge of the selection instead of a step from the
        // caret: with 3 to 7 selected, Left gives 3.
        var hasSelection = editor.Start < editor.End && !shift;
        if (layout.IsReadFromRight) key = key switch { Key.Left => Key.Right, Key.Right => Key.Left, _ => key };
        return key switch
        {
            Key.Left when hasSelection => editor.Start,
            Key.Right when hasSelection => editor.End,
            Key.Left => control ? editor.PreviousWord(caret) : editor.Previous(caret),
            Key.Right => control ? editor.NextWord(caret) : caret < editor.Text.Length ? editor.Next(caret) : caret,
            Key.Up => Beside(layout, -1),
            Key.Down => Beside(layout, 1),
            Key.Home => control ? 0 : LineOf(layout).Start,
            Key.End => control ? editor.Text.Length : LineOf(layout).End,
            _ => null,
        };
    }

    /// <summary>
    /// Where two lines meet, the later one counts: with lines starting at 0 and 12, caret 12 is in
    /// the second.
    /// </summary>
    TextLine LineOf(TextLayout layout) => layout.Lines.Last(line => line.Start <= editor.Caret);

    /// <summary>
    /// The same place one line higher or lower; beyond the first and last line, the beginning or end.
    /// </summary>
    int Beside(TextLayout layout, int way)
    {
        var stroke = layout.CaretAt(editor.Caret);
        // One caret height from its middle: with height 30 and middle 15, up gives -15 and thus
        // the beginning of the text, down gives 45.
        var y = stroke.Center.Y + way * stroke.Height;
        return y < 0 ? 0 : y > layout.Size.Y ? editor.Text.Length : layout.IndexAt(new(stroke.X, y));
    }
}
