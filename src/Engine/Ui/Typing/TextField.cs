using System.Numerics;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Engine.Text;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Pointer;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;

namespace Kestrel.Tidewood.Engine.Ui.Typing;

/// <summary>
/// A place to type. Enter submits; where lines are allowed, Shift and Enter begin a new one, as does Enter alone where
/// nothing is submitted. Tab leads to the next.
/// </summary>
public class TextField : UiNode, IPressable, IDraggable, IKeyReader
{
    /// <summary>Seconds and window pixels between the two halves of a double click, at most.</summary>
    const float DoubleClick = .35f, SamePlace = 8;

    readonly TextEditor editor = new();
    readonly Value<string> text = new("");
    readonly TypedText typed;
    readonly UiNode paper;
    readonly Row row;
    Label hint = "";
    (double Time, Vector2 Place) lastPress = (double.MinValue, default);
    bool isSubmitting;

    public TextField()
    {
        Height = 78;
        Padding = new(24, 12);
        BlocksPointer = true;
        TextStyle = TextStyles.Body with { Align = TextAlign.Left };
        paper = new() { Grow = 1, Children = [hint, typed = new(editor)] };
        Children = [row = new() { Spacing = 12, Children = [paper] }];
    }

    /// <summary>Setting it notifies the listeners; <see cref="SetTextWithoutNotify"/> doesn't.</summary>
    public string Text
    {
        get => editor.Text;
        set => Edit(() => editor.Set(value));
    }

    /// <summary>Shown while the field is empty.</summary>
    public Label Hint
    {
        init
        {
            hint.Destroy();
            hint = value;
            hint.Style = TextStyle! with { Color = Palette.InkSoft };
            hint.MaxLines = 1;
            hint.Opacity = .8f;
            hint.Margin = new(6, 0, 0, 0); // Clear of the caret.
            paper.Insert(0, hint);
        }
    }

    /// <summary>
    /// At its end, such as a <see cref="ClearInputButton"/> or a <see cref="TogglePasswordInputButton"/>.
    /// </summary>
    public IReadOnlyList<UiNode> Tools { init { foreach (var tool in value) row.Add(tool); } }

    /// <summary>Follows every change of the text, typed or set by code.</summary>
    public IValue<string> Typed => text;

    /// <summary>The maximum number of characters.</summary>
    public int Limit { get => editor.Limit; set => editor.Limit = value; }

    public bool AllowsLines { get => editor.AllowsLines; init => editor.AllowsLines = value; }

    /// <summary>Shows dots instead of letters.</summary>
    public bool IsPassword
    {
        get => typed.IsSecret;
        set
        {
            typed.IsSecret = value;
            if (IsEnabled) typed.Show();
        }
    }

    public bool HasFocus => typed.HasCaret;

    /// <summary>In window pixels. None for a password: an input method would show it.</summary>
    public Rect? Caret => HasFocus && !IsPassword ? typed.Caret : null;

    /// <summary>Called after each change.</summary>
    public Action<string>? Changed { get; set; }

    public Action<bool>? FocusChanged { get; set; }

    /// <summary>Enter is ignored until this task has ended.</summary>
    public Func<string, Task>? SubmittedAsync { get; set; }

    public void SetTextWithoutNotify(string shown)
    {
        editor.Set(shown);
        Show();
    }

    /// <summary>It takes the keys from now on.</summary>
    public void ActivateInputField()
    {
        if (HasFocus) return;
        typed.HasCaret = true;
        Get<UiPointer>().Focus(this);
        Show();
        FocusChanged?.Invoke(true);
    }

    /// <summary>What is typed next replaces the text.</summary>
    public void SelectAll()
    {
        editor.Select(0, Text.Length);
        Show();
    }

    /// <summary>Ends the editing; what is selected stays selected.</summary>
    public void DeactivateInputField()
    {
        if (HasFocus) Get<UiPointer>().Focus(null);
    }

    public void OnFocusLost()
    {
        typed.HasCaret = false;
        Show();
        FocusChanged?.Invoke(false);
    }

    public void OnPress(PointerEvent pointer)
    {
        ActivateInputField();
        editor.MoveTo(typed.IndexAt(pointer.Position));
        var now = Stage.Loop.Now;
        var place = pointer.Position;
        if (now - lastPress.Time < DoubleClick && Vector2.Distance(place, lastPress.Place) < SamePlace) SelectWord();
        lastPress = (now, place);
        Show();
    }

    public void OnRelease(PointerEvent pointer) { }

    public bool OnDragBegin(PointerEvent pointer) => true;

    public void OnDrag(PointerEvent pointer)
    {
        editor.MoveTo(typed.IndexAt(pointer.Position), select: true);
        Show();
    }

    public void OnDragEnd(PointerEvent pointer) { }

    public bool OnKeys(InputState input)
    {
        if (!HasFocus) return false;
        var keys = new EditingKeys(editor, Get<IClipboard>()) { IsSecret = IsPassword };
        Edit(() =>
        {
            if (input.Typed != "") editor.Insert(input.Typed);
            foreach (var key in input.Strokes)
            {
                if (key is not (Key.Enter or Key.PadEnter)) keys.Strike(key, input.Shift, input.Control, typed.Layout);
                else if (AllowsLines && (input.Shift || SubmittedAsync is null)) editor.Insert("\n");
                else Guard.InBackground(SubmitAsync);
            }
        });
        if (keys.LatePaste is { } late) Guard.InBackground(() => InsertAsync(late));
        if (input.WasPressed(Key.Tab)) TabOrder.FocusNext(FindAbove<View>() ?? Parent!, this, backwards: input.Shift);
        return true;
    }

    protected override void OnEnabled() => Show();

    protected override Picture? Look(int width, int height) =>
        new Plate(width, height, HasFocus ? Plates.FocusedField : Plates.Field);

    async Task InsertAsync(Task<string> late)
    {
        var added = await late;
        if (HasFocus) Edit(() => editor.Insert(added));
    }

    async Task SubmitAsync()
    {
        if (isSubmitting || SubmittedAsync is null) return;
        isSubmitting = true;
        try
        {
            await SubmittedAsync(Text);
        }
        finally
        {
            isSubmitting = false;
        }
    }

    void SelectWord()
    {
        var start = editor.PreviousWord(editor.Caret);
        editor.Select(start, editor.NextWord(start));
    }

    void Edit(Action change)
    {
        var before = editor.Text;
        change();
        Show();
        if (editor.Text != before) Changed?.Invoke(editor.Text);
    }

    void Show()
    {
        hint.Active = editor.Text == "";
        hint.AlignY = AllowsLines ? Align.Start : Align.Stretch;
        text.Current = editor.Text;
        if (!IsEnabled) return;
        typed.Show();
        Repaint();
    }
}
