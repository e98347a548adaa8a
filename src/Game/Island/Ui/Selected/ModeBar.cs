using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Audio;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Placing;
using Kestrel.Tidewood.Game.Island.Selection;
using Kestrel.Tidewood.Game.Ui.Hud;

namespace Kestrel.Tidewood.Game.Island.Ui.Selected;

/// <summary>
/// The lower edge of the window: usually the buttons of the HUD; in their place, what serves the building that the
/// player has selected or in hand.
/// </summary>
sealed class ModeBar : UiNode, IBackHandler
{
    const float Depth = 450, Seconds = .25f;

    /// <summary>The selected building, or the type of the one in hand.</summary>
    object? served;

    UiNode? shown;
    IDisposable? way, hiddenHud;

    public void OnBack()
    {
        if (Get<IBuildingPlacement>().Held.Current is null) Get<IBuildingSelection>().Deselect();
        else Get<IBuildingPlacement>().Cancel();
    }

    protected override void OnEnabled()
    {
        Watch(Get<IBuildingSelection>().Selected, _ => InBackground(FollowAsync));
        Watch(Get<IBuildingPlacement>().Held, _ => InBackground(FollowAsync));
    }

    /// <summary>When one stone of a path follows the other, the hand is empty for less than a frame.</summary>
    async Task FollowAsync()
    {
        await Stage.Loop.EndOfFrame(UntilDisabled);
        object? next = Get<IBuildingPlacement>().Held.Current is { } held ? held.Get<Building>().Type
            : Get<IBuildingSelection>().Selected.Current;
        if (Equals(next, served)) return;
        served = next;
        Show(next switch
        {
            BuildingType type => new PlacementBar(type),
            Entity selected => new BuildingHud(selected),
            _ => null,
        });
    }

    void Show(UiNode? next)
    {
        if (shown is { } old) InBackground(() => LeaveAsync(old));
        shown = next;
        way?.Dispose();
        way = next is null ? null : Get<IAppNavigationService>().AddHandler(this);
        hiddenHud?.Dispose();
        hiddenHud = next is null ? null : Get<IHud>().Hide(HudPlace.Bottom);
        if (next is null) return;
        if (next is BuildingHud) Get<IAudioService>().Play("select");
        next.Position = new(0, Depth, 0);
        Slide(Add(next), true);
    }

    static Tween Slide(UiNode row, bool isSeen)
    {
        row.Interactable = isSeen;
        return Tween.Move(row, new(0, isSeen ? 0 : Depth, 0), Seconds, isSeen ? Ease.OutBack : Ease.InQuad);
    }

    static async Task LeaveAsync(UiNode old)
    {
        await Slide(old, false).Ended;
        old.Destroy();
    }
}
