using System.Numerics;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Game.Island.Signs;
using Kestrel.Tidewood.Game.Island.Taps;
using Kestrel.Tidewood.Game.Quests.OrderBoards.Ui;
using Kestrel.Tidewood.Game.Ui.Displays;
using Kestrel.Tidewood.Game.World.Modes;
using Kestrel.Tidewood.Game.World.SeamlessZoom;

namespace Kestrel.Tidewood.Game.Quests.OrderBoards.Scenery;

/// <summary>The signs over a board's site: something can be delivered, or help is wanted or has come.</summary>
static class OrderBoardSigns
{
    public const float Height = 3.2f;

    const TidewoodFlag Busy = TidewoodFlag.EditMode | TidewoodFlag.PlacementMode | TidewoodFlag.AtSea;

    static readonly Vector3 Beside = new(1.6f, 0, -1.1f);

    public static void Create(Entity site, OrderboardSlotType type, Vector3 place)
    {
        Indicator(site, place, Busy | TidewoodFlag.Visiting).HangSign(Tick(type.Id), Height);
        if (site.Get<MemberHelpIndicatorData>().CanHaveIndicator)
            Indicator(site, place + Beside, Busy).Set(new ViewAssetByHelpStatus(type.Id.Value, "hand", "handshake"));
    }

    static Entity Indicator(Entity site, Vector3 place, TidewoodFlag hiddenDuring) => site.World.Create()
        .Set(new WorldPosition(place)).Set(new InteractionForward(site)).Set<DisabledByType>()
        .Set(new DisableOnTidewoodFlag(hiddenDuring)).Set<DisableOnZoomTag>();

    /// <summary>It takes no room while there is nothing to deliver, and no clicks.</summary>
    static UiNode Tick(Id<OrderboardSlotType> board)
    {
        var sign = new ReadySign(new TickBadge(69));
        return new() { Children = [sign], Components = [new EnableWhenOrderCanBeFulfilled(board, sign)] };
    }
}
