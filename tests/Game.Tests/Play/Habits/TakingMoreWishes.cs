using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Fishing;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Fishing;
using Kestrel.Tidewood.Game.Fishing.Market;
using Kestrel.Tidewood.Game.Fishing.Missions;

namespace Kestrel.Tidewood.Game.Tests.Play.Habits;

/// <summary>Pays the market ship for another of its wishes.</summary>
sealed class TakingMoreWishes() : Occasional(first: 7, visitsBetween: 5)
{
    protected override bool TryAct(Islander player)
    {
        var boat = player.Design.FishingMissionBoats[0];
        if (boat.MissionSlot.FirstOrDefault(slot => slot.EventId is null && !IsOpen(player, boat, slot)) is not { } next
            || !next.Requirements.AreMet(player.Get<IPlayerFacts>()) || next.Costs is not { } cost
            || !player.CanPay([cost])) return false;
        player.TryByHand("mission slot", () => TryBuy(player, next.MissionSlotId) && IsOpen(player, boat, next));
        return true;
    }

    static bool IsOpen(Islander player, FishingMissionBoatType boat, MissionSlot slot) => player
        .Get<IFishingMissionService>().TryGetMissionByMarketBoatIdAndSlotId(boat.Id.Value, slot.MissionSlotId, out _);

    static bool TryBuy(Islander player, int slot)
    {
        var angler = new Angler(player);
        var ship = player.Get<Engine.Entities.World>().With<FishingMarketShipTag>().First!.Value;
        if (!angler.TrySailOut() || !angler.TryCallAt(ship)) return false;
        // An event's page comes first, so that it may lie to the left.
        for (var page = 0; page < 4 && !player.Press(FindPrice()); page++)
        {
            var pages = player.See<FishingMissionItemContainer>()!;
            var isLeft = FindPrice()?.WindowBounds.Center.X < pages.WindowBounds.Center.X;
            player.Press(isLeft ? pages.Find<SignButton>() : pages.All<SignButton>().LastOrDefault());
            player.Hand.RunFor(1);
        }
        player.Press(player.See<BuyMissionSlotDialog>()?.Find<CostButton>());
        player.Hand.RunFor(1);
        player.LookUp();
        return true;

        CostButton? FindPrice() =>
            player.Hand.Find<LockedByFeeFishingMissionSlotItem>(item => item.SlotId == slot)?.Find<CostButton>();
    }
}
