using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;

namespace Kestrel.Tidewood.Game.Island.Ui.BuildMenu;

/// <summary>Tells beside the build menu's scroll bar that something new waits farther on.</summary>
sealed class NewsAhead : UiNode, IUpdated
{
    readonly ConstructionBuildingScroller row;
    readonly Row sign = new()
    {
        AlignX = Align.End, AlignY = Align.Center, Spacing = 6, Active = false,
        Children = [new NewBadge(), new SignView(SignShape.Right, Palette.Red, 36)],
    };

    public NewsAhead(ConstructionBuildingScroller row)
    {
        this.row = row;
        Children = [sign];
    }

    public void Update(float delta)
    {
        var status = Get<IBuildingSeenStatusService>();
        sign.Active = row.IsEnabled && Enumerable.Range(0, row.Items.Count).Any(index =>
            row.SideOf(index) > 0 && status.ShouldBuildingBeMarkedAsUnseen(row.Items[index].Building));
    }
}
