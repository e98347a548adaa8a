/*
 * Swaps the controls on the screen while the Visiting flag is set. VisitHudInitializer hears the
 * flag changes and adds or destroys one VisitHud, whose constructor lays out the guild button, the
 * board buttons, the map and the way home. Once enabled, VisitHud hides most places of the usual
 * HUD and watches conditions that switch its parts on and off. The back action and the home button
 * both end in ReturnToOwnArchipelagoAsync of the visit service.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Game.Island.Selection;
using Kestrel.Tidewood.Game.Island.Ui;
using Kestrel.Tidewood.Game.Ui.Displays;
using Kestrel.Tidewood.Game.Ui.Hud;
using Kestrel.Tidewood.Game.World.Modes;
using Kestrel.Tidewood.Game.World.OffScreen;

namespace Kestrel.Tidewood.Game.Island.Visits;

/// <summary>Builds the controls of a visit when one begins, in place of the usual ones.</summary>
sealed class VisitHudInitializer : UiNode
{
    VisitHud? hud;

    protected override void OnEnabled() => Listen<TidewoodFlagsChangedEvent>(change =>
    {
        if (change.NewFlags.HasFlag(TidewoodFlag.Visiting))
        {
            // Another flag may change while Visiting stays set; the controls that already stand
            // are kept then.
            hud ??= Add(new VisitHud());
            return;
        }
        hud?.Destroy();
        // Without this, the next visit would find the destroyed node and add no new one.
        hud = null;
    });
}

/// <summary>The host and their guild, their boards that want help, and the way home. Escape leads there, too.</summary>
sealed class VisitHud : UiNode, IBackHandler
{
    readonly OpenGuildDialog guild = new() { IsOwnGuild = false };
    readonly Row bottom;

    readonly (Id<OrderboardSlotType> Board, HudButton Button)[] boards =
    [
        (OrderboardSlotType.Ship, new("ship", "orders.ship")), (OrderboardSlotType.Plane, new("plane", "orders.plane")),
    ];

    public VisitHud()
    {
        foreach (var (board, button) in boards)
        {
            button.Add(new AlertBadge { Margin = new(0, -27, -18, 0) });
            button.ActionAsync = () => Get<IVisitOtherPlayerService>().OtherPlayerOrderBoardService
                .OpenVehicleOrderBoardDialogAsync(board.Value);
        }
        var host = new OtherPlayerProfileDisplay();
        // The column holds the same button objects as the boards field, so the watches in
        // OnEnabled can switch them in place.
        var buttons = Small(new Column { Spacing = 18, Children = [guild, .. boards.Select(each => each.Button)] });
        var (map, home) = (Small(new MapHudButton()), new ReturnToOwnArchipelago());
        // The empty growing node takes the spare width and pushes the home button to the far end.
        bottom = new() { AlignY = Align.End, Children = [map, new UiNode { Grow = 1 }, home] };
        Children = [new Column { Align = Align.Start, Spacing = 24, Children = [host, buttons] }, bottom];
        Add(new OffScreenIndicatorEdgeRectsRegisterer(host, buttons, map, home));
    }

    public void OnBack() => InBackground(Get<IVisitOtherPlayerService>().ReturnToOwnArchipelagoAsync);

    protected override void OnEnabled()
    {
        // Coins and gems stay: what a help costs and brings is seen there.
        UntilOff(Get<IHud>().Hide(HudPlace.All & ~(HudPlace.TopRight | HudPlace.Signs)));
        UntilOff(Get<IAppNavigationService>().AddHandler(this));
        // The whole bottom row, map and home, gives way while a building is selected.
        Watch(Get<IBuildingSelection>().Selected, selected => bottom.Active = selected is null);
        Watch(new IsVisitingPlayerInGuildCondition(Stage), isInGuild => guild.Active = isInGuild);
        // Each pass has its own board and button, so each callback switches only the button of its
        // own board.
        foreach (var (board, button) in boards)
            Watch(new CanFulfillVisitingPlayerOrderCondition(Stage, board), canHelp => button.Active = canHelp);
    }

    /// <summary>As large as the buttons at home, so that the map's stays where it is.</summary>
    static ShrinkToFit Small(UiNode buttons) => new()
    {
        LargestShare = HudButton.SecondaryShare, AlignX = Align.Start, AlignY = Align.End, Children = [buttons],
    };
}

sealed class ReturnToOwnArchipelago : HudButton
{
    /// <summary>
    /// A press during a change of islands does nothing, because the service returns early while it
    /// is switching.
    /// </summary>
    public ReturnToOwnArchipelago() : base("house-garden", "visit.home", isMain: true) =>
        ActionAsync = () => Get<IVisitOtherPlayerService>().ReturnToOwnArchipelagoAsync();
}
