using Kestrel.Tidewood.Engine.Ui.Views;

namespace Kestrel.Tidewood.Game.Ui.Dialogs;

/// <summary>
/// Brings a gift by itself, at any moment. A click beside it was meant for what was there before, and doesn't take the
/// gift away unseen.
/// </summary>
public abstract class GiftDialog : View<bool>
{
    public override bool ClosesOnBackgroundTap => false;

    public override void OnEscape() => Leave();
}
