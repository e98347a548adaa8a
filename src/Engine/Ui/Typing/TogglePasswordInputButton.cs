/*
 * A press flips IsPassword on the enclosing text field, and the icon is derived from that flag, so
 * the button keeps no state of its own.
 */
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;

namespace Kestrel.Tidewood.Engine.Ui.Typing;

/// <summary>One of <see cref="TextField.Tools"/>: shows a password, and masks it again.</summary>
public sealed class TogglePasswordInputButton : PressArea
{
    const string ShowIcon = "eyes", HideIcon = "lock";

    readonly IconView icon = new(ShowIcon, 45);

    public TogglePasswordInputButton()
    {
        Align = Align.Center;
        Children = [icon];
        Action = () =>
        {
            Field.IsPassword = !Field.IsPassword;
            UpdateIcon();
            icon.Scale = new(.3f);
            Tween.Scale(icon, 1, .25f, Ease.OutBack);
        };
    }

    /// <summary>
    /// Looked up at each use, since the constructor runs before the button has a parent.
    /// </summary>
    TextField Field => FindAbove<TextField>()!;

    protected override void OnEnabled() => UpdateIcon();

    /// <summary>
    /// Shows what a press will do: eyes while masked, lock while readable.
    /// </summary>
    void UpdateIcon() => icon.Icon = Field.IsPassword ? ShowIcon : HideIcon;
}
