/*
 * Claims and uses treats, renames the dog, and tells what can be claimed and what deserves a look.
 * Claims, uses and names go to the server; a use that succeeds ends in a celebration of its
 * rewards. Whether a claim has been seen is kept in the save, one flag for each kind of treat, and
 * setting a flag sends the event on which sign and conditions refresh. Letters with community
 * treats are left to CommunityLuckyTreatInboxRewardChecker, which comes back here to use what it
 * has claimed. Design values and other services are looked up at each use, so no copy is held
 * here.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Audio;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Celebrations;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Data.Requests;
using Kestrel.Tidewood.Game.Events.LuckyTreats.Ui;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Profile.PlayerActionCounters;
using Kestrel.Tidewood.Game.Progression.Names;
using Kestrel.Tidewood.Game.Progression.Unlocks;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Events.LuckyTreats;

sealed class LuckyTreatService : GameService, ILuckyTreatService
{
    public Id<WorldSlotType> DoghouseWorldSlotId => Treats.DoghouseWorldSlotId;
    public FeatureUnlockType DoghouseUnlockAsset => Design.FeatureUnlocks[FeatureUnlockType.Doghouse];
    public ResourceType RegularLuckyTreatResourceBalancingAsset => Design.Resources[Treats.Regular];
    public ResourceType CommunityLuckyTreatResourceBalancingAsset => Design.Resources[Treats.Community];

    LuckyTreatConstants Treats => Design.Constants.LuckyTreats;
    IPlayerInventoryService Inventory => Get<IPlayerInventoryService>();
    IPlayerActionCountersService Counters => Get<IPlayerActionCountersService>();

    public bool IsDoghouseUnlocked() => Get<IFeatureUnlockService>().IsFeatureUnlocked(FeatureUnlockType.Doghouse);

    public Task OpenDoghouseDialogAsync() => Get<IUiStackingService>().AskAsync(new LuckyTreatDialog());

    public async Task ClaimLuckyTreatAsync()
    {
        if (!await Get<IPlayerRequests>().TryAsync(new ClaimLuckyTreatRequest())) return;
        // Clearing the mark makes the next claim news again. It waits until the celebration has
        // closed, and is left out if the treat couldn't be used.
        if (await UseLuckyTreatAsync(Treats.Regular, 1)) MarkLuckyTreatClaimAsSeen(Treats.Regular, hasSeen: false);
    }

    public async Task<bool> UseLuckyTreatAsync(Id<ResourceType> treat, int amount)
    {
        var request = new UseLuckyTreatRequest { ResourceId = treat.Value, Amount = amount };
        var answer = await Get<IPlayerRequests>().AskAsync(request, dropsPellets: false);
        // No answer means that the use was not done, so nothing is held back or celebrated.
        if (answer is null) return false;

        // Disposed when the method ends, even if the celebration throws. The changes thus stay
        // held back for as long as the rewards are being shown, and no longer.
        using var heldBack = Inventory.HoldBackAll(
            Inventory.TakeChangesBy(answer).Select(change => change.ToItemTransaction()));
        Get<IAudioService>().Play(DogModels.Bark);
        await Get<IRewardCelebrationService>().ShowRewardCelebrationWithoutPelletDropsAsync(
            [.. answer.Rewards], new()
            {
                SourceIcon = DogModels.Icon,
                SourceName = LocalizerParams.CreateText(Design.NameKey(Design.Resources[treat]), amount),
            });
        return true;
    }

    public Task RenameDogAsync(string dogName) =>
        Get<INetworkService>().SendNetworkMessageAsync(new ChangeLuckyTreatDogNameRequest { Name = dogName });

    public string GetDogName()
    {
        var names = Get<IRenamableObjectService>();
        if (names.TryGetRenamableName(RenamableObjectType.RenamableLuckyTreatDog, out var name)) return name;
        Log.Error<LuckyTreatService>("No dog name has been found, not even a default name! "
            + "Check RenamableObjectService if a default name is being set there!");
        // Empty rather than null, so the dialog for names can still open and put it into its
        // field.
        return "";
    }

    public bool CanClaimLuckyTreat(Id<ResourceType> treat, out int timeInSecondsUntilReset)
    {
        timeInSecondsUntilReset = 0;
        // An unknown treat or a locked doghouse ends here, before any counter is asked, and the
        // time stays 0.
        if (!IsKnown(treat, "Cannot check if lucky treat can be claimed.") || !IsDoghouseUnlocked()) return false;
        // IsKnown has let only two kinds through, so whatever isn't the regular treat is the
        // community's.
        var counter = treat == Treats.Regular ? Treats.ClaimCounter : Treats.CommunityClaimCounter;
        if (!Counters.IsActionLimitReached(Design.PlayerActionCounters[counter])) return true;
        timeInSecondsUntilReset = Counters.GetTimeInSecondsUntilNextReset(counter.Value);
        return false;
    }

    public Task ClaimCommunityLuckyTreatInboxMessageIfAvailableAsync() =>
        Get<CommunityLuckyTreatInboxRewardChecker>().ClaimAndStartListeningAsync();

    /// <summary>
    /// An unknown treat counts as unseen. It still raises no badge, because HasUnseenClaim asks
    /// CanClaimLuckyTreat first, and that refuses it.
    /// </summary>
    public bool IsNewLuckyTreatClaimSeen(Id<ResourceType> treat) =>
        IsKnown(treat, "Cannot check if available claim is seen.") && Get<ISaveService>().Get(SeenKeyOf(treat));

    public void MarkLuckyTreatClaimAsSeen(Id<ResourceType> treat, bool hasSeen)
    {
        if (!IsKnown(treat, "Cannot set lucky treat claim as seen.")) return;
        Get<ISaveService>().Set(SeenKeyOf(treat), hasSeen);
        // Sent after the flag is stored, since listeners read it back, and sent even if the value
        // is the same as before.
        Events.SendEvent(new LuckyTreatClaimSeenStatusChangedEvent());
    }

    /// <summary>
    /// HasUnseenClaim has its body in the interface and is no member of this class, hence the cast.
    /// </summary>
    public bool ShouldShowLuckyTreatBadge() =>
        Offered([Treats.Regular, Treats.Community]).Any(((ILuckyTreatService)this).HasUnseenClaim);

    /// <summary>
    /// The smaller of limit and stock: a limit of 5 and a stock of 3 give 3. The comparison is made
    /// in long before the cast, so a stock too large for an int is cut down to the limit first.
    /// </summary>
    public int GetCurrentMaxTreatUsageAmount(Id<ResourceType> treat) =>
        (int)Math.Min(Treats.MaxAmountOfUsableDogTreatsAtOnce, AmountOf(treat));

    public string GetIndicatorIconReference()
    {
        var offered = Offered(Treats.IconPriorityList).ToList();
        // Goes through the priority list twice, first for treats marked unseen and then for those
        // that can be claimed, and falls back on the regular one. If the list is community,
        // regular, and the community treat is seen but claimable while the regular one is unseen,
        // the regular one wins.
        var winner = offered.Where(treat => !IsNewLuckyTreatClaimSeen(treat))
            .Concat(offered.Where(treat => CanClaimLuckyTreat(treat, out _)))
            .FirstOrDefault(Treats.Regular);
        return Design.Resources[winner].Icon;
    }

    /// <summary>They come by letter to whoever has the doghouse.</summary>
    public bool IsCommunityDogTreatFeatureAvailable() => AmountOf(Treats.Community) > 0 || IsDoghouseUnlocked();

    /// <summary>
    /// Drops the community treat while its feature is unavailable and keeps the given order, on
    /// which the choice of the icon relies.
    /// </summary>
    IEnumerable<Id<ResourceType>> Offered(IEnumerable<Id<ResourceType>> treats) =>
        treats.Where(treat => treat != Treats.Community || IsCommunityDogTreatFeatureAvailable());

    /// <summary>
    /// A treat that the design doesn't know counts as 0, so none of it can be used.
    /// </summary>
    long AmountOf(Id<ResourceType> treat) => Design.Resources.Find(treat) is { } known
        ? Inventory.GetAmount(known.Item)
        : 0;

    /// <summary>
    /// Takes every id but the regular one for the community's, so callers must ask IsKnown first,
    /// or they would touch the wrong flag.
    /// </summary>
    Setting<bool> SeenKeyOf(Id<ResourceType> treat) =>
        treat == Treats.Regular ? SaveKeys.HasSeenLuckyTreatClaimKey : SaveKeys.HasSeenCommunityLuckyTreatClaimKey;

    bool IsKnown(Id<ResourceType> treat, string consequence)
    {
        if (treat == Treats.Regular || treat == Treats.Community) return true;
        Log.Error<LuckyTreatService>($"Received unknown resource id: {treat.Value}! {consequence}");
        return false;
    }
}
