/*
 * Takes a landed fish from the server request to the player's choice. CatchAsync blocks casting,
 * sends the catch and applies the answer, then celebrates it or, after a refusal, reloads the
 * fishing state. Both ways end in OfferCatchAsync, which asks about the fish in temporary storage
 * and sends a second request to keep or release it. OfferCatchAsync can also be called by itself,
 * and isAsking keeps such calls from overlapping.
 */
using System.Numerics;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Energy;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Data.Pellets;
using Kestrel.Tidewood.Game.Data.Requests;
using Kestrel.Tidewood.Game.Fishing.Controls;
using Kestrel.Tidewood.Game.Fishing.Encyclopedia;
using Kestrel.Tidewood.Game.Fishing.Storage;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Fishing.Reeling;

/// <summary>What follows a landed fish: the request, the treasure, and the choice to keep or release.</summary>
sealed class CatchFlow : GameService
{
    /// <summary>
    /// True from before the dialog opens until the request that follows it has ended, so the same
    /// fish isn't offered twice at once.
    /// </summary>
    bool isAsking;

    IFishingService Fishing => Get<IFishingService>();
    FishingInventory Hold => Get<FishingInventory>();
    Vector2 WindowCenter => Get<WorldCamera>().WindowSize / 2;

    public async Task CatchAsync(int fishServerId)
    {
        // The player is still pressing from the fight.
        Get<IInputService>().BlockAllActionsOnMap(FishingInput.Casting, GetType());
        try
        {
            if (await RequestAsync(fishServerId) is { } answer) await CelebrateAsync(answer);
            else await RecoverAsync();
        }
        finally
        {
            // In a finally, because a block left behind by an exception would keep the player from
            // casting.
            Get<IInputService>().UnblockAllActionsOnMap(FishingInput.Casting, GetType());
        }
    }

    /// <summary>Asks about the fish on the hook, if there is one: it waits there through a lost connection.</summary>
    public async Task OfferCatchAsync()
    {
        if (isAsking || !Hold.TryGetTempStoredFishable(out var caught)) return;

        isAsking = true;
        try
        {
            // Any result other than Keep or Release leaves the fish in temporary storage, so a
            // later call can ask again.
            var choice = await Get<IUiStackingService>().AskQueuedAsync(new FishingCatchDialog(caught));
            if (choice == CatchChoice.Keep) await KeepAsync();
            else if (choice == CatchChoice.Release) await ReleaseAsync(caught);
        }
        finally
        {
            isAsking = false;
        }
    }

    /// <summary>Applies the whole answer, so that nothing depends on the dialogs. Null if it was refused.</summary>
    async Task<CatchFishableResponse?> RequestAsync(int fishServerId)
    {
        var lure = Get<Engine.Entities.World>().FishingCost.LureBalancingId;
        try
        {
            var answer = await Get<INetworkService>().SendNetworkMessageAsync(
                new CatchFishableRequest { FishingSlotId = fishServerId, LureBalancingId = lure.Value });
            Fishing.SetFishingSlotData(answer.FishingSlot);
            // Energy and the stored fish may be absent from the answer, and then the client's
            // values stay as they are.
            if (answer.Energy is { } energy) Get<IEnergyService>().UpdateEnergyParam(energy);
            Get<IFishingEncyclopediaService>().UpdateEncyclopediaParam(answer.Encyclopedia);
            Get<ISaveService>().Set(SaveKeys.HasCaughtFishKey, true);
            if (answer.TempFishingStorage is { } caught) Hold.UpdateSingleFishingStorageParam(caught);
            return answer;
        }
        catch (NetworkException refusal)
        {
            // Only a NetworkException counts as a refusal. Other exceptions pass through
            // CatchAsync to its caller.
            Log.Warning<CatchFlow>(refusal.Message);
            return null;
        }
    }

    async Task CelebrateAsync(CatchFishableResponse answer)
    {
        var inventory = Get<IPlayerInventoryService>();
        // Only increases are shown as rewards: changes of +2 and -1 leave a single gain of 2.
        var gains = inventory.TakeChangesBy(answer).Select(change => change.ToItemTransaction())
            .Where(gain => gain.Amount > 0).ToList();
        // Each gain yields a handle that must be disposed, which the finally below does even if an
        // animation or dialog fails.
        var unseen = gains.ConvertAll(inventory.HoldBack);
        try
        {
            // An answer without a stored fish looks up id 0, and the leap is skipped when no fish
            // is found.
            if (Design.Fishables.Find(new(answer.TempFishingStorage?.FishableId ?? 0)) is { } fish)
                await Stage.Root.Add(new LeapingFish(fish)).PlayAsync();
            // Only the first container in the answer gets a dialog.
            if (answer.Item.FirstOrDefault(IsTreasure) is { } treasure)
                await Get<IUiStackingService>().AskQueuedAsync(new FishingTreasureCatchDialog(treasure));
            // Awaited inside the try, so the gains stay held back until the player has chosen.
            await OfferCatchAsync();
        }
        finally
        {
            foreach (var heldBack in unseen) heldBack.Dispose();
        }
        // Comes after the handles are disposed, and is reached only if the celebration ended
        // without an exception.
        Get<IFlyingRewardPelletService>().DropPellets(gains, WindowCenter);
    }

    static bool IsTreasure(ItemParam item) => item.InventoryGroupId == InventoryGroupType.Containers.Value;

    /// <summary>The sea isn't what the client took it for.</summary>
    async Task RecoverAsync()
    {
        var text = LocalizerParams.CreateText(FishingTexts.CatchRefusedLocaKey);
        Get<IFloatingTextService>().ShowText(WindowCenter, text);
        // Awaited before the offer, so that the question follows the reload. A fish from an
        // earlier catch may still be waiting even though this one was refused.
        await Fishing.GetFishingInfoAsync();
        await OfferCatchAsync();
    }

    async Task KeepAsync()
    {
        // Without an answer the hold isn't updated here.
        if (await Get<IPlayerRequests>().AskAsync(new CollectFishableRequest(), WindowCenter) is { } answer)
            Hold.UpdateFishingInventory(answer.FishingStorage);
    }

    Task ReleaseAsync(FishingStorageParam caught)
    {
        // Goes out before the server has answered, so a listener can't take it as proof that the
        // release was accepted.
        Events.SendEvent(new FishReleasedEvent());
        return Get<IPlayerRequests>().TryAsync(Fishing.ClearFishingStorageAsync(caught.Id), WindowCenter);
    }
}
