using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Ui.Pointer;
using Kestrel.Tidewood.Game.Island.Overview;
using Kestrel.Tidewood.Game.World.Input;

namespace Kestrel.Tidewood.Game.Island.Taps;

/// <summary>Turns the pointer into a hand over the things of the island that take a click.</summary>
[RunsIn(SystemGroup.Input)]
sealed class HandCursorSystem : GameSystem
{
    /// <summary>How long it keeps looking after a move or press, since a click changes what is there.</summary>
    const float SecondsAwake = 1;

    Ray lastRay;
    float awake;

    protected override void Update(float delta)
    {
        var input = Get<IInputService>();
        var ray = Get<WorldCamera>().RayThrough(input.PointerPosition);
        awake = ray != lastRay || input.IsPointerPressed || input.IsPointerOverUi ? SecondsAwake : awake - delta;
        lastRay = ray;
        if (awake <= 0 || input.IsPointerOverUi) return;
        Get<UiPointer>().IsWorldPressable = input.IsInputActionEnabled(IslandInput.SelectGridObject)
            && (Get<IslandPicker>().At(input.PointerPosition) is not null
                || Get<MapLand>().At(input.PointerPosition) is not null);
    }
}
