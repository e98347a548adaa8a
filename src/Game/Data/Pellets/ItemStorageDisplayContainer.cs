using System.Numerics;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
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

    /// <summary>In layout units, as all here: from one panel to the next, above or to the left of it.</summary>
    const float StepUp = 78, StepAcross = 321;

    const float Edge = 30;

    /// <summary>
    /// How far the panels stand from the window's right and lower edge: over the HUD's lower buttons, beside those at
    /// the side and an arrow that points down at the last one.
    /// </summary>
    static readonly Vector2 BesideHud = new(162, 189);

    /// <summary>Over what takes the place of the lower buttons: a selected building's, or a speech bubble.</summary>
    static readonly Vector2 AboveMode = new(Edge, 351);

    /// <summary>In a row below a dialog and its buttons.</summary>
    static readonly Vector2 BelowDialog = new(Edge);

    const float MoveInSeconds = .35f, MoveOutSeconds = .25f, SecondsToRead = .8f;

    static readonly Vector2 ControlOffset = new(-240, 0);

    readonly ItemStorageDisplay[] panels;
    readonly Dictionary<InventoryItemData, ItemStorageDisplay> lent = [];
    Vector2 corner = BesideHud;

    public ItemStorageDisplayContainer() => Children = panels =
    [
        .. Enumerable.Range(0, PanelCount).Select(_ => new ItemStorageDisplay { Align = Align.End, Active = false }),
    ];

    public BezierPoint OffScreenPoint => PointAt(new(-120 - corner.X, PanelCount * StepUp));

    /// <summary>False if all panels are busy; the pellet then leaves the window.</summary>
    public bool TryAssignStorageDisplay(InventoryChange change, string icon, out BezierPoint endPoint)
    {
        endPoint = OffScreenPoint;
        var panel = lent.GetValueOrDefault(change.Item) ?? Array.Find(panels, candidate => candidate.IsFree);
        if (panel is null) return false;
        lent[change.Item] = panel;
        panel.UsedCount++;
        if (!panel.Active) panel.Position = OutsideOf(panel);
        panel.Active = true;
        panel.SetIcon(icon);
        panel.UpdateDisplayToPreviousAmount(change);
        Tween.Move(panel, Vector3.Zero, MoveInSeconds, Ease.OutBack);
        endPoint = PointAt(new(
            panel.Margin.Right + ItemStorageDisplay.PanelWidth - ItemStorageDisplay.IconMiddle,
            panel.Margin.Bottom + ItemStorageDisplay.PanelHeight / 2));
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
        await Task.WhenAny(Tween.Move(panel, OutsideOf(panel), MoveOutSeconds, Ease.InQuad).Ended);
        panel.IsAnimating = false;
        panel.Active = false;
    });

    protected override void OnEnabled()
    {
        Watch(Get<IHud>().Hidden, _ => StepAside());
        Listen<ViewOpenedEvent>(_ => StepAside());
        Listen<ViewClosedEvent>(_ => StepAside());
    }

    void StepAside()
    {
        var hidden = Get<IHud>().Hidden.Current;
        // Only a conversation hides the whole HUD. Its words lie along the lower edge.
        var isDialog = Get<IUiStackingService>().IsCategoryInUse(UiStackingCategory.Dialog) && hidden != HudPlace.All;
        corner = isDialog ? BelowDialog : hidden.HasFlag(HudPlace.BottomRight) ? AboveMode : BesideHud;
        Tween.Move(this, new(-corner, 0), MoveInSeconds, Ease.OutCubic);
        foreach (var (place, panel) in panels.Index())
            panel.Margin = isDialog ? new(0, 0, place * StepAcross, 0) : new(0, 0, 0, place * StepUp);
    }

    Vector3 OutsideOf(ItemStorageDisplay panel) =>
        new(ItemStorageDisplay.PanelWidth + panel.Margin.Right + corner.X + Edge, 0, 0);

    /// <summary>Worked out for each flight, so it is right after every change of the window.</summary>
    /// <param name="fromCorner">To the left and up from the lowest panel's corner.</param>
    BezierPoint PointAt(Vector2 fromCorner)
    {
        var ui = Get<UiRoot>();
        var point = ui.Size - corner - fromCorner;
        return new(point * ui.Unit, (point + ControlOffset) * ui.Unit);
    }
}
