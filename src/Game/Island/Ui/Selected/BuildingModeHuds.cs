using System.Numerics;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Placing;
using Kestrel.Tidewood.Game.Island.Selection;
using Kestrel.Tidewood.Game.Ui.Hud;
using Kestrel.Tidewood.Game.World.Modes;

namespace Kestrel.Tidewood.Game.Island.Ui.Selected;

/// <summary>Shows the HUD of the building that is selected, moved or placed, instead of the lower buttons.</summary>
sealed class BuildingModeHuds : UiNode, IBackHandler
{
    const float Depth = 450, Seconds = .25f;

    /// <summary>The selected or moved building, or the type of the preview.</summary>
    object? served;

    UiNode? shown;
    IDisposable? backKey, hiddenHud;

    public void OnBack()
    {
        if (Get<IBuildingPlacement>().Held.Current is null) Get<IBuildingSelection>().UnselectBuildings();
        else Get<BuildingPlacement>().Cancel();
    }

    protected override void OnEnabled()
    {
        Watch(Get<IBuildingSelection>().Selected, _ => InBackground(FollowAsync));
        Watch(Get<IBuildingPlacement>().Held, _ => InBackground(FollowAsync));
        Listen<UiStackCategoryIsUseEvent>(used => FadeForDialogs(used.Category, 0));
        Listen<UiStackCategoryNotIsUseAnymoreEvent>(freed => FadeForDialogs(freed.Category, 1));
    }

    /// <summary>A dialog would cut through the panel behind it.</summary>
    void FadeForDialogs(UiStackingCategory layer, float opacity)
    {
        if (layer == UiStackingCategory.Dialog) Tween.Fade(this, opacity, Seconds);
    }

    /// <summary>Waits for the frame's end: when one stone of a path follows the other, the HUD stays.</summary>
    async Task FollowAsync()
    {
        // The HUD of a building that is no longer meant must not answer keys meanwhile.
        shown?.Interactable = false;
        await Stage.Loop.EndOfFrame(UntilDisabled);
        var held = Get<IBuildingPlacement>().Held.Current;
        if (held is { } preview && preview.TryGet<BuildingPlacementIntent>(out var intent))
        {
            var type = preview.Get<Building>().Type;
            Show((type, intent), () => new PlacementHudBehavior(type, intent.Value));
        }
        else if (held is { } moved) Show((moved, TidewoodFlag.EditMode), () => new EditModeHud(moved));
        else if (Get<IBuildingSelection>().Selected.Current is { } selected)
            Show(selected, () => new BuildingHud(selected));
        else Show(null, () => null);
    }

    void Show(object? subject, Func<UiNode?> create)
    {
        shown?.Interactable = true;
        if (Equals(subject, served)) return;
        served = subject;
        if (shown is { } old) InBackground(() => LeaveAsync(old));
        shown = create();
        backKey?.Dispose();
        backKey = shown is null ? null : Get<IAppNavigationService>().AddHandler(this);
        hiddenHud?.Dispose();
        hiddenHud = shown is null ? null : Get<IHud>().Hide(HudPlace.Bottom | HudPlace.Rails);
        if (shown is null) return;
        Tween.Move(Add(shown), Vector3.Zero, Seconds, Ease.OutBack, from: new(0, Depth, 0));
    }

    static async Task LeaveAsync(UiNode old)
    {
        old.Interactable = false;
        await Tween.Move(old, new(0, Depth, 0), Seconds, Ease.InQuad).Ended;
        old.Destroy();
    }
}
