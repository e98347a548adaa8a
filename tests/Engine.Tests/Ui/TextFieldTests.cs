/*
 * Drives a TextField with the keys, pointer and clipboard of a game without a window, then
 * compares its text, its callbacks and who has the keys. A test usually hands its field to Open,
 * which clicks it, and then sends strokes through Strike. xUnit makes a new instance of the class
 * for each case, so no case sees another's game or clipboard, and disposing it also fails the test
 * on a logged error.
 */
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Typing;
using Kestrel.Tidewood.Engine.Ui.Views;

namespace Kestrel.Tidewood.Engine.Tests.Ui;

public sealed class TextFieldTests : IDisposable
{
    /// <summary>
    /// A sign added here has to go into the TrimStart in Strike as well, or Enum.Parse meets it and
    /// throws.
    /// </summary>
    static readonly Dictionary<char, Key> Held = new() { ['^'] = Key.LeftControl, ['+'] = Key.LeftShift };

    readonly TestGame game = new();

    public void Dispose() => game.Dispose();

    T Open<T>(T field) where T : TextField
    {
        game.Host.Ui[UiStackingCategory.Hud].Add(new UiNode { Align = Align.Center, Width = 600, Children = [field] });
        // The click gives the field the keys. Without it the strokes that follow would not reach
        // the field.
        game.Player.Click(field);
        return field;
    }

    /// <summary>Text in quotes is typed, everything else is a key: ^ with Control, + with Shift.</summary>
    void Strike(string keys)
    {
        foreach (var stroke in keys.Split(' '))
        {
            // The line is split at spaces first, so a quoted text cannot contain one and writes _
            // instead: 'north_bay' types "north bay".
            if (stroke is ['\'', .. var text, '\'']) game.Player.Type(text.Replace('_', ' '));
            else
            {
                var held = stroke.Where(Held.ContainsKey).Select(sign => Held[sign]);
                game.Player.Press(Enum.Parse<Key>(stroke.TrimStart('^', '+')), [.. held]);
            }
        }
    }

    /// <summary>
    /// An e with a combining accent counts as one letter for the caret and for Backspace. In Hebrew
    /// text Right moves back towards the beginning, so from the end it passes the last letter.
    /// </summary>
    [Theory]
    [InlineData("'north_bay'", "north bay|")]
    [InlineData("'north' Left Left 'x'", "norx|th")]
    [InlineData("'north' Home 'x' End 'y'", "xnorthy|")]
    [InlineData("'north_bay' Backspace Left Left Delete", "north |a")]
    [InlineData("'north_bay' ^Left 'x'", "north x|bay")]
    [InlineData("'north_bay' ^Backspace", "north |")]
    [InlineData("'north_bay' Home ^Delete", "| bay")]
    [InlineData("'north' +Left +Left 'x'", "norx|")]
    [InlineData("'north' ^A 'x'", "x|")]
    [InlineData("'north' +Home Right 'x'", "northx|")]
    [InlineData("'north' +Home ^C End ^V", "northnorth|")]
    [InlineData("'north' +Home ^X ^V ^V", "northnorth|")]
    [InlineData("'north' +Home ^C End +Insert", "northnorth|")]
    [InlineData("'e\u0301a' Left Left 'x'", "x|e\u0301a")]
    [InlineData("'e\u0301a' Left Backspace", "|a")]
    [InlineData("'a🏝' Backspace 'b'", "ab|")]
    [InlineData("'שלום' Right 'x'", "שלוx|ם")]
    [InlineData("Backspace Delete Left Right ^C ^V 'x'", "x|")]
    public void Keys_edit_the_text(string keys, string expected)
    {
        var field = Open(new TextField());
        Strike(keys);
        // Typed last, the bar marks where the caret ended: after 'north' Left Left 'x' it stands
        // behind the x, which gives "norx|th".
        Strike("'|'");
        Assert.Equal(expected, field.Text);
    }

    [Fact]
    public void Only_so_much_fits_and_no_letter_is_cut()
    {
        var field = Open(new TextField { Limit = 5 });
        // The island takes two chars, so after "abcd" it would need six. It is left out whole, and
        // the x behind it stays out too, although it would have been the fifth.
        Strike("'abcd🏝x'");
        Assert.Equal("abcd", field.Text);
        // Assigned text obeys the same limit. Without AllowsLines the line break becomes a space
        // first, and "one two" is then cut to "one t".
        field.Text = "one\ntwo";
        Assert.Equal("one t", field.Text);
    }

