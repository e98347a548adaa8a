/*
 * Shows a mission slot with one of two faces: the progress towards a reward, or the time until the
 * next mission. SetupAsync is the way in for new data: it stores it, fills in the reward and
 * compares the end of the cooldown with the clock to choose the face. A running mission is then
 * set at once by SetInProgressData or moved along by UpdateInProgressDataAsync. When the countdown
 * ends, the stored data goes through SetupAsync once more, and the slot turns to progress.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Fishing;
using Kestrel.Tidewood.Engine.Audio;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Containers;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Fishing.Fish;
using Kestrel.Tidewood.Game.Ui.Displays;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Game.Ui.Tooltips;
using static Kestrel.Tidewood.Game.Ui.Localization.LocalizerParams;

namespace Kestrel.Tidewood.Game.Fishing.Missions;

enum FishingMissionDisplayState { None = 0, InProgress = 1, InCooldown = 2 }

/// <summary>A slot with a mission: the fish, its progress and the chest; or the time until the next one.</summary>
sealed class FishingMissionProgressOrCooldownItem : FishingMissionSlotItem
{
    const float FillSeconds = .6f;

    readonly IconView fish = new(size: 96), chest = new(size: 72), star = new("star", 36);
    readonly LocalizerNumberAnimator progressText = new() { Style = TextStyles.On(Palette.Orange, 27) };
    readonly UiNode barPlace;
    readonly RandomResourceContainerInfoButton chestInfo = new()
    {
        Height = 48, Padding = new(15, 0, 15, 6), AlignX = Align.Center,
    };
    readonly Localizer rewardAmount = new() { Style = TextStyles.Number };
    readonly TimerDisplay cooldown = new() { Style = TextStyles.Number };
    readonly SkipButton skip;
    readonly UiNode progressFace, cooldownFace;
    /// <summary>
    /// SetInProgressData replaces this object, so read the field anew instead of keeping the bar.
    /// </summary>
    ProgressBar bar = new();
    /// <summary>
    /// Null until the first SetupAsync. Until then the lookups below use id 0, and the timer's
    /// callback does nothing.
    /// </summary>
    FishingMissionData? data;

    public FishingMissionProgressOrCooldownItem()
    {
        barPlace = new()
        {
            Grow = 1, BlocksPointer = true, Components = [new TooltipController(ExplainFish)],
            Children = [bar, new Row { Gather = Align.Center, Spacing = 3, Children = [progressText, star] }],
        };
        fish.Add(new TooltipController(ExplainFish));
        chestInfo.Label.Style = TextStyles.On(Palette.Blue, 24);
        cooldown.Ended = OnCooldownTimerFinished;
        skip = new(SkipTimerType.Production, 0) { AlignY = Align.Center, ActionAsync = OnSkipCooldownAsync };
        progressFace = new Row
        {
            Grow = 1, Spacing = 12,
            Children =
            [
                fish, barPlace,
                new Column { Gather = Align.Center, Children = [chest, chestInfo, rewardAmount] },
            ],
        };
        cooldownFace = new Row
        {
            Grow = 1, Spacing = 18, Active = false,
            Children =
            [
                new IconView("clock", 72),
                new Column
                {
                    Grow = 1, Gather = Align.Center,
                    Children = [new Localizer("missions.next") { Style = TextStyles.Small }, cooldown],
                },
                skip,
            ],
        };
        Children = [progressFace, cooldownFace];
    }

    /// <summary>
    /// None until the first setup, which therefore never runs the bar, even with updatedData set.
    /// </summary>
    public FishingMissionDisplayState DisplayState { get; private set; }

    /// <summary>Where the stars of a sold fish fly.</summary>
    public UiNode RarityStarObject => star.Active ? star : bar;

    DesignData Design => Get<IBalancingDataService>().Current;

    FishingMissionType? Mission => Design.FishingMissions.Find(new(data?.MissionId ?? 0));

    /// <summary>An event's slot counts fish instead of stars.</summary>
    bool IsOfEvent =>
        Design.FishingMissionBoats.Find(new(data?.MarketBoatId ?? 0))?.Slot(SlotId)?.EventId is not null;

    public void SetupInBackground(FishingMissionData shown, bool updatedData) =>
        InBackground(() => SetupAsync(shown, updatedData));

    /// <param name="updatedData">Lets a running mission's progress run to its new value, and waits for that.</param>
    public async Task SetupAsync(FishingMissionData shown, bool updatedData)
    {
        data = shown;
        // Only the first reward is shown; a missing or empty list skips this part.
        if (Mission?.Reward is [var reward, ..])
        {
            chest.Icon = Design.Items.Find(reward.Item)?.Icon ?? "";
            // Either the chest button or the plain amount is shown: the amount steps in when the
            // button doesn't accept the item.
            chestInfo.Active = chestInfo.TrySetRandomResourceId(reward.Item);
            rewardAmount.Active = !chestInfo.Active;
            rewardAmount.Shows = reward.Amount;
        }
        // Has to be read before DisplayState changes below. Only a mission that was already on
        // show has a bar to move on from.
        var wasInProgress = DisplayState == FishingMissionDisplayState.InProgress;
        // The end itself no longer counts as cooldown: with an end of 100, the slot waits at 99
        // and shows progress at 100.
        var isInCooldown = Get<ITimeService>().CurrentUtcTimestampInt < shown.CooldownEndTimestamp;
        DisplayState = isInCooldown ? FishingMissionDisplayState.InCooldown : FishingMissionDisplayState.InProgress;
        cooldown.EndTimestamp = skip.EndTimestamp = shown.CooldownEndTimestamp;
        cooldownFace.Active = isInCooldown;
        progressFace.Active = !isInCooldown;
        // The hidden progress face keeps its old content. That does no harm to the next mission,
        // since after a cooldown the face is set afresh without animation.
        if (isInCooldown) return;

        fish.Icon = shown.FishIconReference;
        // A bar at 3 of 10 that gets 5 runs there if updatedData is set. With updatedData false,
        // or straight after a cooldown, it stands at 5 at once.
        if (wasInProgress && updatedData) await UpdateInProgressDataAsync(shown);
        else SetInProgressData(shown);
    }

    static float ShareOf(FishingMissionData shown) => FishMath.Share(shown.CurrentProgress, shown.MaxProgress);

    void SetInProgressData(FishingMissionData shown)
    {
        star.Active = !IsOfEvent;
        bar.Destroy();
        // The colour depends on whether the slot is an event's, and the slot may have new data, so
        // a new bar is made each time.
        bar = new() { Colors = IsOfEvent ? Palette.Blue : Palette.Orange, Seconds = FillSeconds, Height = 42 };
        // Index 0 puts the new bar where the old one was, before the row with the number and the
        // star.
        barPlace.Insert(0, bar);
        bar.SetValueWithoutAnimation(ShareOf(shown));
        progressText.SetTwoValuesWithoutAnimation(shown.CurrentProgress, shown.MaxProgress);
    }

    /// <summary>It ends also if the item is put away meanwhile.</summary>
    async Task UpdateInProgressDataAsync(FishingMissionData shown)
    {
        progressText.SetProportionalValue(shown.CurrentProgress, shown.MaxProgress);
        // WhenAny doesn't throw when the filling is cancelled, so the code goes on and has to ask
        // IsEnabled itself.
        await Task.WhenAny(bar.FillAsync(ShareOf(shown)));
        // The sound and the chest's jump are kept for a full bar: 9 of 10 ends here, 10 of 10 goes
        // on.
        if (shown.CurrentProgress < shown.MaxProgress || !IsEnabled) return;
        Get<IAudioService>().Play("complete");
        await Task.WhenAny(Tween.PunchScale(chest, new(.6f), .7f).Ended);
    }

    /// <summary>
    /// Gives null if the mission or its fish isn't in the design data. The text differs for events,
    /// whose slots count fish.
    /// </summary>
    TooltipFishable? ExplainFish() => Design.Fishables.Find(Mission?.FishableId) is { } wanted
        ? new(wanted, CreateText(IsOfEvent ? "missions.eventTooltip" : "missions.tooltip"))
        : null;

    void OnCooldownTimerFinished()
    {
        // The data is the same but the clock has moved on, so SetupAsync now finds the cooldown
        // over. Coming from a cooldown, nothing is animated.
        if (data is not null) SetupInBackground(data, updatedData: false);
    }

    /// <summary>
    /// The button lies on the cooldown face, which starts inactive and is shown only by SetupAsync,
    /// after data has been stored; hence data isn't null here.
    /// </summary>
    Task OnSkipCooldownAsync() => Get<IFishingMissionService>().SkipMissionCooldownAsync(data!.MarketBoatId, SlotId);
}
