using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Island.Buildings.Views;
using Kestrel.Tidewood.Game.World.Input;

namespace Kestrel.Tidewood.Game.Island.Placing;

/// <summary>A ring over the pressed building that is full when the long tap completes.</summary>
sealed class BuildingLongTapIndicator : GameService
{
    /// <summary>A short tap shows nothing.</summary>
    const float IndicatorShowDelay = .1f;

    CancellationTokenSource? hold;
    InputAction? action;

    protected override void Initialize()
    {
        Events.AddListener<BuildingLongTapStartedEvent>(started => Guard.InBackground(() => ShowAsync(started)));
        var input = Get<IInputService>();
        foreach (var longTap in (InputAction[])[IslandInput.BuildingLongTap, IslandInput.BuildingLongTapEditMode])
        {
            input.InputPerformed.Add(longTap, Hide);
            input.InputCanceled.Add(longTap, Hide);
        }
    }

    /// <summary>Each press starts both long taps, but only one of them will lift the building.</summary>
    void Hide(InputEvent ended)
    {
        if (ended.Action == action) hold?.Cancel();
    }

    async Task ShowAsync(BuildingLongTapStartedEvent started)
    {
        hold?.Cancel();
        hold = new();
        action = started.Action;
        var token = hold.Token;
        await Loop.Delay(IndicatorShowDelay, token);
        if (!started.Building.TryGet<BuildingView>(out var view)) return;

        if (view.Find<LongTapAnchor>() is not { } anchor) return;
        var ui = Get<UiRoot>();
        var center = Get<WorldCamera>().ToWindow(anchor.LongTapAnchorTransform.WorldPosition).Point / ui.Unit;
        var ring = ui[UiStackingCategory.World].Add(new LongTapRing(center));
        var remaining = started.TotalHoldDurationForLongTap - IndicatorShowDelay;
        ring.Fill(remaining);
        view.Crouch(remaining);
        token.Register(() =>
        {
            ring.Destroy();
            if (!view.IsDestroyed) view.Relax();
        });
    }
}
