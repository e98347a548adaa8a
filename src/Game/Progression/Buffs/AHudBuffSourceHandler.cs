using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Game.Core;

namespace Kestrel.Tidewood.Game.Progression.Buffs;

/// <summary>One source of icons in the HUD's bar of running bonuses. The bar sets its spacing.</summary>
public abstract class AHudBuffSourceHandler : Row
{
    public const float IconSize = 78;

    public event Action? ActiveBuffsUpdated;

    /// <summary>Shows its bonuses anew, and returns how many there are.</summary>
    public abstract int UpdateActiveBuffElementCount();

    public bool IsBuffDisplayObject(SceneObject clickedObject) =>
        clickedObject.FindAbove<AHudBuffSourceHandler>() == this;

    /// <summary>Whether its icons answer the pointer.</summary>
    public void UpdateInteractableState(bool isInteractable) => Interactable = isInteractable;

    protected void RaiseActiveBuffsUpdated() => ActiveBuffsUpdated?.Invoke();
}

public static class HudBuffSetup
{
    /// <summary>Adds icons to the bar, behind those of the features before.</summary>
    public static void HudBuffSource(this GameSetup game, Func<AHudBuffSourceHandler> create) => game.Add(create);
}
