using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Ui.Hud;

namespace Kestrel.Tidewood.Game.Quests.Scenery;

/// <summary>
/// An invisible dialog that leaves nothing but the island to look at: there are no buttons, clicks and keys do nothing,
/// and notices wait.
/// </summary>
sealed class QuietView : View<bool>
{
    public override DarkenBackgroundType? Darkening => DarkenBackgroundType.OnlyRaycastTarget;
    public override bool ClosesOnBackgroundTap => false;

    protected override void OnEnabled() => UntilOff(Get<IHud>().Hide(HudPlace.All));
}
