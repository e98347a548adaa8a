using System.Numerics;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;

namespace Kestrel.Tidewood.Game.Island.Visits;

/// <summary>The sea and a small boat, which cover the window while the islands are switched.</summary>
sealed class TransitionAnimator : Panel
{
    /// <summary>Over all dialogs, and under what tells of a lost connection.</summary>
    public const UiStackingCategory Layer = UiStackingCategory.LoadingScreen;

    const float Seconds = .3f;

    readonly IconView boat = new("sailboat", 240);

    public TransitionAnimator()
    {
        Style = new(Palette.Sea, 0) { Outline = 0, Shadow = 0 };
        Children = [boat];
    }

    /// <summary>The islands go out of sight.</summary>
    public Task FadeOutAsync()
    {
        boat.Position = new(-240, 0, 0);
        Tween.Move(boat, Vector3.Zero, 2 * Seconds, Ease.OutCubic);
        return Tween.Fade(this, 1, Seconds, from: 0).Ended;
    }

    public Task FadeInAsync()
    {
        Tween.Move(boat, new(240, 0, 0), Seconds, Ease.InQuad);
        return Tween.Fade(this, 0, Seconds).Ended;
    }
}
