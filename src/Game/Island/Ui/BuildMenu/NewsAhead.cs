/*
 * Polls the scroller at each update and shows a sign while an unseen building lies where SideOf
 * gives a positive number. The display and the click share one search, so a click goes to the
 * first such building in the order of the row's items.
 */
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;

namespace Kestrel.Tidewood.Game.Island.Ui.BuildMenu;

/// <summary>Tells beside the build menu's scroll bar that something new waits farther on. A click goes there.</summary>
sealed class NewsAhead : UiNode, IUpdated
{
    readonly ConstructionBuildingScroller row;
    readonly PressArea sign = new()
    {
        AlignX = Align.End, AlignY = Align.Center, Active = false,
        Children =
        [
            new Row { Spacing = 6, Children = [new NewBadge(), new SignView(SignShape.Right, Palette.Red, 36)] },
        ],
    };

    public NewsAhead(ConstructionBuildingScroller row)
    {
        this.row = row;
        Children = [sign];
        // Searches again at the click, so a building seen since the last update can't be the
        // target. With nothing left ahead, the click does nothing.
        sign.ActionAsync = () => FindAhead() is { } news ? row.JumpToBuildingAsync(news.Id) : Task.CompletedTask;
    }

    public void Update(float delta) => sign.Active = row.IsEnabled && FindAhead() is not null;

    BuildingType? FindAhead()
    {
        var status = Get<IBuildingSeenStatusService>();
        return row.Items.Where((entry, index) =>
            row.SideOf(index) > 0 && status.ShouldBuildingBeMarkedAsUnseen(entry.Building)).FirstOrDefault()?.Building;
    }
}
