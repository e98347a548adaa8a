using System.Numerics;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;

namespace Kestrel.Tidewood.Game.Network.Ui;

/// <summary>Blocks input while there is no connection. It stays invisible during a short loss.</summary>
sealed class NetworkSpinner : View<bool>
{
    const float SecondsUnseen = .4f, SecondsPerTurn = 1.6f;

    readonly IconView compass = new("compass", 180) { Align = Align.Center, Opacity = 0 };

    public NetworkSpinner()
    {
        BlocksPointer = true;
        Children = [compass];
    }

    public override UiStackingCategory StackingCategory => UiStackingCategory.Connection;

    public override DarkenBackgroundType? Darkening => DarkenBackgroundType.None;

    public override bool HidesDialogsBehind => false;

    protected override Task ShowAsync() => Task.CompletedTask;

    protected override void OnStarted()
    {
        Tween.Fade(compass, 1, .3f).After(SecondsUnseen);
        Tween.Value(compass, 0, MathF.Tau, SecondsPerTurn, Turn, Ease.Linear).Repeat();
    }

    void Turn(float angle) => compass.Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, angle);
}
