using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Engine.Ui.Pointer;
using Kestrel.Tidewood.Engine.Ui.Widgets;

namespace Kestrel.Tidewood.Game.Ui.Displays;

/// <summary>A text that people who need help are asked for: a click copies it.</summary>
sealed class CopyLabel : Label, IClickable
{
    public CopyLabel()
    {
        BlocksPointer = true;
        Style = TextStyles.On(Palette.Blue, 24);
    }

    public void OnClick(PointerEvent pointer) => Get<IClipboard>().Write(Text.Text);
}
