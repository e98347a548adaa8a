using System.Numerics;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Displays;

namespace Kestrel.Tidewood.Game.Ui.Hud;

/// <summary>A column of controls at the side. It shows up to four and folds the rest behind a button.</summary>
sealed class HudRail : Row, IUpdated, IBackHandler
{
    /// <summary>In layout units. A smaller window shows three, which leaves four fifths of it to the island.</summary>
    static readonly Vector2 RoomForFour = new(1600, 870);

    readonly List<UiNode> controls = [];
    readonly Column first = new() { Spacing = 18, AlignY = Align.Start, Slides = true };

    // Unfolds beside its button, which leaves the place beside the topmost control to that one's hints.
    readonly Grid rest = new() { Spacing = new(18), AlignY = Align.End };
    readonly Button fold;
    readonly AlertBadge foldBadge = new(39) { Margin = new(0, -15, -15, 0), Active = false };
    readonly Dictionary<UiNode, UiNode[]> badges = [];
    IDisposable? backKey;

    public HudRail(Align side)
    {
        AlignX = side;
        AlignY = Align.Start;
        Margin = new(0, 159, 0, 0);
        Spacing = 18;
        Children = side == Align.Start ? [first, rest] : [rest, first];
        fold = first.Add(new Button
        {
            Name = "fold", Label = "…", Colors = Palette.Blue, Width = 84, Height = 54, Padding = 0,
            AlignX = Align.Center, Active = false, Action = () => IsUnfolded = !IsUnfolded,
        });
        fold.Add(foldBadge);
        IsUnfolded = false;
    }

    /// <summary>Folded controls are out of sight but stay switched on, to keep their badges current.</summary>
    bool IsUnfolded
    {
        get => rest.Interactable;
        set
        {
            (rest.Interactable, rest.IgnoresLayout, rest.Opacity) = (value, !value, value ? 1 : 0);
            backKey?.Dispose();
            backKey = value ? Get<IAppNavigationService>().AddHandler(this) : null;
        }
    }

    int MostShown => Get<UiRoot>().Size is var room && room.X >= RoomForFour.X && room.Y >= RoomForFour.Y ? 4 : 3;

    public void OnBack() => IsUnfolded = false;

    /// <summary>The button that unfolds a control; null if it isn't folded.</summary>
    public UiNode? FindFoldOf(UiNode control) => control.Parent == rest && !IsUnfolded ? fold : null;

    public void AddControl(UiNode control)
    {
        controls.Add(control);
        badges[control] =
            [.. control.All<UiNode>(inactiveToo: true).Where(node => node is CountBadge or TickBadge or AlertBadge)];
        first.Insert(fold.SiblingIndex, control);
    }

    /// <summary>Controls switch themselves on and off, so the rail looks each frame which of them are there.</summary>
    public void Update(float delta)
    {
        var shown = 0;
        var kept = 0;
        var folded = 0;
        var hasFoldedNews = false;
        foreach (var control in controls)
        {
            var isFolded = shown >= MostShown;
            UiNode column = isFolded ? rest : first;
            var index = isFolded ? folded++ : kept++;
            if (control.Parent != column) control.MoveTo(column, index);
            if (control.Active) shown++;
            hasFoldedNews |= isFolded && Array.Exists(badges[control], static badge => badge.IsEnabled);
        }
        fold.Active = shown > MostShown;
        rest.Columns = Math.Max(1, (int)MathF.Ceiling((shown - MostShown) / (MostShown - 1f)));
        if (!fold.Active && IsUnfolded) IsUnfolded = false;
        foldBadge.Active = hasFoldedNews && !IsUnfolded;
    }

    /// <summary>A hidden rail must not swallow the key.</summary>
    protected override void OnDisabled() => IsUnfolded = false;
}
