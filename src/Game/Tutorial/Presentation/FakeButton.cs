/*
 * Follows its parent's size from the start and on each update, outside the parent's layout.
 */
using System.Numerics;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Widgets;

namespace Kestrel.Tidewood.Game.Tutorial.Presentation;

/// <summary>Lies unseen over a control and takes its clicks.</summary>
sealed class FakeButton : PressArea, IUpdated
{
    public FakeButton()
    {
        Name = "tutorial button";
        IgnoresLayout = true;
    }

    public void Update(float delta)
    {
        // Arranges only when the sizes differ, at the parent's own origin; without a UiNode parent
        // nothing happens.
        if (Parent is UiNode covered && covered.Size != Size) Arrange(new(Vector2.Zero, covered.Size));
    }

    protected override void OnStarted() => Update(0);
}
