/*
 * Shows one placeable rune as a cell in a scrolling list, with a badge for its amount. The cell
 * keeps no selection of its own: it asks the list's owner through the callbacks in its item, both
 * when it is filled and when it is tapped. The owner must therefore refresh the list after a
 * change of selection.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;
using static Kestrel.Tidewood.Game.Ui.Localization.LocalizerParams;

namespace Kestrel.Tidewood.Game.Progression.Runes;

readonly record struct RuneItemData(
    AvailableRune AvailableRune, Action<Id<RuneType>> OnRuneSelected, Func<Id<RuneType>, bool> IsRuneSelected);

/// <summary>A rune that the player could place, and how often.</summary>
sealed class RuneItemCellView : ListCell<RuneItemData>
{
    const float HighlightScale = 1.2f, ScaleSeconds = .3f;

    readonly RuneViewHandler runeView = new(132);
    readonly Localizer amount = new();
    readonly PressArea button;

    public RuneItemCellView()
    {
        (Width, Height) = (156, 156);
        button = Add(new PressArea
        {
            Align = Align.Center, Action = OnClick, Children = [runeView, new Badge(amount) { AlignY = Align.End }],
        });
    }

    Id<RuneType> Rune => Item.AvailableRune.BalancingId;

    protected override void Fill(RuneItemData item)
    {
        amount.Shows = item.AvailableRune.Amount;
        runeView.Setup(Rune, RuneBackgroundType.IconRune, RuneAnimationState.None);
        var isSelected = item.IsRuneSelected(Rune);
        Tween.Scale(this, isSelected ? HighlightScale : 1, ScaleSeconds);
        // Must follow Setup, which switches the outline off.
        runeView.OutlineSetActive(isSelected);
    }

    void OnClick()
    {
        // With every slot taken, a tap only explains why. A tap on the rune that is already chosen
        // does nothing.
        if (Get<IShrineService>().AreAllAllowedRunesActive)
            Get<IFloatingTextService>().ShowText(button, CreateText("shrine.allSet"));
        else if (!Item.IsRuneSelected(Rune)) Item.OnRuneSelected(Rune);
    }
}
