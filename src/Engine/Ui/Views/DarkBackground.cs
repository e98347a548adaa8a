using System.Numerics;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Pointer;

namespace Kestrel.Tidewood.Engine.Ui.Views;

/// <summary>
/// The one dark layer of the interface. It lies right behind the front-most view that asks for it; a tap closes the
/// front view.
/// </summary>
sealed class DarkBackground : UiNode, IClickable, IReusedNode, ISeenThrough
{
    /// <summary>Share of the window's height that each dark band takes.</summary>
    const float Band = .14f;

    const float FadeSeconds = .2f;

    DarkenBackgroundType type;
    View? front, owner;
    Tween? fadeOut;

    public DarkBackground()
    {
        Name = "dark background";
        BlocksPointer = true;
        Active = false;
        Opacity = 0;
    }

    /// <summary>A double click beside a dialog doesn't close the one behind it as well.</summary>
    object? IReusedNode.Entry => front;

    public void PutBehind(IReadOnlyList<View> views, UiRoot root)
    {
        // A view without one takes it from the dialogs that it hides, but not from those that stay in sight.
        owner = views.LastOrDefault(view => view.Darkening is { } own
            && (own != DarkenBackgroundType.None || view.HidesDialogsBehind));
        if (owner?.Darkening == DarkenBackgroundType.None) owner = null;
        front = views.LastOrDefault(view => view == owner || view.Darkening is null);

        BlocksPointer = owner is not null;
        // A new fade takes over only in the next frame, in which this one could still end and switch the layer off.
        fadeOut?.Kill();
        if (owner is not null) Show(owner, root[owner.Layer]);
        else if (Active) fadeOut = Tween.Fade(this, 0, FadeSeconds).OnEnd(() => Active = false);
    }

    /// <summary>What is no part of a view lies behind them all.</summary>
    public bool Dims(UiNode control, List<View> views) =>
        owner is { Darkening: DarkenBackgroundType.Full or DarkenBackgroundType.TopBottom }
        && views.IndexOf(owner) > (control.FindAbove<View>() is { } own ? views.IndexOf(own) : -1);

    public void OnClick(PointerEvent pointer)
    {
        if (type == DarkenBackgroundType.OnlyRaycastTarget || front is not { ClosesOnBackgroundTap: true }) return;
        if (Vector2.Distance(pointer.Start, pointer.Position) >= Get<UiRoot>().CloseDialogRadiusTolerance) return;
        front.Leave();
    }

    protected override void DrawSelf(UiCanvas canvas, Tint tint, float unit)
    {
        switch (type)
        {
            case DarkenBackgroundType.Full:
                canvas.Fill(WindowBounds, Palette.Dim, tint);
                break;
            case DarkenBackgroundType.TopBottom:
                var band = WindowBounds.Size * new Vector2(1, Band);
                canvas.Fill(new(WindowBounds.Position, band), Palette.Dim, tint);
                canvas.Fill(new(new(WindowBounds.X, WindowBounds.Bottom - band.Y), band), Palette.Dim, tint);
                break;
        }
    }

    void Show(View view, UiNode layer)
    {
        type = view.Darkening!.Value;
        var place = view.SiblingIndex;
        if (Parent != layer) MoveTo(layer, place);
        else if (SiblingIndex != place - 1) MoveTo(layer, SiblingIndex < place ? place - 1 : place);
        Active = true;
        Tween.Fade(this, 1, FadeSeconds);
    }
}
