using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Pointer;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;

namespace Kestrel.Tidewood.Game.Ui.Tooltips;

/// <summary>Shows one tooltip at a time. Right after one has closed, the next appears without the delay.</summary>
sealed class TooltipService : GameService
{
    /// <summary>Seconds after a tooltip in which the next one shows without that delay.</summary>
    const float FollowUpTime = .4f;

    TooltipController? asked;
    TooltipBubble? bubble;
    double lastRead = double.NegativeInfinity;

    public void Approach(TooltipController tooltip)
    {
        if (IsWithin(asked?.At, tooltip.At)) return; // Of two nested objects, the inner one is explained.
        asked = tooltip;
        Guard.InBackground(async () =>
        {
            // What opens under a resting pointer wasn't asked about, and the tooltip would cover it.
            var pointer = Get<UiPointer>();
            if (!pointer.HasMoved) await Loop.Until(() => pointer.HasMoved || asked != tooltip);
            await Loop.NextFrame(); // In this frame the pointer may leave what lies around, too.
            var delay = Design.Constants.Gameplay.TooltipControllerDisplayDelaySeconds;
            await Loop.Delay(Loop.Now - lastRead < FollowUpTime ? 0 : delay);
            if (asked == tooltip) Show(tooltip);
        });
    }

    public void Leave(TooltipController tooltip)
    {
        if (bubble?.Source == tooltip && IsOnlyUnderToast(tooltip))
            Guard.InBackground(async () =>
            {
                await Loop.Until(() => !IsOnlyUnderToast(tooltip));
                if (!tooltip.IsHovered) Close(tooltip);
            });
        else Close(tooltip);
    }

    /// <summary>Until the pointer comes again: the answer to a press would lie on the explanation.</summary>
    public void MakeWay()
    {
        asked = null;
        Hide();
    }

    /// <summary>A toast slides over whatever the player is reading, and leaves by itself.</summary>
    bool IsOnlyUnderToast(TooltipController tooltip)
    {
        var pointer = Get<UiPointer>();
        return tooltip.At.IsInSight && !pointer.HasMoved
            && IsWithin(pointer.Over, Get<UiRoot>()[UiStackingCategory.InGameNotification]);
    }

    void Close(TooltipController tooltip)
    {
        if (bubble?.Source == tooltip) Hide();
        if (asked != tooltip) return;
        asked = null;
        if (Surrounding(tooltip) is { } outer) Approach(outer);
    }

    /// <summary>The explanation of what the pointer is still on after it has left something in it.</summary>
    static TooltipController? Surrounding(TooltipController inner)
    {
        for (var at = inner.At.Parent; at is not null; at = at.Parent)
            if (at.Components.OfType<TooltipController>().FirstOrDefault(outer => outer.IsHovered) is { } found)
                return found;
        return null;
    }

    static bool IsWithin(SceneObject? inner, SceneObject outer)
    {
        for (var at = inner; at is not null; at = at.Parent)
            if (at == outer) return true;
        return false;
    }

    void Show(TooltipController tooltip)
    {
        Hide();
        if (tooltip.Explain() is not { } content) return;
        bubble = new(tooltip, content);

        // At the back of its layer, so that it doesn't cover the floating reason for a refused press.
        Get<UiRoot>()[UiStackingCategory.InGameNotification].Insert(0, bubble);
    }

    void Hide()
    {
        if (bubble is null) return;
        lastRead = Loop.Now;
        bubble.Leave();
        bubble = null;
    }
}
