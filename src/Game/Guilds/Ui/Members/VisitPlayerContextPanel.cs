/*
 * Shows a panel with one button at the height of a pressed badge, in front of a node that closes
 * it on a press elsewhere. It starts hidden, and Setup may be called again and again to point it
 * at another member. Closing goes through ForceClose, which also runs the callback of the latest
 * Setup.
 */
using System.Numerics;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Behaviours;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Island.Visits;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Guilds.Ui.Members;

/// <summary>Opens beside the badge of a member who wants help, and leads to their island.</summary>
sealed class VisitPlayerContextPanel : UiNode
{
    /// <summary>From the middle of the dialog to the panel's, which puts it left of the badges.</summary>
    const float OffsetX = 240;

    static readonly Vector2 PanelSize = new(420, 180);

    readonly Panel panel;
    long playerId;
    Action? onForceClosed;

    public VisitPlayerContextPanel()
    {
        Active = false;
        var catcher = new PointerUpDownHandler();
        catcher.Setup(onPointerDown: ForceClose, onPointerUp: null);
        var visit = new Button
        {
            Icon = "sailboat", Label = new Localizer("guildMembers.visit"), Colors = Palette.Orange,
            ActionAsync = VisitAsync,
        };
        panel = new()
        {
            Style = Plates.ChosenCard, Width = PanelSize.X, Height = PanelSize.Y, Padding = 21,
            AlignX = Align.Center, AlignY = Align.Start,
            Children = [new Column { Children = [new Localizer("guildMembers.wantsHelp") { Grow = 1 }, visit] }],
        };
        Children = [new UiNode { Components = [catcher] }, panel];
    }

    public void Setup(long member, UiNode badge, Action onForceClosed)
    {
        playerId = member;
        this.onForceClosed = onForceClosed;
        // The badge's place is known in window coordinates and the panel's counts in the parent's,
        // so this node must have been added to a parent before Setup.
        var beside = ((UiNode)Parent!).FromWindow(badge.WindowBounds.Center);
        // Only the height comes from the badge. The position is the panel's upper edge: for a
        // badge at 500 it is 500 - 90 = 410.
        panel.Position = new(OffsetX, beside.Y - PanelSize.Y / 2, 0);
        Active = true;
        Tween.Scale(panel, 1, .2f, Ease.OutBack, from: .8f);
    }

    /// <summary>
    /// Runs the callback at each call, even when already hidden, so the callback must bear
    /// repetition.
    /// </summary>
    public void ForceClose()
    {
        Active = false;
        onForceClosed?.Invoke();
    }

    async Task VisitAsync()
    {
        // Both services are fetched before the await, after which this node may be gone.
        var views = Get<IUiStackingService>();
        var visits = Get<IVisitOtherPlayerService>();
        await visits.VisitOtherPlayerAsync(playerId);
        // After a visit that failed, a dialog is telling the player so.
        if (visits.CurrentlyVisitedPlayerId != playerId) return;
        views.ForceClose(UiStackingCategory.Dialog);
        // Closing the dialogs may have destroyed this panel with them. If it is still there, it is
        // hidden and its callback runs.
        if (!IsDestroyed) ForceClose();
    }
}
