using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Island.Ui.BuildMenu;

/// <summary>Says "New!" at the corner of something.</summary>
public sealed class NewBadge : Panel
{
    readonly Localizer label = new("build.new");

    public NewBadge()
    {
        Style = Plates.Alert;
        Height = 45;
        Padding = new(15, 0);
        Align = Align.Start;
        BlocksPointer = false;
        TextStyle = TextStyles.On(Palette.Red, 24);
        Children = [label];
    }

    /// <summary>Of what the player owns already, the only news is that more may be built.</summary>
    public void SetOwned(bool isOwned) =>
        label.Shows = LocalizerParams.CreateText(isOwned ? "build.newLimit" : "build.new");
}
