using System.Numerics;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Ui.Hud;

namespace Kestrel.Tidewood.Game.Data.Pellets;

/// <summary>
/// Lends panels at the right edge of the window to items whose pellets have no other target. A panel slides in when a
/// pellet sets out, and out again when the last one has been counted.
/// </summary>
sealed class ItemStorageDisplayContainer : UiNode
{
    const int PanelCount = 4;

    /// <summary>In layout units: the panels stand between the HUD's lower buttons and those at the side.</summary>
    const float Bottom = 189, Step = 78, Right = 30;

    /// <summary>
    /// How much higher they stand over what takes the place of the lower buttons, such as those of a selected building
    /// or a speech bubble. The buttons at the side are gone then.
    /// </summary>
    const float Raised = 162;

    const float MoveInSeconds = .35f, MoveOutSeconds = .25f, SecondsToRead = .8f;

    static readonly Vector3 Outside = new(ItemStorageDisplay.PanelWidth + 2 * Right, 0, 0);
    static readonly Vector2 ControlOffset = new(-240, 0);

    readonly ItemStorageDisplay[] panels;
    readonly Dictionary<InventoryItemData, ItemStorageDisplay> lent = [];
    float lift;

    public ItemStorageDisplayContainer() => Children = panels =
    [
        .. Enumerable.Range(0, PanelCount).Select(row => new ItemStorageDisplay
        {
            AlignX = Align.End, AlignY = Align.End, Margin = new(0, 0, Right, Bottom + row * Step),
            Position = Outside, Active = false,
        }),
    ];

    public BezierPoint OffScreenPoint => PointAt(fromRight: -120, Bottom + PanelCount * Step);

    /// <summary>False if all panels are busy; the pellet then leaves the window.</summary>
    public bool TryAssignStorageDisplay(InventoryChange change, string icon, out BezierPoint endPoint)
    {
        endPoint = OffScreenPoint;
        var panel = lent.GetValueOrDefault(change.Item) ?? Array.Find(panels, candidate => candidate.IsFree);
        if (panel is null) return false;
        lent[change.Item] = panel;
        panel.UsedCount++;
        panel.Active = true;
        panel.SetIcon(icon);
        panel.UpdateDisplayToPreviousAmount(change);
        Tween.Move(panel, Vector3.Zero, MoveInSeconds, Ease.OutBack);
        endPoint = PointAt(
            Right + ItemStorageDisplay.PanelWidth - ItemStorageDisplay.IconMiddle,
            panel.Margin.Bottom + ItemStorageDisplay.PanelHeight / 2);
        return true;
    }

    /// <summary>The pellet has landed: its panel counts up, and leaves unless another one is on its way.</summary>
    public void UnAssignStorageDisplay(InventoryChange change) => InBackground(async () =>
    {
        if (!lent.TryGetValue(change.Item, out var panel)) return;
        await panel.UpdateDisplayToCurrentAmountAsync(change);
        await Stage.Loop.Delay(SecondsToRead, UntilDestroyed);
        if (--panel.UsedCount > 0) return;
        lent.Remove(change.Item);
        panel.IsAnimating = true;
        await Task.WhenAny(Tween.Move(panel, Outside, MoveOutSeconds, Ease.InQuad).Ended);
        panel.IsAnimating = false;
        panel.Active = false;
    });

    protected override void OnEnabled() => Watch(Get<IHud>().Hidden, hidden =>
    {
        lift = hidden.HasFlag(HudPlace.BottomRight) ? Raised : 0;
        Tween.Move(this, new(0, -lift, 0), MoveInSeconds, Ease.OutCubic);
    });

    /// <summary>Worked out for each flight, so it is right after every change of the window.</summary>
    BezierPoint PointAt(float fromRight, float fromBottom)
    {
        var ui = Get<UiRoot>();
        var point = ui.Size - new Vector2(fromRight, fromBottom + lift);
        return new(point * ui.Unit, (point + ControlOffset) * ui.Unit);
    }
}
