using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;

namespace Kestrel.Tidewood.Engine.Ui.Typing;

// Small things at the end of a text field: see TextField.Tools.

/// <summary>Empties the field. It is only there while there is something to delete.</summary>
public sealed class ClearButton : PressArea
{
    public ClearButton()
    {
        (Width, Height, Align, Opacity) = (45, 45, Align.Center, 0);
        var cross = new SignView(SignShape.Cross, Palette.Groove, 27);
        Children = [new Panel { Style = Plates.Groove, Children = [cross] }];
    }

    protected override void OnEnabled()
    {
        var field = FindAbove<TextField>()!;
        Action = () => field.Text = "";
        Watch(field.Typed, text => Tween.Fade(this, text == "" ? 0 : 1, .15f));
    }
}

/// <summary>Shows a password, and hides it again.</summary>
public sealed class EyeButton : PressArea
{
    public EyeButton()
    {
        var eye = new IconView("eye", 45) { Tint = Tint.Grey };
        (Align, Children) = (Align.Center, [eye]);
        Action = () =>
        {
            var field = FindAbove<TextField>()!;
            field.IsPassword = !field.IsPassword;
            eye.Tint = field.IsPassword ? Tint.Grey : Tint.None;
        };
    }
}

/// <summary>How much is typed, and how much fits.</summary>
public sealed class CharacterCount : UiNode
{
    readonly Label count = new() { Style = TextStyles.Small with { EvenDigits = true } };

    public CharacterCount() => Children = [count];

    protected override void OnEnabled()
    {
        var field = FindAbove<TextField>()!;
        Watch(field.Typed, text => count.Text = $"{text.Length}/{field.Limit}");
    }
}
