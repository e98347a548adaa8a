using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;

namespace Kestrel.Tidewood.Game.Ui.Hud;

/// <summary>A column of controls at the side. It shows up to four and folds the rest behind a button.</summary>
sealed class HudRail : Row, IUpdated
{
    /// <summary>Layout units of the window's height that four controls need between the top and the bottom.</summary>
    const float RoomForFour = 990;

    /// <summary>A control and its gap less.</summary>
    const float RoomForThree = RoomForFour - 144;

    readonly List<UiNode> controls = [];
    readonly Column first = new() { Spacing = 18, AlignY = Align.Start };

    // Unfolds beside its button, which leaves the place beside the topmost control to that one's hints.
    readonly Column rest = new() { Spacing = 18, AlignY = Align.End, Active = false };
    readonly Button fold;

    public HudRail(Align side)
    {
        AlignX = side;
        AlignY = Align.Start;
        Margin = new(0, 135, 0, 0);
        Spacing = 18;
        Children = side == Align.Start ? [first, rest] : [rest, first];
        fold = first.Add(new Button
        {
            Name = "fold", Label = "…", Colors = Palette.Blue, Width = 84, Height = 54, Padding = 0,
            AlignX = Align.Center, Active = false, Action = () => rest.Active = !rest.Active,
        });
    }

    int MostShown => Get<UiRoot>().Size.Y switch { >= RoomForFour => 4, >= RoomForThree => 3, _ => 2 };

    public void AddControl(UiNode control)
    {
        controls.Add(control);
        first.Insert(fold.SiblingIndex, control);
    }

    /// <summary>Controls switch themselves on and off, so the rail looks each frame which of them are there.</summary>
    public void Update(float delta)
    {
        var shown = 0;
        var kept = 0;
        var folded = 0;
        foreach (var control in controls)
        {
            var isFolded = shown >= MostShown;
            var column = isFolded ? rest : first;
            var index = isFolded ? folded++ : kept++;
            if (control.Parent != column) control.MoveTo(column, index);
            if (control.Active) shown++;
        }
        fold.Active = shown > MostShown;
        if (!fold.Active) rest.Active = false;
    }
}
