/*
 * Gets more wishes from the first fishing boat in the design. TryAct first pays gems to end a long
 * wait, and if there is none or that fails, buys the next closed slot. Both go through
 * PressOnPage, which sails to the market ship and leafs to the right item, while the dialog after
 * it is confirmed by the caller. PressOnPage reports nothing; success is read from the mission
 * service.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Fishing;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Fishing;
using Kestrel.Tidewood.Game.Fishing.Market;
using Kestrel.Tidewood.Game.Fishing.Missions;

namespace Kestrel.Tidewood.Game.Tests.Play.Habits;

/// <summary>Pays the market ship for another of its wishes, or else for the next one at once.</summary>
sealed class TakingMoreWishes() : Occasional(first: 7, visitsBetween: 5)
{
    /// <summary>More than a wait costs.</summary>
    const int Gems = 50;

    /// <summary>Seconds that one just waits.</summary>
    const int Patience = 120;

    protected override bool TryAct(Islander player)
    {
        var boat = player.Design.FishingMissionBoats[0];
        var missions = player.Get<IFishingMissionService>();
        // The conditions go from cheap to costly, and the mouse comes last. Only a success ends
        // the turn here; any other outcome leads on to the slots.
        if (player.Has(player.Design.Constants.HardCurrency) >= Gems
            && missions.TryGetMissionsByMarketBoatId(boat.Id.Value, out var wishes)
            && wishes.FirstOrDefault(wish => wish.StartTime > player.Timestamp + Patience) is { } late
            && player.TryByHand("mission wait", () =>
            {
                PressOnPage<FishingMissionProgressOrCooldownItem, SkipButton>(player, late.SlotId);
                player.Press(player.See<SkipTimerConfirmationDialog>()?.Find<SkipButton>());
                player.Hand.RunFor(1);
                player.LookUp();
                // The same slot must now hold a wish that starts earlier; the old start is still
                // held in late.
                return missions.TryGetMissionByMarketBoatIdAndSlotId(boat.Id.Value, late.SlotId, out var now)
                    && now.StartTime < late.StartTime;
            })) return true;
        // Slots of events are passed over. Just the first closed slot counts: if its requirements
        // aren't met or it costs too much, later ones aren't looked at. CanPay leaves the savings
        // alone.
        if (boat.MissionSlot.FirstOrDefault(slot => slot.EventId is null && !IsOpen(player, boat, slot)) is not { } next
            || !next.Requirements.AreMet(player.Get<IPlayerFacts>()) || next.Costs is not { } cost
            || !player.CanPay([cost])) return false;
        player.TryByHand("mission slot", () =>
        {
            PressOnPage<LockedByFeeFishingMissionSlotItem, CostButton>(player, next.MissionSlotId);
            player.Press(player.See<BuyMissionSlotDialog>()?.Find<CostButton>());
            player.Hand.RunFor(1);
            player.LookUp();
            return IsOpen(player, boat, next);
        });
        // Answers true even if the slot stayed closed; the miss is kept in the player's ByHand.
        return true;
    }

    /// <summary>
    /// A slot is open when the service knows a mission for it, be it running or still waiting.
    /// </summary>
    static bool IsOpen(Islander player, FishingMissionBoatType boat, MissionSlot slot) => player
        .Get<IFishingMissionService>().TryGetMissionByMarketBoatIdAndSlotId(boat.Id.Value, slot.MissionSlotId, out _);

    /// <summary>Sails to the ship, and leafs to the button of a wish.</summary>
    static void PressOnPage<TItem, TButton>(Islander player, int slot)
        where TItem : FishingMissionSlotItem where TButton : Button
    {
        var angler = new Angler(player);
        // There must be a market ship in the world, otherwise reading Value throws.
        var ship = player.Get<Engine.Entities.World>().With<FishingMarketShipTag>().First!.Value;
        if (!angler.TrySailOut() || !angler.TryCallAt(ship)) return;
        // An event's page comes first, so that it may lie to the left.
        for (var page = 0; page < 4 && !player.Press(Find()); page++)
        {
            var pages = player.See<FishingMissionItemContainer>()!;
            // An item that isn't there yields null, and a comparison with null is false, so the
            // search goes right. If its centre lies at 200 and that of the container at 640, it
            // goes left.
            var isLeft = Find()?.WindowBounds.Center.X < pages.WindowBounds.Center.X;
            player.Press(isLeft ? pages.Find<SignButton>() : pages.All<SignButton>().LastOrDefault());
            player.Hand.RunFor(1);
        }

        // Searched anew on each call, because leafing may have brought up the item or moved it.
        TButton? Find() => player.Hand.Find<TItem>(item => item.SlotId == slot)?.Find<TButton>();
    }
}
