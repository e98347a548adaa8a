using System.Numerics;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Island.Signs;
using Kestrel.Tidewood.Game.Ui.Hud;

namespace Kestrel.Tidewood.Game.Tutorial.Presentation;

/// <summary>
/// Where an arrow stands beside a control, so that it hides nothing that the player may want to read.
/// </summary>
static class ArrowSide
{
    /// <summary>The size of an arrow on a button itself, as a share of the usual one.</summary>
    const float Small = .7f, Smallest = .5f;

    /// <summary>How many times as wide as high a button must be for that.</summary>
    const float WideButton = 2;

    static readonly Vector2[] Sides = [-Vector2.UnitY, -Vector2.UnitX, Vector2.UnitX, Vector2.UnitY];

    /// <summary>
    /// The first side on which it lies in the window, and covers the fewest other words, icons and buttons. Beside a
    /// dialog is better than on it: there, an arrow looks like a button for the next page.
    /// </summary>
    /// <param name="room">How long and how wide the place is that the arrow needs, in layout units as all else.</param>
    /// <returns>A smaller one stands on the button itself, which is hemmed in by others, beside its words.</returns>
    public static (Vector2 Side, float Scale) Find(UiNode control, Rect bounds, UiRoot window, Vector2 room)
    {
        var others = FindOthers(control);
        var screen = new Rect(Vector2.Zero, window.Size);
        var best = Sides.Where(IsInWindow).DefaultIfEmpty(Vector2.UnitY).MinBy(side => CountCovered(PlaceAt(side)));
        return CountCovered(PlaceAt(best)) >= 1 && bounds.Width > WideButton * bounds.Height
            && RoomBesideWords() / room.X is >= Smallest and var scale
                ? (Vector2.UnitX, MathF.Min(scale, Small))
                : (best, 1);

        float RoomBesideWords() => bounds.Right - control.All<UiNode>().Where(node => node is Label or IconView)
            .Select(node => node.WindowBounds.Right / window.Unit).Append(bounds.X).Max();

        bool IsInWindow(Vector2 side) => screen.Contains(PlaceAt(side));

        Rect PlaceAt(Vector2 side)
        {
            var size = side.X == 0 ? new Vector2(room.Y, room.X) : room;
            return new(bounds.Center + (side * (bounds.Size + size) - size) / 2, size);
        }

        float CountCovered(Rect place) => others.Sum(other =>
            (other.WindowBounds * (1 / window.Unit)).Overlaps(place) ? other is DialogFrame ? .5f : 1 : 0);
    }

    /// <summary>
    /// Only its own dialog matters, or what stands beside it and the buttons and counters around the island: all else
    /// lies in the dark behind.
    /// </summary>
    static List<UiNode> FindOthers(UiNode control)
    {
        var signs = control.Stage.Tools.Get<Engine.Entities.World>().With<WorldSign>()
            .Select(thing => thing.Get<WorldSign>().Node).Where(sign => sign.IsEnabled);
        var hud = control.Stage.Tools.Get<IHud>() as UiNode;
        if (signs.Contains(control)) return [.. signs.Where(sign => sign != control), .. FindIn(hud)];
        return control.FindAbove<View>() is { } view ? [.. FindIn(view)] : [.. FindIn(control.Parent, hud)];

        IEnumerable<UiNode> FindIn(params SceneObject?[] places) =>
            places.SelectMany(place => place?.All<UiNode>() ?? []).Distinct().Where(node => node is DialogFrame
                || (node is Label or Pressable || node is IconView && node.FindAbove<Pressable>() is null)
                    && !IsIn(node, control) && !IsIn(control, node));
    }

    static bool IsIn(UiNode node, UiNode holder)
    {
        for (var at = node; at is not null; at = at.Parent as UiNode)
            if (at == holder) return true;
        return false;
    }
}
