using System.Numerics;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Pointer;

namespace Kestrel.Tidewood.Engine.Ui.Views;

/// <summary>The one dark layer of the interface. It lies right behind the front-most view that asks for it; a tap closes the front view.</summary>
sealed class DarkBackground : UiNode, IClickable
{
    /// <summary>Share of the window's height that each dark band takes.</summary>
    const float Band = .14f;

    DarkenBackgroundType type;
    View? front;

    public DarkBackground() => (Name, BlocksPointer) = ("dark background", true);

    public void PutBehind(IReadOnlyList<View> views, UiRoot root)
    {
        var owner = views.LastOrDefault(view => view.Darkening is not null and not DarkenBackgroundType.None);
        if (owner is null)
        {
            Active = false;
            return;
        }
        type = owner.Darkening!.Value;
        front = views.Last(view => view == owner || view.Darkening is null);
        var layer = root[owner.StackingCategory];
        if (Parent is null) layer.Add(this);
        var others = layer.Children.Where(child => child != this).ToList();
        MoveTo(layer, others.IndexOf(owner));
        Active = true;
    }

    public void OnClick(PointerEvent pointer)
    {
        if (type != DarkenBackgroundType.OnlyRaycastTarget && front is { ClosesOnBackgroundTap: true, Interactable: true })
            front.CompleteWithDefault();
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
}
