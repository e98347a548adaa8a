using System.Numerics;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Buildings.Conditions;
using Kestrel.Tidewood.Game.Island.Ui.Input;
using Kestrel.Tidewood.Game.Ui.Buttons;
using Kestrel.Tidewood.Game.Ui.Dialogs;
using Kestrel.Tidewood.Game.Ui.Tooltips;

namespace Kestrel.Tidewood.Game.Island.Placing;

/// <summary>
/// Cancels, turns and confirms the held building. The buttons hang below it, because refusals float upwards from it.
/// </summary>
sealed class PlacementControls(Entity building) : Row, IUpdated
{
    const float Diameter = 84, Gap = 12;

    /// <summary>What the HUD takes of the window's upper edge.</summary>
    const float TopEdge = 130;

    /// <summary>What the advice on placing takes of the window's lower left corner.</summary>
    static readonly Vector2 Advice = new(690, 360);

    public void Update(float delta)
    {
        if (!building.Has<MoveSelectionTag>()) return;
        var ui = Get<UiRoot>();
        var tiles = building.Footprint;
        var middle = building.Get<WorldPosition>().Value;
        var nearestCorner = middle + new Vector3(tiles.Width, 0, tiles.Height) / 2;
        var camera = Get<WorldCamera>();
        var anchor = new Vector2(camera.ToWindow(middle).Point.X, camera.ToWindow(nearestCorner).Point.Y) / ui.Unit;
        var size = Measure(ui.Size);
        var corner = anchor + new Vector2(-size.X / 2, Gap);
        var rightmost = ui.Size.X - size.X - Gap;
        if (corner.Y > LowestAt(corner.X) + Diameter / 3)
        {
            // Pushed up they would cover the building, so they step aside.
            var rightCorner = middle + new Vector3(tiles.Width, 0, -tiles.Height) / 2;
            var reach = MathF.Abs(camera.ToWindow(rightCorner).Point.X / ui.Unit - anchor.X) + Gap;
            corner.X = anchor.X + reach <= rightmost ? anchor.X + reach : anchor.X - reach - size.X;
        }
        Position = new(Vector2.Clamp(corner, new(Gap, TopEdge), new(rightmost, LowestAt(corner.X))), 0);
        // They must not hide the place that the building is dragged to.
        Opacity = building.Has<PinnedGridObjectOriginPositions>() ? .4f : 1;

        float LowestAt(float x) => ui.Size.Y - size.Y - (x < Advice.X ? Advice.Y : Gap);
    }

    protected override void OnCreated()
    {
        var placement = Get<BuildingPlacement>();
        (AlignX, AlignY) = (Align.Start, Align.Start);
        Spacing = 15;
        Add(new SignButton(SignShape.Cross, Palette.Red, Diameter)
        {
            Name = IsPreview ? "ExitPlacementModeButton" : "ExitEditModeButton", Action = placement.Cancel,
            Components = [new KeyHint(UiInput.Back)],
        });
        Add(new SignButton(SignShape.Turn, Palette.Blue, Diameter)
        {
            Name = "RotateButton", Action = placement.Rotate, Components = [new Shortcut(BuildingInput.Turn)],
        });
        var confirm = Add(IsPreview
            ? new ConstructButton(building.Get<Building>().Type, Diameter)
            : new SignButton(SignShape.Tick, Palette.Green, Diameter) { Name = "ConfirmMovementButton" });
        confirm.ActionAsync = placement.ConfirmAsync;
        // Of a series, the key lays one after the other, whether this is there yet or not.
        confirm.Add(building.Has<NextOfSeriesTag>()
            ? new KeyHint(BuildingInput.SetDown)
            : new Shortcut(BuildingInput.SetDown) { MustBeSeen = true });
        UntilOff(Get<BuildingConditions>().IsMovingBuildingOverUnoccupiedTilesCondition()
            .Watch(isFree => confirm.Tint = isFree ? Tint.None : Tint.Grey));
        Update(0);
    }

    bool IsPreview => building.Has<PreviewTag>();
}
