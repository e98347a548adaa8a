/*
 * Shows one slot of the shrine and moves it between empty, offering and running. SetupAsync brings
 * the slot's data and UpdateRune the player's choice; both end in SetupRuneViewAsync, which works
 * out the state, picks an animation from the old and the new state, fills the texts and plays.
 * previousState is the memory between these calls, so the order in which it is read and written
 * matters. Placing a rune only opens a dialog; the slot changes when its owner calls SetupAsync
 * again.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Audio;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Behaviours;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Ui.Displays;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;
using static Kestrel.Tidewood.Game.Ui.Localization.LocalizerParams;

namespace Kestrel.Tidewood.Game.Progression.Runes;

public enum RuneSlotState
{
    /// <summary>
    /// Held until the first setup. As the previous state it tells a rune that was running already
    /// from one that has just started.
    /// </summary>
    None = 0,
    ActiveRune = 1,
    NoActiveRuneSlotUnselected = 2,
    /// <summary>
    /// The slot waits for a rune, but none has been chosen yet.
    /// </summary>
    NoActiveRuneSlotSelectedRuneUnavailable = 3,
    NoActiveRuneSlotSelectedRuneAvailable = 4,
}

/// <param name="ActiveShrineRuneId">Null for an empty slot.</param>
readonly record struct RuneSlotData(bool IsSelected, Id<RuneType>? ActiveShrineRuneId);

/// <summary>One place in the shrine: empty, offering the chosen rune, or counting down a running one.</summary>
sealed class RuneSlot : Card
{
    const float RuneSize = 228;

    readonly RuneViewHandler runeView = new(RuneSize);
    /// <summary>
    /// The rays are 342 wide around a rune of 228, so a margin of -57, a quarter of 228, lets them
    /// stick out evenly.
    /// </summary>
    readonly SunRays glow = new(RuneSize * 1.5f) { Align = Align.Center, Opacity = 0, Margin = -RuneSize / 4 };
    readonly Localizer title = new() { Style = TextStyles.Heading, MaxLines = 1 };
    readonly Localizer message = new() { Style = TextStyles.Soft, Height = 72 }, runTime = new();
    readonly TimerDisplayHolder countdown = new() { Align = Align.Center, WarnsFrom = 0 };
    readonly UiNode noSlotSelected = Hollow("shrine.empty"), selectRuneBelow = Hollow("shrine.choose");
    readonly UiNode selectedSlot, staticTimer, buttons;
    readonly Button place, placeInactive;
    readonly Saturate ghost;
    Id<RuneType>? activeRune, runeToPlace;
    RuneSlotState previousState;
    bool isSelected;

    public RuneSlot()
    {
        (Width, Height) = (432, 486);
        ghost = runeView.Add(new Saturate { Saturation = .35f }, isOn: false);
        staticTimer = new Caption { Icon = "hourglass", IconSize = 42, Label = runTime, AlignY = Align.Center };
        place = new() { Colors = Palette.Orange, Label = new Localizer("shrine.place"), ActionAsync = PlaceAsync };
        placeInactive = new() { Colors = Palette.Grey, Label = new Localizer("shrine.place") };
        placeInactive.ActionAsync = () =>
            Get<IFloatingTextService>().ShowTextAsync(placeInactive, CreateText("shrine.alreadyActive"));
        buttons = new() { Children = [place, placeInactive] };
        selectedSlot = new Column
        {
            Grow = 1, Spacing = 6,
            Children =
            [
                new UiNode { Height = RuneSize + 12, Children = [glow, runeView] },
                title,
                message,
                new Row
                {
                    Height = 78, Spacing = 18, Gather = Align.Center, Children = [countdown, staticTimer, buttons],
                },
            ],
        };
        Children = [noSlotSelected, selectRuneBelow, selectedSlot];
        // Hides all three faces until the first setup.
        SetupComponentsByState(RuneSlotState.None);
    }

    public RuneSlotState State { get; private set; }

    IShrineService Shrine => Get<IShrineService>();

    /// <summary>
    /// activeRune may have ended since the last setup, so the clock decides. A rune that isn't
    /// running has the end time -1, which makes the comparison false too.
    /// </summary>
    bool IsRuneActive =>
        activeRune is { } rune && Get<ITimeService>().CurrentUtcTimestampInt < Shrine.GetActiveRuneEndTime(rune);

    /// <summary>A rune that has ended fades out first.</summary>
    public async Task SetupAsync(RuneSlotData data)
    {
        // Runs once more with the old fields, so that the state leaves ActiveRune and the expiry
        // plays to its end before the new data comes in.
        if (activeRune is not null && activeRune != data.ActiveShrineRuneId && !IsRuneActive)
            await SetupRuneViewAsync(activeRune);
        activeRune = data.ActiveShrineRuneId;
        isSelected = data.IsSelected;
        // An offer doesn't outlast a setup; ShrineDialog offers the chosen rune again afterwards.
        runeToPlace = null;
        await SetupRuneViewAsync(activeRune);
    }

    /// <summary>Offers the rune, if this is the slot that waits for one.</summary>
    public void UpdateRune(Id<RuneType>? rune)
    {
        if (IsRuneActive || !isSelected) return;
        runeToPlace = rune;
        InBackground(() => SetupRuneViewAsync(rune));
    }

    static Column Hollow(string textKey) => new()
    {
        Grow = 1, Gather = Align.Center, Spacing = 27,
        Children =
        [
            new Panel { Style = Plates.Tray with { Radius = 66 }, Width = 183, Height = 210, Align = Align.Center },
            new Localizer(textKey) { Style = TextStyles.Soft, Height = 72 },
        ],
    };

    /// <summary>
    /// The order of the arms matters. From None to ActiveRune the rune was already running, from
    /// another state it is new, and from ActiveRune to an empty state it has expired. A rune on
    /// offer gives RuneSelected even straight after ActiveRune.
    /// </summary>
    static RuneAnimationState GetAnimationState(RuneSlotState current, RuneSlotState previous) => current switch
    {
        RuneSlotState.ActiveRune when previous == RuneSlotState.None => RuneAnimationState.RuneWasAlreadyActive,
        RuneSlotState.ActiveRune => RuneAnimationState.RuneActivated,
        RuneSlotState.NoActiveRuneSlotSelectedRuneAvailable => RuneAnimationState.RuneSelected,
        _ => previous == RuneSlotState.ActiveRune ? RuneAnimationState.RuneExpired : RuneAnimationState.None,
    };

    /// <summary>
    /// The first match wins: a running rune hides the selection, and a slot that isn't selected
    /// ignores runeToPlace.
    /// </summary>
    RuneSlotState GetRuneState() =>
        IsRuneActive ? RuneSlotState.ActiveRune
        : !isSelected ? RuneSlotState.NoActiveRuneSlotUnselected
        : runeToPlace is null ? RuneSlotState.NoActiveRuneSlotSelectedRuneUnavailable
        : RuneSlotState.NoActiveRuneSlotSelectedRuneAvailable;

    async Task SetupRuneViewAsync(Id<RuneType>? id)
    {
        State = GetRuneState();
        // Needs previousState before it is overwritten below. That in turn happens before the
        // first await, so a call that comes in during an animation compares with the newest state.
        var animation = GetAnimationState(State, previousState);
        var hasChanged = State != previousState;
        previousState = State;
        // An expired rune stays on show while its light fades; PlayAsync then switches the
        // components.
        if (animation != RuneAnimationState.RuneExpired) SetupComponentsByState(State);
        if (Get<IBalancingDataService>().Current.Runes.Find(id) is { } rune) ShowRune(rune, animation);
        // Without a change of state nothing plays here, so a refresh of a running rune gives no
        // second chime.
        if (hasChanged) await PlayAsync(animation);
    }

    void ShowRune(RuneType rune, RuneAnimationState animation)
    {
        title.Shows = CreateText(rune.NameKey());
        message.Shows = CreateText(rune.ShrineDescriptionKey);
        runeView.Setup(rune.Id, RuneBackgroundType.ShrineRune, animation);
        // Just one of the two buttons shows: the grey one when this rune is running already.
        placeInactive.Active = Shrine.IsRuneActive(rune.Id);
        place.Active = !placeInactive.Active;
        countdown.Active = State == RuneSlotState.ActiveRune;
        countdown.EndTimestamp = Shrine.GetActiveRuneEndTime(rune.Id);
        staticTimer.Active = !countdown.Active;
        runTime.Shows = CreateDurationFixed(rune.RunTime);
    }

    async Task PlayAsync(RuneAnimationState animation)
    {
        ghost.IsOn = animation == RuneAnimationState.RuneSelected;
        switch (animation)
        {
            case RuneAnimationState.RuneSelected:
                _ = Tween.Fade(runeView, 1, .25f, from: 0)
                    .OnEnd(() => Tween.Fade(runeView, .7f, .9f, Ease.InOutQuad).Repeat(backAndForth: true));
                break;
            case RuneAnimationState.RuneActivated or RuneAnimationState.RuneWasAlreadyActive:
                var isNew = animation == RuneAnimationState.RuneActivated;
                if (isNew) Get<IAudioService>().Play("chime");
                // Takes the place of the offer's endless pulse on the same node.
                _ = Tween.Fade(runeView, 1, .1f);
                _ = Tween.Fade(glow, 1, isNew ? .6f : .1f);
                break;
            case RuneAnimationState.RuneExpired:
                // The wait keeps SetupAsync from going on to its second pass too early. State is
                // read after it, so a newer state is the one that shows.
                await Tween.Fade(glow, 0, .5f);
                SetupComponentsByState(State);
                break;
        }
    }

    void SetupComponentsByState(RuneSlotState state)
    {
        noSlotSelected.Active = state == RuneSlotState.NoActiveRuneSlotUnselected;
        selectRuneBelow.Active = state == RuneSlotState.NoActiveRuneSlotSelectedRuneUnavailable;
        buttons.Active = state == RuneSlotState.NoActiveRuneSlotSelectedRuneAvailable;
        selectedSlot.Active = buttons.Active || state == RuneSlotState.ActiveRune;
        // Marks the card while the slot waits, with or without a rune on offer.
        IsChosen = selectRuneBelow.Active || buttons.Active;
    }

    Task PlaceAsync() => runeToPlace is { } rune
        ? Get<IUiStackingService>().AskAsync(new ActivateRuneConfirmationDialog(rune))
        : Task.CompletedTask;
}
