using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;

namespace Kestrel.Tidewood.Engine.Ui.Typing;

/// <summary>
/// One of <see cref="TextField.Tools"/>: a pencil while the field is empty, and otherwise a button that empties it.
/// </summary>
public sealed class ClearInputButton : UiNode
{
    const float Diameter = 45, SwapSeconds = .15f;

    readonly IconView editIcon = new("pencil", Diameter * .85f);
    readonly PressArea clear;

    public ClearInputButton()
    {
        (Width, Height) = (Diameter, Diameter);
        Align = Align.Center;
        var cross = new SignView(SignShape.Cross, Palette.Groove, 27);
        clear = new()
        {
            Action = () => Field.Text = "",
            Children = [new Panel { Style = Plates.Groove, Children = [cross] }],
        };
        Children = [editIcon, clear];
    }

    TextField Field => FindAbove<TextField>()!;

    protected override void OnEnabled()
    {
        var isAnimated = false;
        Watch(Field.Typed.Select(text => text != ""), hasInput =>
        {
            Show(clear, hasInput, isAnimated);
            Show(editIcon, !hasInput, isAnimated);
        });
        isAnimated = true;
    }

    /// <summary>A newer fade replaces a running one, so the last change of the text decides.</summary>
    static void Show(UiNode part, bool isShown, bool isAnimated)
    {
        part.Interactable = isShown;
        if (isAnimated) Tween.Fade(part, isShown ? 1 : 0, SwapSeconds);
        else part.Opacity = isShown ? 1 : 0;
    }
}
