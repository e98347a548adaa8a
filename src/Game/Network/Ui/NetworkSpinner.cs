using Kestrel.Tidewood.Engine.Ui.Pointer;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Ui.Displays;

namespace Kestrel.Tidewood.Game.Network.Ui;

/// <summary>Blocks input while there is no connection. It stays invisible during a short loss.</summary>
sealed class NetworkSpinner : View<bool>, ISeenThrough
{
    public NetworkSpinner()
    {
        BlocksPointer = true;
        Children = [new Spinner(180)];
    }

    public override UiStackingCategory StackingCategory => UiStackingCategory.Connection;

    public override DarkenBackgroundType? Darkening => DarkenBackgroundType.None;

    public override bool HidesDialogsBehind => false;

    public override bool ClosesOnBackgroundTap => false;

    /// <summary>All of its layer: whoever is being asked whether to leave can still answer.</summary>
    public override int ViewsInFront => int.MaxValue;

    protected override Task ShowAsync() => Task.CompletedTask;
}
