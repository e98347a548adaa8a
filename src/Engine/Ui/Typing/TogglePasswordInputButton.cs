using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;

namespace Kestrel.Tidewood.Engine.Ui.Typing;

/// <summary>One of <see cref="TextField.Tools"/>: shows a password, and masks it again.</summary>
public sealed class TogglePasswordInputButton : PressArea
{
    public TogglePasswordInputButton()
    {
        var eye = new IconView("eye", 45) { Tint = Tint.Grey };
        Align = Align.Center;
        Children = [eye];
        Action = () =>
        {
            var field = FindAbove<TextField>()!;
            field.IsPassword = !field.IsPassword;
            eye.Tint = field.IsPassword ? Tint.Grey : Tint.None;
        };
    }
}
