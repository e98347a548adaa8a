/*
 * Keeps the record of the last claimed thresholds and combines it with the inventory into the
 * standing that the season's views ask for. The record is replaced as a whole by answers of the
 * server, either to an info request or to a claim, and an event then tells the listeners. Info is
 * requested at login, after a season starts, when a level opens one, and when a claim gets no
 * answer. The background requests share one refresher, which repeats them until they succeed.
 */
using System.Numerics;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Core.Application;
using Kestrel.Tidewood.Game.Data.Checks;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Data.Requests;
using Kestrel.Tidewood.Game.Events;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Progression.Levels;
using Kestrel.Tidewood.Game.Quests;
using Kestrel.Tidewood.Game.Services;
using Kestrel.Tidewood.Game.Shop;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Progression.SeasonPass;

/// <summary>Knows which rewards of the running season are claimed, and claims the next.</summary>
sealed class SeasonRewards : GameService
{
    const int TimeInSecondsUntilEventEndToBlockSeasonPassPurchase = 600;

    /// <summary>Seconds in which the server catches up with the start of a season.</summary>
    const int InfoDelay = 1;

    /// <summary>The points of the last claimed thresholds. They hold for their own run only.</summary>
    (int RunId, int Free, int Premium)? claimed;

    Refresher Info => field ??= new(AskUntilAnsweredAsync);

    /// <summary>
    /// Points and pass are read from the inventory at each call; only the claims come from the
    /// record.
    /// </summary>
    public SeasonStanding Standing
    {
        get
        {
            var (season, inventory) = (Season, Get<IPlayerInventoryService>());
            // A running season without a record of its own starts from zeros, so the claims of the
            // run before don't count for it. With no season running, the last record is still
            // reported, but with 0 points and no pass.
            var (_, free, premium) = season is null || IsKnown(season) ? claimed ?? default : default;
            return season is null
                ? new(0, free, premium, HasPass: false)
                : new(inventory.GetAmount(season.Type.PointsType), free, premium,
                    inventory.GetAmount(season.Type.PassType) > 0);
        }
    }

    /// <summary>
    /// Besides an offer from the server, more than 600 seconds must be left. For a season that ends
    /// at 10000, the last second for buying is 9399, as at 9400 both sides are equal.
    /// </summary>
    public bool CanBuyPass => !Standing.HasPass && Season is { } season && IsForSale(season.Type) && season.Run.EndTime
        > Get<ITimeService>().CurrentUtcTimestampInt + TimeInSecondsUntilEventEndToBlockSeasonPassPurchase;

    RunningSeason? Season => Get<ISeasonPassQuestsImpl>().Running;

    /// <summary>Not every server sells something.</summary>
    bool IsForSale(SeasonFestivalType season) => Get<IPaymentOfferService>().GetAllOffersCommunicatedFromBackend()
        .Any(offer => offer.OfferId == season.SeasonPassOfferId?.Value);

    /// <summary>
    /// Does nothing without a running season. The run's id is taken before the first wait, so the
    /// answer is stored under the run that was asked about, even if another has started since.
    /// </summary>
    public async Task RequestInfoAsync()
    {
        if (Season is not { Run.EventId: var runId }) return;
        var network = Get<INetworkService>();
        var answer = await network.SendNetworkMessageAsync(new SeasonFestivalInfoRequest { EventId = runId });

        // The end of the season before has taken its points, and no answer has told that yet.
        if (answer.Points != Standing.Points) await network.SendNetworkMessageAsync(new InventoryInfoRequest());
        // Comes after the inventory request, so that listeners to the event find points and claims
        // that belong together. If a request throws, the old record stays.
        SetSeasonPassInfo(runId, answer.Threshold, answer.PassThreshold);
    }

    /// <summary>A failure doesn't stop the start: the request is repeated in the background.</summary>
    public async Task RequestInfoAtLoginAsync()
    {
        try
        {
            await RequestInfoAsync();
        }
        catch (Exception trouble) when (trouble is not OperationCanceledException)
        {
            trouble.LogFailure<SeasonRewards>();
            RequestInfoInBackground();
        }
    }

    /// <summary>Asks until it is answered.</summary>
    public void RequestInfoInBackground() => Guard.InBackground(Info.RunAsync);

