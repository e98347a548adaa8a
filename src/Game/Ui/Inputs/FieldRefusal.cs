using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Ui.Inputs;

/// <summary>Why a field's text was refused, on a dark plate. It pops up anew each time.</summary>
sealed class FieldRefusal : Panel
{
    readonly Localizer reason = new() { Style = TextStyles.On(Palette.Ink, 30) };

    public FieldRefusal()
    {
        AlignX = Align.Center;
        Style = Plates.Badge with { Colors = Palette.Ink.WithAlpha(235), Radius = 27 };
        Padding = new(24, 6);
        BlocksPointer = false;
        Children = [reason];
    }

    public void Show(LocalizerParams why)
    {
        reason.Shows = why;
        Active = true;
        Tween.Scale(this, 1, .35f, Ease.OutBack, from: .6f);
    }
}
