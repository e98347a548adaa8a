/*
 * Lines up the sources of buff icons and moves them between a stacked and a spread state. A press
 * on the area spreads them; while they are spread, Update watches the pointer and stacks them
 * again. Both ways go through ExpandToggle, which does nothing while a tween runs.
 */
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Pointer;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Elements;

namespace Kestrel.Tidewood.Game.Progression.Buffs;

/// <summary>The icons of running bonuses. A press spreads them out, a press elsewhere stacks them.</summary>
sealed class HudBuffHandler : PressArea, IUpdated
{
    const float ShrinkSpacing = -45, ExpandSpacing = 30, ExtraHorizontalOffset = 1, TweenSeconds = .5f;

    readonly Row layout;
    readonly IReadOnlyList<AHudBuffSourceHandler> sources;
    /// <summary>
    /// isExpanding is true during the tween in either direction, also while stacking.
    /// </summary>
    bool isExpanding, wasPressedElsewhere;

    public HudBuffHandler(IEnumerable<AHudBuffSourceHandler> buffSources)
    {
        sources = [.. buffSources];
        AlignY = Align.Start;
        layout = Add(new Row { Children = sources });
        Add(new UiElementRegisterer(UiElementType.HudBuffDisplay));
        Action = () =>
        {
            if (!IsExpanded) ExpandToggle();
        };
        foreach (var source in sources) source.ActiveBuffsUpdated += UpdateHudElements;
    }

    public bool IsExpanded { get; private set; }

    public void Update(float delta)
    {
        if (!IsExpanded) return;
        var isPressed = Get<IInputService>().IsPointerPressed;
        // Tests what the previous frame stored, so it has to come before the next line overwrites
        // it. A press that begins elsewhere but is dragged onto an icon before its release doesn't
        // stack them.
        if (wasPressedElsewhere && !isPressed) ExpandToggle();
        wasPressedElsewhere = isPressed && !IsOwn(Get<UiPointer>().Over);
    }

    protected override void OnEnabled()
    {
        // A flag left set by an unfinished tween would block every later toggle.
        IsExpanded = isExpanding = false;
        Spread(0);
        SetIconsInteractable();
        UpdateHudElements();
    }

    bool IsOwn(UiNode? node) => node == this || node is not null && sources.Any(each => each.IsBuffDisplayObject(node));

    /// <summary>
    /// Not a mere count: each source also shows its icons anew. A source must not raise
    /// ActiveBuffsUpdated from within that call, or the two would call each other without end.
    /// </summary>
    void UpdateHudElements() => Interactable = sources.Sum(source => source.UpdateActiveBuffElementCount()) > 0;

    void ExpandToggle()
    {
        if (isExpanding) return;
        isExpanding = true;
        // Flips at the start of the tween, while the icons change their answer to the pointer only
        // at its end.
        IsExpanded = !IsExpanded;
        Tween.Value(this, IsExpanded ? 0 : 1, IsExpanded ? 1 : 0, TweenSeconds, Spread).OnEnd(() =>
        {
            isExpanding = false;
            SetIconsInteractable();
        });
    }

    void SetIconsInteractable()
    {
        foreach (var source in sources) source.UpdateInteractableState(IsExpanded);
    }

    /// <summary>
    /// From 0, stacked with overlapping icons at −45, to 1, spread at 30; halfway is −7.5. Sources
    /// get the same spacing as the row, so that the gaps within and between them match.
    /// </summary>
    void Spread(float share)
    {
        layout.Padding = new(0, 0, ExtraHorizontalOffset * share, 0);
        layout.Spacing = float.Lerp(ShrinkSpacing, ExpandSpacing, share);
        foreach (var source in sources) source.Spacing = layout.Spacing;
    }
}
