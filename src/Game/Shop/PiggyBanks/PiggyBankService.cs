/*
 * Keeps the player's bank as the server last sent it and answers questions about it from that
 * copy. Login state and the replies to info and progress requests all go through SetPiggyBankData,
 * which tells listeners what changed. More gems in the inventory make it ask the server to
 * progress the bank, while a started event or a new level makes it fetch the bank. The design
 * supplies thresholds and offer, and the calendar tells whether the run is still on. A bank can
 * outlast its run until LastChanceEndTime, and that last chance has a dialog flow of its own.
 */
using System.Diagnostics.CodeAnalysis;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Design.Shop;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Events;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Progression.Levels;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Shop.PiggyBanks;

sealed class PiggyBankService : GameService, IPiggyBankService
{
    /// <summary>
    /// Null while the player has no bank; the queries then answer with zero, false or None.
    /// </summary>
    PiggyBankParam? current;
    bool isPiggyBankDialogOpen, isOfferingLastChance, isProgressing, hasNewGems;
    /// <summary>
    /// The amount at the last report, to tell a gain from a loss. It starts at zero, so a first
    /// report above zero counts as a gain.
    /// </summary>
    long gemsHeld;

    /// <summary>The run whose bank the player knows. The calendar forgets that when the run ends.</summary>
    int explainedEventId;

    public ResourceType? PiggyBankGemResourceBalancingAsset =>
        Design.Constants.PiggyBankGems is { } gems ? Design.Items.Find(gems) as ResourceType : null;

    IEventService Calendar => Get<IEventService>();

    INetworkService Network => Get<INetworkService>();

    IUiStackingService Views => Get<IUiStackingService>();

    int Now => Get<ITimeService>().CurrentUtcTimestampInt;

    public void SetPiggyBankData(PiggyBankParam? piggyBank)
    {
        // Progress and fill are worked out from current, so the old values have to be read before
        // it is replaced.
        var progressBefore = GetCurrentPiggyBankProgress();
        var fillBefore = GetCurrentPiggyBankFillType();
        current = piggyBank;
        var fill = GetCurrentPiggyBankFillType();
        // The subtraction binds tighter than ??, so losing the bank sends 0 and not a loss. Going
        // from 40 to 55 sends 15, and a new bank at 0 after one at 100 sends -100. It is sent even
        // when nothing changed.
        Events.SendEvent(new PiggyBankUpdatedEvent(piggyBank?.Progress - progressBefore ?? 0));
        if (piggyBank is not null && fill != fillBefore) Events.SendEvent(new PiggyBankFillTypeChangedEvent(fill));
    }

    /// <summary>
    /// Reaching a threshold counts as passing it. With a milestone of 100 and a maximum of 200, 99
    /// is None, 100 and 199 are FirstMilestone and 200 is Full. A bank without content in the
    /// design is None as well.
    /// </summary>
    public PiggyBankFillType GetCurrentPiggyBankFillType() =>
        !TryGetCurrentPiggyBankContent(out var content) || current!.Progress < content.MilestoneThreshold
            ? PiggyBankFillType.None
            : current.Progress < content.MaxHC ? PiggyBankFillType.FirstMilestone : PiggyBankFillType.Full;

    public int GetCurrentPiggyBankProgress() => current?.Progress ?? 0;

    /// <summary>
    /// Comparing with null gives false, so no bank means not active. The end second itself no
    /// longer counts.
    /// </summary>
    public bool HasActivePiggyBank() => Now < current?.LastChanceEndTime;

    public bool TryGetActivePiggyBankEvent([NotNullWhen(true)] out EventParam? run)
    {
        run = null;
        return Design.PiggyBankEventId() is { } id && Calendar.TryGetActiveEventByBalancingId(id, out run);
    }

    /// <summary>
    /// Also false once the run has left the calendar, which is why explainedEventId is kept beside
    /// it.
    /// </summary>
    public bool HasPiggyBankBeenSeen() =>
        current is not null && TryGetActivePiggyBankEvent(out var run) && run.HasBeenSeen;

    public int GetCurrentPiggyBankEndTimestamp() =>
        current is not null && TryGetActivePiggyBankEvent(out var run) ? run.EndTime : 0;

    public bool TryGetCurrentPiggyBankBalancingAsset([NotNullWhen(true)] out PiggyBankType? type) =>
        (type = current is null ? null : Design.PiggyBanks.Find(new(current.BalancingId))) is not null;

    public bool TryGetCurrentPiggyBankContent([NotNullWhen(true)] out PiggyBankContent? content)
    {
        content = null;
        return TryGetCurrentPiggyBankBalancingAsset(out var type)
            && type.TryGetShiftLevelContent(current!.ShiftLevel, out content);
    }

    /// <summary>
    /// Succeeds only if there is a bank whose type names an offer, that offer has a variant for the
    /// bank's shift level, and the payment service can supply its package.
    /// </summary>
    public bool TryGetCurrentPiggyBankPaymentOfferPackage([NotNullWhen(true)] out PaymentOfferPackage? package)
    {
        package = null;
        return TryGetCurrentPiggyBankBalancingAsset(out var type) && type.RelatedOfferId is { } offer
            && type.VariantFor(Design, current!.ShiftLevel) is { } variant
            && Get<IPaymentOfferService>()
                .TryGetCachedOrCreateOfferPackage(offer.Value, variant.SpecificationId, out package);
    }

    public async Task GetPiggyBankInfoAsync() =>
        SetPiggyBankData((await Network.AskAcrossReconnectsAsync(new PiggyBankInfoRequest())).PiggyBank);

