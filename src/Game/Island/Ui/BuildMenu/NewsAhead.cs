using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;

namespace Kestrel.Tidewood.Game.Island.Ui.BuildMenu;

/// <summary>Lies over the build menu's row, and tells at its end that something new waits farther on.</summary>
sealed class NewsAhead : UiNode, IUpdated
{
    readonly ConstructionBuildingScroller row;
    readonly NewBadge badge = new() { AlignX = Align.End, AlignY = Align.Center, Active = false };

    public NewsAhead(ConstructionBuildingScroller row)
    {
        this.row = row;
        Children = [badge];
    }

    public void Update(float delta)
    {
        var status = Get<IBuildingSeenStatusService>();
        badge.Active = row.IsEnabled && Enumerable.Range(0, row.Items.Count).Any(index =>
            row.SideOf(index) > 0 && status.ShouldBuildingBeMarkedAsUnseen(row.Items[index].Building));
    }
}