    /// <summary>
    /// Returns true only once the server has answered and the record is updated. An index beyond
    /// the track ends the claim, while a negative one just leaves out its side, which is then sent
    /// as None.
    /// </summary>
    public async Task<bool> ClaimAsync(
        int freeIndex, int premiumIndex, Vector2 startPoint, SeasonPassRewardType type, Func<Task> sayStorageIsFull)
    {
        if (Season is not { Type.Threshold: var track } season || Math.Max(freeIndex, premiumIndex) >= track.Count)
            return false;

        var (free, premium) = (track.ElementAtOrDefault(freeIndex), track.ElementAtOrDefault(premiumIndex));
        List<ItemTransaction> rewards = [.. premium?.ThresholdPassReward ?? []];
        // The free reward goes before those of the pass, so its room is checked first.
        if (free?.ThresholdReward is { } reward) rewards.Insert(0, reward);
        // All checks come before the request: the first reward without room shows the text and
        // ends the claim with nothing sent.
        foreach (var each in rewards)
        {
            var hasRoom = Get<IRequirementService>().PlayerInventory.InventoryItemsStorageSpaceAvailableCheck([each]);
            if (await hasRoom.WithoutLimitReachedHandling().IsMetAsync()) continue;
            await sayStorageIsFull();
            return false;
        }

        var request = new ClaimSeasonFestivalRewardsRequest
        {
            EventId = season.Run.EventId,
            Threshold = free?.RequiredPoints ?? SeasonStanding.None,
            PassThreshold = premium?.RequiredPoints ?? SeasonStanding.None,
        };
        // Rewards of the vault levels are granted without flying pellets.
        var dropsPellets = type == SeasonPassRewardType.Standard;
        if (await Get<IPlayerRequests>().AskAsync(request, startPoint, dropsPellets) is not { } answer)
        {
            RequestInfoInBackground(); // The server knows another state than the game.
            return false;
        }

        SetSeasonPassInfo(request.EventId, answer.Threshold, answer.PassThreshold);
        return true;
    }

    protected override void Initialize()
    {
        Events.AddListener<EventStartedEvent>(started => Guard.InBackground(async () =>
        {
            // Offers are asked for at once, but the claims only after the delay, when the server
            // knows the new run.
            if (!IsNewsOfSeason(started.EventParam)) return;
            Get<IPaymentOfferService>().RequestOfferInfoInBackground();
            await Loop.Delay(InfoDelay);
            RequestInfoInBackground();
        }));
        Events.AddListener<EventEndedEvent>(ended =>
        {
            if (IsNewsOfSeason(ended.EventParam)) Get<IPaymentOfferService>().RequestOfferInfoInBackground();
        });
        Events.AddListener<PlayerLevelUpEvent>(_ =>
        {
            // A level may meet the requirements of a season that has long been running, whose
            // start brought no request that could be answered then. Once its record is there,
            // further levels ask nothing.
            if (Season is { } opened && !IsKnown(opened)) RequestInfoInBackground();
        });
    }

    /// <summary>What runs at the first login is asked about by the start itself.</summary>
    bool IsNewsOfSeason(EventParam run) =>
        Design.EventOf(run)?.Kind == EventKind.SeasonFestival && Get<IInitializationStateService>().IsGameReady;

    /// <summary>
    /// Compares runs, not seasons, so a repeat of the same season counts as unknown until its own
    /// answer comes.
    /// </summary>
    bool IsKnown(RunningSeason season) => claimed?.RunId == season.Run.EventId;

    /// <summary>
    /// The only place that writes the record. It does so before the event, since listeners read
    /// Standing when they are told.
    /// </summary>
    void SetSeasonPassInfo(int runId, int free, int premium)
    {
        claimed = (runId, free, premium);
        Events.SendEvent(new SeasonFestivalRewardsUpdatedEvent());
    }

    /// <summary>
    /// Ends with the first request that succeeds, or when no season is running any more, as
    /// RequestInfoAsync then returns without asking. Only request failures are repeated, with
    /// pauses from a backoff that starts afresh in each run; other exceptions end the loop.
    /// </summary>
    async Task AskUntilAnsweredAsync()
    {
        var backoff = new Backoff();
        while (true)
        {
            try
            {
                await RequestInfoAsync();
                return;
            }
            catch (Exception trouble) when (trouble.IsRequestFailure())
            {
                Log.Warning<SeasonRewards>($"The season's rewards couldn't be refreshed: {trouble.Message}");
                await Loop.Delay(backoff.NextPauseInSeconds());
            }
        }
    }
}
