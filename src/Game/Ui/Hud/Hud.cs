using System.Numerics;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;

namespace Kestrel.Tidewood.Game.Ui.Hud;

/// <summary>What always lies over the island. Features add their controls through <see cref="HudSetup"/>.</summary>
public interface IHud
{
    /// <summary>
    /// One for each place, as large as its controls together, and those that something else shows there for now.
    /// </summary>
    IReadOnlyList<UiNode> Panels { get; }

    /// <summary>Until disposed, signs over the island keep clear of these as well.</summary>
    IDisposable AddPanels(params IReadOnlyList<UiNode> added);

    /// <summary>Places whose room something else has taken for now.</summary>
    IValue<HudPlace> Hidden { get; }

    /// <summary>
    /// Slides places out of the window, and fades signs, until the result is disposed and nobody else hides them.
    /// </summary>
    IDisposable Hide(HudPlace places);

    /// <summary>The button that brings a folded control into sight; null if there is no need.</summary>
    UiNode? FindFoldOf(UiNode control);
}

sealed class Hud : UiNode, IHud
{
    const float Away = 450, Seconds = .25f;

    /// <summary>Of the buttons at the bottom right.</summary>
    const float MainShare = .9f;

    readonly HeldFlags<HudPlace> hidden = new();
    readonly Dictionary<HudPlace, (UiNode Node, Vector2 Outward)> places = new()
    {
        [HudPlace.TopLeft] = (Line(Align.Start, Align.Start), -Vector2.UnitY),
        [HudPlace.TopCenter] = (Line(Align.Center, Align.Start), -Vector2.UnitY),
        [HudPlace.TopRight] = (Line(Align.End, Align.Start), -Vector2.UnitY),
        [HudPlace.LeftRail] = (new HudRail(Align.Start), -Vector2.UnitX),
        [HudPlace.RightRail] = (new HudRail(Align.End), Vector2.UnitX),
        [HudPlace.BottomLeft] = (Line(Align.Start, Align.End), Vector2.UnitY),
        [HudPlace.BottomRight] = (Line(Align.End, Align.End), Vector2.UnitY),
    };
    readonly List<(UiNode Control, IValue<bool> IsShown)> conditional = [];
    readonly List<UiNode> panels = [];

    public Hud()
    {
        Name = "hud";
        Padding = 30;
        var left = Node(HudPlace.TopLeft);
        var center = Node(HudPlace.TopCenter);
        var right = Node(HudPlace.TopRight);
        center.Grow = 1;
        var top = new Row { Spacing = 18, Children = [left, center, right] };
        // Far islands add to the lower left, and may need more than a narrow window has between the two.
        var bottom = new Row
        {
            Spacing = 18, AlignY = Align.End,
            Children =
            [
                new ShrinkToFit
                {
                    LargestShare = HudButton.SecondaryShare, AlignY = Align.End, Children = [Node(HudPlace.BottomLeft)],
                },
                new UiNode { Grow = 1 },
                new ShrinkToFit
                {
                    LargestShare = MainShare, AlignY = Align.End, Children = [Node(HudPlace.BottomRight)],
                },
            ],
        };
        Children =
        [
            new ShrinkToFit { AlignY = Align.Start, Children = [top] },
            new ShrinkToFit
            {
                LargestShare = HudButton.SecondaryShare,
                Children = [Node(HudPlace.LeftRail), Node(HudPlace.RightRail)],
            },
            new ShrinkToFit { AlignY = Align.End, Children = [bottom] },
        ];

        panels.AddRange(places.Values.Select(place => place.Node));

        UiNode Node(HudPlace place) => places[place].Node;
    }

    public IReadOnlyList<UiNode> Panels => panels;

    public IDisposable AddPanels(params IReadOnlyList<UiNode> added)
    {
        panels.AddRange(added);
        return new DisposeAction(() => panels.RemoveAll(added.Contains));
    }

    public IValue<HudPlace> Hidden => hidden;

    public IDisposable Hide(HudPlace places) => hidden.Hold(places);

    public UiNode? FindFoldOf(UiNode control) =>
        places.Values.Select(place => (place.Node as HudRail)?.FindFoldOf(control))
            .FirstOrDefault(fold => fold is not null);

    /// <summary>Call before it is shown, in the order of the controls.</summary>
    public void Add(HudPlace place, UiNode control, IValue<bool>? isShown)
    {
        if (places[place].Node is HudRail rail) rail.AddControl(control);
        else places[place].Node.Add(control);
        if (isShown is not null) conditional.Add((control, isShown));
    }

    protected override void OnEnabled()
    {
        foreach (var (control, isShown) in conditional) Watch(isShown, shown => control.Active = shown);
        foreach (var (place, (node, outward)) in places)
            Watch(hidden.Select(all => all.HasFlag(place)), isHidden => Slide(node, outward, isHidden));
        var signs = Get<UiRoot>()[UiStackingCategory.World];
        Watch(hidden.Select(all => all.HasFlag(HudPlace.Signs)), isHidden =>
            Tween.Fade(signs, to: isHidden ? 0 : 1, Seconds));
    }

    static void Slide(UiNode node, Vector2 outward, bool isHidden)
    {
        if (node.Interactable != isHidden) return;
        node.Interactable = !isHidden;
        if (isHidden) Tween.Move(node, new(outward * Away, 0), Seconds, Ease.InQuad);
        else Tween.Move(node, Vector3.Zero, Seconds, Ease.OutBack);
    }

    static Row Line(Align x, Align y) => new() { AlignX = x, AlignY = y, Spacing = y == Align.Start ? 27 : 21 };
}
