/*
 * Starts two tweens whenever it is enabled, one that fades it in after a delay and one that turns
 * it without end, and kills both when it goes off.
 */
using System.Numerics;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Ui.Widgets;

namespace Kestrel.Tidewood.Game.Ui.Displays;

/// <summary>A turning compass for something that loads. It stays invisible during a short wait.</summary>
public sealed class Spinner(float size) : IconView("compass", size)
{
    const float SecondsUnseen = .4f, SecondsPerTurn = 1.6f;

    protected override void OnEnabled()
    {
        // Each wait starts unseen: the fade begins after .4 seconds and is complete at .7.
        Opacity = 0;
        var appearing = Tween.Fade(this, 1, .3f).After(SecondsUnseen);
        // A full turn ends where it began, so the repeat shows no jump.
        var turning = Tween.Value(this, 0, MathF.Tau, SecondsPerTurn, Turn, Ease.Linear).Repeat();
        UntilOff(new DisposeAction(() =>
        {
            appearing.Kill();
            turning.Kill();
        }));
    }

    void Turn(float angle) => Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, angle);
}
