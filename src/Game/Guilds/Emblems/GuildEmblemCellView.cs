/*
 * Shows one option of an emblem part, with a tick if it is chosen and a padlock if it is locked.
 * The cell doesn't store its option: Fill receives it and asks the callbacks for its look and
 * whether its index is selected. A new choice or colour is therefore seen only when the list fills
 * the cell again.
 */
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Displays;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Guilds.Emblems;

sealed record GuildEmblemCellViewData(int ResourceId, bool IsLocked);

sealed class GuildEmblemCellView : ListCell<GuildEmblemCellViewData>
{
    const float HighlightScale = 1.2f, ScaleUpSeconds = .45f, ScaleDownSeconds = .2f;

    readonly CustomizableEmblem part = new(111);
    readonly TickBadge tick = new(42) { Margin = new(0, 9, 0, 0) };
    readonly IconView padlock = new("lock", 48) { Align = Align.End, Margin = new(0, 0, 0, 12) };
    readonly Func<int, bool> isSelected;
    readonly Func<int, GuildVisualParam> lookOf;

    /// <param name="requestSelection">Gets the option's place in the list, as does the next.</param>
    /// <param name="lookOf">The part with this id by itself, in its tint.</param>
    public GuildEmblemCellView(
        Action<int> requestSelection, Func<int, bool> isSelected, Func<int, GuildVisualParam> lookOf)
    {
        this.isSelected = isSelected;
        this.lookOf = lookOf;
        Width = 147;
        // Index is read at the moment of the press, so a reused cell reports its present place.
        Children = [new PressArea { Action = () => requestSelection(Index), Children = [part, tick, padlock] }];
    }

    protected override void Fill(GuildEmblemCellViewData option)
    {
        part.Setup(lookOf(option.ResourceId));
        part.Opacity = option.IsLocked ? .6f : 1;
        tick.Active = isSelected(Index);
        padlock.Active = option.IsLocked;
        // Both cases are needed, because a reused cell may still be enlarged from the option it
        // showed before.
        if (tick.Active) Tween.Scale(part, HighlightScale, ScaleUpSeconds, Ease.OutElastic);
        else Tween.Scale(part, 1, ScaleDownSeconds, Ease.OutSine);
    }
}
