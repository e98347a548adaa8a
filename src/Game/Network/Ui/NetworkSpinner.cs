using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Pointer;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Displays;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Network.Ui;

/// <summary>
/// Blocks input while there is no connection. It stays invisible during a short loss, and says what it is for in a long
/// one.
/// </summary>
sealed class NetworkSpinner : View<bool>, ISeenThrough
{
    const float SecondsUnexplained = 5;

    readonly Panel explanation = new()
    {
        Opacity = 0, AlignX = Align.Center, Padding = new(27, 9),
        Style = Plates.Badge with { Colors = Palette.Ink.WithAlpha(235), Radius = 30 },
        Children = [new Localizer("trouble.reconnecting") { Style = TextStyles.On(Palette.Ink, 33) }],
    };

    public NetworkSpinner()
    {
        BlocksPointer = true;
        Children = [new Column { Gather = Align.Center, Spacing = 24, Children = [new Spinner(180), explanation] }];
    }

    public override UiStackingCategory StackingCategory => UiStackingCategory.Connection;

    public override DarkenBackgroundType? Darkening => DarkenBackgroundType.None;

    public override bool HidesDialogsBehind => false;

    public override bool ClosesOnBackgroundTap => false;

    /// <summary>All of its layer: whoever is being asked whether to leave can still answer.</summary>
    public override int ViewsInFront => int.MaxValue;

    protected override void OnEnabled() => Tween.Fade(explanation, 1, .3f).After(SecondsUnexplained);

    protected override Task ShowAsync() => Task.CompletedTask;
}
