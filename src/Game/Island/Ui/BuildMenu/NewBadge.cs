using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Island.Ui.BuildMenu;

/// <summary>Says "New!" at the corner of something.</summary>
sealed class NewBadge : Panel
{
    public NewBadge()
    {
        Style = Plates.Alert;
        Height = 45;
        Padding = new(15, 0);
        Align = Align.Start;
        BlocksPointer = false;
        TextStyle = TextStyles.On(Palette.Red, 24);
        Children = [new Localizer("build.new")];
    }
}
