using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;

namespace Kestrel.Tidewood.Game.Ui.Tooltips;

/// <summary>A tooltip with a picture beside its text. It is put together when it is shown.</summary>
public abstract class PictureTooltip : Row
{
    protected const float PictureSize = 96;

    protected abstract UiNode Picture { get; }

    protected abstract TooltipTitled Text { get; }

    protected override void OnCreated()
    {
        Spacing = 24;
        var picture = Add(Picture);
        picture.AlignY = Align.Start;
        Add(Text);
    }
}
