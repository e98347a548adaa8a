using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;

namespace Kestrel.Tidewood.Game.Ui.Tooltips;

/// <summary>Shows one tooltip at a time. Whoever has just read one doesn't wait for the next.</summary>
sealed class TooltipService : GameService
{
    /// <summary>Seconds that a pointer rests before it asks, and in which it asks again without resting.</summary>
    const float Patience = .45f, Curiosity = .4f;

    Tooltip? asked;
    TooltipBubble? bubble;
    double lastRead = double.NegativeInfinity;

    public void Approach(Tooltip tooltip)
    {
        if (IsWithin(asked?.At, tooltip.At)) return; // The inner of two knows better.
        asked = tooltip;
        Guard.InBackground(async () =>
        {
            await Loop.Delay(Loop.Now - lastRead < Curiosity ? 0 : Patience);
            if (asked == tooltip) Show(tooltip);
        });
    }

    public void Leave(Tooltip tooltip)
    {
        if (asked == tooltip) asked = null;
        if (bubble?.Source == tooltip) Hide();
    }

    static bool IsWithin(SceneObject? inner, SceneObject outer)
    {
        for (var at = inner; at is not null; at = at.Parent)
            if (at == outer) return true;
        return false;
    }

    void Show(Tooltip tooltip)
    {
        Hide();
        if (tooltip.Explain() is not { } content) return;
        bubble = new(tooltip, content);
        Get<UiRoot>()[UiStackingCategory.InGameNotification].Add(bubble);
    }

    void Hide()
    {
        if (bubble is null) return;
        lastRead = Loop.Now;
        bubble.Leave();
        bubble = null;
    }
}
