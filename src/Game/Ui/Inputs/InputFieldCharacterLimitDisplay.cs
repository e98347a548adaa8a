using Kestrel.Tidewood.Engine.Ui.Typing;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Ui.Inputs;

/// <summary>One of <see cref="TextField.Tools"/>: how much is typed, and how much fits.</summary>
public sealed class InputFieldCharacterLimitDisplay : Localizer
{
    public InputFieldCharacterLimitDisplay() => Style = TextStyles.Note with { EvenDigits = true };

    protected override void OnEnabled()
    {
        base.OnEnabled();
        var field = FindAbove<TextField>()!;
        Watch(field.Typed, text => Shows = LocalizerParams.CreateText("input.limit", text.Length, field.Limit));
    }
}