    public async Task ProgressPiggyBankAsync() =>
        SetPiggyBankData((await Network.SendNetworkMessageAsync(new ProgressPiggyBankRequest())).PiggyBank);

    public Task MarkPiggyBankLastChanceAsSeenAsync() =>
        Network.SendNetworkMessageAsync(new MarkLastPiggyBankChanceAsSeenRequest());

    public async Task OpenPiggyBankDialogAsync()
    {
        // The id is copied because a reply may replace current during the awaits below.
        if (current is not { EventId: var eventId }) return;
        if (!HasPiggyBankBeenSeen() && explainedEventId != eventId) await Views.AskAsync(new PiggyBankInfoDialog());
        explainedEventId = eventId;
        // In the last chance the calendar no longer knows the run.
        if (Calendar.TryGetEventParamByServerId(eventId, out _)) await Calendar.MarkEventAsSeenAsync(eventId);
        await ShowDialogAsync();
        // Looked at after the dialog has closed, since time may have run out while it was open. If
        // the bank is gone by then, the comparison is false.
        if (Now >= current?.LastChanceEndTime) await MarkPiggyBankLastChanceAsSeenAsync();
    }

    /// <summary>A reconnect while it waits for the player doesn't bring the dialog a second time.</summary>
    public async Task OpenLastChanceDialogIfPossibleAsync()
    {
        if (isOfferingLastChance || isPiggyBankDialogOpen || !IsLastChance()) return;
        // Set before the first await, so a second call during the waits turns back at the check
        // above. The DisposeAction clears it on every way out, exceptions included.
        isOfferingLastChance = true;
        using var _ = new DisposeAction(() => isOfferingLastChance = false);
        // The dialog needs its price, and nothing else shall lie over the only time that it is shown.
        await Get<IPaymentOfferService>().RequestOfferInfoAsync();
        await Get<IPlayerActivity>().UntilFreeAsync();
        // The waits can take long, and by now the time may be up or the bank replaced. When this
        // passes, current isn't null, because HasActivePiggyBank is false without a bank.
        if (!IsLastChance()) return;
        explainedEventId = current!.EventId;
        await ShowDialogAsync();
        await MarkPiggyBankLastChanceAsSeenAsync();
    }

    protected override void Initialize()
    {
        if (Design.Constants.PiggyBankGems is { } gems) Get<IPlayerInventoryService>().Held(gems).Watch(OnGemsChanged);
        Events.AddListener<EventStartedEvent>(started =>
        {
            if (Design.IsPiggyBankEvent(started.EventParam)) Guard.InBackground(GetPiggyBankInfoAsync);
        });
        Events.AddListener<EventEndedEvent>(ended =>
        {
            if (!Design.IsPiggyBankEvent(ended.EventParam)) return;
            // Carries what the calendar knew over into the last chance, so the explanation isn't
            // shown again there.
            if (ended.EventParam.HasBeenSeen) explainedEventId = ended.EventParam.EventId;
            // A player who has the dialog open as the run ends is already looking at the offer, so
            // the last chance needn't be announced.
            if (isPiggyBankDialogOpen) Guard.InBackground(MarkPiggyBankLastChanceAsSeenAsync);
        });
        // The new level may be the one that the running event asks for.
        Events.AddListener<PlayerLevelUpEvent>(levelUp =>
        {
            if (current is null && TryGetActivePiggyBankEvent(out _)) Guard.InBackground(GetPiggyBankInfoAsync);
        });
    }

    /// <summary>
    /// The run is over, time is left and the milestone has been reached. A bank below the milestone
    /// gets no last chance dialog.
    /// </summary>
    bool IsLastChance() => !TryGetActivePiggyBankEvent(out _) && HasActivePiggyBank()
        && GetCurrentPiggyBankFillType() != PiggyBankFillType.None;

    async Task ShowDialogAsync()
    {
        isPiggyBankDialogOpen = true;
        try
        {
            await Views.AskAsync(new PiggyBankDialog());
        }
        finally
        {
            isPiggyBankDialogOpen = false;
        }
    }

    /// <summary>Only an increase asks again, so gems that the server leaves cause no endless requests.</summary>
    void OnGemsChanged(long held)
    {
        // Or-ing keeps an earlier gain: if the amount goes from 10 to 15 and then to 12 before the
        // loop looks, the gain still counts.
        hasNewGems |= held > gemsHeld;
        gemsHeld = held;
        if (hasNewGems && !isProgressing) Guard.InBackground(PutNewGemsInAsync);
    }

    async Task PutNewGemsInAsync()
    {
        isProgressing = true;
        try
        {
            while (hasNewGems)
            {
                // Cleared before the request, so a gain during the await sets it again and causes
                // another round. Clearing it afterwards would lose that gain.
                hasNewGems = false;
                await ProgressPiggyBankAsync();
            }
        }
        finally
        {
            isProgressing = false;
        }
    }
}

static class PiggyBankEvents
{
    public static Id<EventType>? PiggyBankEventId(this DesignData design) =>
        design.Events.FirstOrDefault(type => type.Kind == EventKind.PiggyBankEvent)?.Id;

    /// <summary>
    /// Without a piggy bank event in the design the left side is null and equals no id, so the
    /// answer is false.
    /// </summary>
    public static bool IsPiggyBankEvent(this DesignData design, EventParam run) =>
        design.PiggyBankEventId()?.Value == run.BalancingId;
}