    [Fact]
    public void Enter_submits_once_and_breaks_lines_only_with_shift()
    {
        var sent = new List<string>();
        var answer = new TaskCompletionSource();
        var field = Open(new TextField
        {
            AllowsLines = true, Height = 200,
            SubmittedAsync = text =>
            {
                sent.Add(text);
                return answer.Task;
            },
        });
        // Up and End lead to the end of the first line, hence "one!". The first plain Enter
        // submits; the second comes while the answer is still pending and does nothing.
        Strike("'one' +Enter 'two' Up End '!' Enter Enter");
        Assert.Equal(["one!\ntwo"], sent);
        answer.SetResult();
        Strike("Enter");
        Assert.Equal(2, sent.Count);
    }

    [Fact]
    public void Where_nothing_is_submitted_enter_breaks_lines()
    {
        var letter = Open(new TextField { AllowsLines = true, Height = 200 });
        Strike("'one' Enter 'two'");
        Assert.Equal("one\ntwo", letter.Text);
    }

    [Fact]
    public void The_pointer_places_the_caret_and_selects()
    {
        var field = Open(new TextField());
        var changes = new List<string>();
        // Set silently, so that the list holds just what the player's typing causes.
        field.SetTextWithoutNotify("north bay");
        field.Changed = changes.Add;
        var right = field.WindowBounds.Center;
        var left = right with { X = field.WindowBounds.X + 5 };
        game.Player.ClickAt(left);
        Strike("'>'");
        // The middle of the field lies beyond the end of this short text, so the drag selects all
        // of it and the typed word replaces it in a single change.
        game.Player.Drag(left, right);
        Strike("'all'");
        Assert.Equal([">north bay", "all"], changes);
        field.SetTextWithoutNotify("north bay");
        game.Player.RunFor(1);
        game.Player.ClickAt(left + new System.Numerics.Vector2(40, 0));
        // The second click at the same spot selects the word there, so "north" gives way and "
        // bay" stays.
        game.Player.ClickAt(left + new System.Numerics.Vector2(40, 0));
        Strike("'south'");
        Assert.Equal("south bay", field.Text);
    }

    [Fact]
    public void It_has_the_keys_until_somebody_presses_elsewhere()
    {
        var focus = new List<bool>();
        var field = Open(new TextField { FocusChanged = focus.Add });
        Assert.True(game.Host.Pointer.HasKeys);
        game.Player.ClickAt(new(10, 10));
        Assert.False(game.Host.Pointer.HasKeys);
        Strike("'x'");
        Assert.Equal("", field.Text);
        field.ActivateInputField();
        // Destroying the field while it has the keys releases them and still reports the loss,
        // which is the last false in the list.
        field.Destroy();
        game.Player.RunFor(.1);
        Assert.False(game.Host.Pointer.HasKeys);
        Assert.Equal([true, false, true, false], focus);
    }

    [Fact]
    public void Tab_leads_through_the_visible_fields_of_a_dialog()
    {
        TextField[] fields = [new(), new() { Active = false }, new(), new()];
        var form = new Form { Children = [new Column { Children = fields }] };
        game.Host.Stage.Tools.Get<IUiStackingService>().Open(form);
        // Tab visits the fields 0, 2 and 3 and then 0 again, past the inactive one; +Tab goes back
        // to 3. Arriving this way selects what is there, so d replaces a and e replaces c.
        Strike("Tab 'a' Tab 'b' Tab 'c' Tab 'd' +Tab 'e'");
        Assert.Equal(["d", "", "b", "e"], fields.Select(field => field.Text));
    }

    sealed class Form : View<bool>;

    [Fact]
    public void A_text_from_a_slow_program_comes_later_and_only_if_the_field_is_still_in_use()
    {
        var (first, second) = (new TaskCompletionSource(), new TaskCompletionSource());
        game.Screen.Clipboard.Write("bay");
        var field = Open(new TextField());
        // Holds back the clipboard's answer until the test completes the task. What is typed
        // meanwhile goes in at once, and the pasted text lands behind it, at the caret of that
        // later moment.
        game.Screen.Clipboard.Answering = first.Task;
        Strike("^V 'north_'");
        Assert.Equal("north ", field.Text);
        first.SetResult();
        game.Player.RunFor(.1);
        Assert.Equal("north bay", field.Text);

        game.Screen.Clipboard.Answering = second.Task;
        Strike("^V");
        // The field gives up the keys before the answer comes, so the second paste is dropped.
        field.DeactivateInputField();
        second.SetResult();
        game.Player.RunFor(.1);
        Assert.Equal("north bay", field.Text);
    }

    [Fact]
    public void A_password_stays_in_its_field()
    {
        game.Screen.Clipboard.Write("before");
        var field = Open(new TextField { IsPassword = true });
        Strike("'secret' ^A ^C ^X");
        // Neither copying nor cutting reaches the clipboard, and ^X doesn't remove the text
        // either.
        Assert.Equal(("secret", "before"), (field.Text, game.Screen.Clipboard.ReadAsync().Result));
    }
}
