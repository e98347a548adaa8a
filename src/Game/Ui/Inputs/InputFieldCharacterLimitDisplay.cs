using Kestrel.Tidewood.Engine.Ui.Typing;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Ui.Inputs;

/// <summary>One of <see cref="TextField.Tools"/>: how much is typed, and how much fits.</summary>
public sealed class InputFieldCharacterLimitDisplay : Localizer
{
    public InputFieldCharacterLimitDisplay() => Style = TextStyles.Note with { EvenDigits = true };

    /// <summary>Below this share of what fits it shows nothing.</summary>
    public float VisibleFrom { get; init; }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        var field = FindAbove<TextField>()!;
        Watch(field.Typed, text => Shows = text.Length < VisibleFrom * field.Limit
            ? null
            : LocalizerParams.CreateText("input.limit", text.Length, field.Limit));
    }
}
