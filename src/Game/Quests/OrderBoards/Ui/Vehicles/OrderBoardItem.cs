/*
 * Draws one crate and lets it be pressed. Setup stores the new data and chooses a visual state,
 * Show switches the children and the plate to that state, and ShowReward or ShowRequirement then
 * fills the label if it is visible. A press, or a drag across the crate in the reward phase, runs
 * ItemPressedAsync, which awaits the callback in the data and plays an effect that depends on its
 * result. The visual state is kept between setups, because crates of an absent vehicle are drawn
 * from it.
 */
using System.Numerics;
using Kestrel.Tidewood.Engine.Audio;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Pointer;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Island.Visits;
using Kestrel.Tidewood.Game.Profile.Pictures;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Game.Ui.Displays;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Protocol;
using static Kestrel.Tidewood.Game.Quests.OrderBoards.Ui.Vehicles.OrderBoardItemVisualStateType;
using static Kestrel.Tidewood.Protocol.OrderPositionStateType;

namespace Kestrel.Tidewood.Game.Quests.OrderBoards.Ui.Vehicles;

public enum OrderBoardItemVisualStateType
{
    Open,
    FulfilledByPlayer,
    HelpRequested,
    HelpProvided,
    FulfilledByHelper,
    RewardReadyToCollect,
    /// <summary>
    /// Show turns on no picture, label or badge for this state, so just the hollow plate is left.
    /// </summary>
    RewardCollected,
    /// <summary>
    /// Used when the id of whoever filled the crate is the owner's own, and for a crate that still
    /// waited for help when the vehicle left.
    /// </summary>
    HelpedYourself,
}

/// <summary>One crate of a ship or a plane.</summary>
public sealed class OrderBoardItem : PressArea, IUpdated
{
    static readonly ParticleEffect Glitter = new()
    {
        Spread = 3.2f, Speed = new(200, 520), Drag = 3, Life = new(.4f, .8f), Size = new(21, 45), FadeOut = .4f,
    };

    readonly Panel plate = new() { BlocksPointer = false };
    readonly IconView closedCrate = new("crate", 132);
    readonly ItemDisplay label = new(size: 99) { HasTooltip = false };
    readonly TickBadge canBeFulfilled = new(45) { Margin = new(0, -9, -9, 0) };
    readonly TickBadge checkMark = new(63) { Align = Align.End };
    readonly IconView helpBadge = new("hand", 54) { Align = Align.Start, Margin = new(-12, -12, 0, 0) };
    readonly CustomizableProfilePicture helper = new(66) { Align = Align.Start, Margin = new(-9, -9, 0, 0) };
    readonly Sparkles sparkles = new(Glitter, new(0));
    /// <summary>
    /// Repeats without end, so Show has to kill it when the state changes.
    /// </summary>
    Tween? beckoning;
    /// <summary>
    /// The player whose picture was asked for last; 0 before the first lookup.
    /// </summary>
    long shownHelper;

    internal OrderBoardItem()
    {
        Width = 156;
        Height = 156;
        Children = [plate, closedCrate, label, canBeFulfilled, checkMark, helpBadge, helper, sparkles];
        ActionAsync = ItemPressedAsync;
        // Setup makes the crate unavailable only when its data has an obstacle, so both are there
        // when a press is refused.
        Refused = () => Get<IFloatingTextService>().ShowText(this, CurrentData!.Obstacle!);
    }

    public OrderBoardItemData? CurrentData { get; private set; }

    public OrderBoardItemVisualStateType VisualState { get; private set; }

    internal bool ShowContextAbove { get; init; } = true;

    /// <summary>A pressed pointer that is dragged over returned crates opens each of them.</summary>
    public void Update(float delta)
    {
        // The busy check keeps a pointer resting on the crate from starting another press in each
        // frame while the first one runs.
        if (VisualState != RewardReadyToCollect || !IsAvailable || IsBusy) return;
        if (!Get<IInputService>().IsPointerPressed) return;
        var pointer = Get<UiPointer>();
        // A pointer that hasn't moved is left to the ordinary press.
        if (pointer.HasMoved && pointer.Over?.FindAbove<OrderBoardItem>() == this) InBackground(PressAsync);
    }

    internal void Setup(OrderBoardItemData data)
    {
        // Read before CurrentData is replaced: null marks the first setup, which takes its look
        // from the data even if the vehicle is away. Later, an open crate turns into
        // FulfilledByPlayer once the vehicle is away, and further setups leave it so.
        var old = CurrentData;
        var position = data.OrderPositionParam;
        CurrentData = data;

        // While the vehicle is away, crates that were seen before it left look as they did then.
        if (old is null || !data.WillNextOrderBeAvailableInFuture) Show(GetVisualState(position, data.IsRewardPhase));
        else if (VisualState is Open) Show(FulfilledByPlayer);
        else if (VisualState is HelpRequested) Show(HelpedYourself);
        else if (VisualState is HelpProvided) Show(FulfilledByHelper);

        // Has to be set before ShowRequirement, which reads it for the tick.
        IsAvailable = data.Obstacle is null;
        if (VisualState == RewardReadyToCollect) ShowReward(position);
        else if (label.Active) ShowRequirement(position);
        // Ids of 0 or less name nobody, and a helper who was already looked up isn't asked for
        // again.
        if (position.FulfillingPlayerId is > 0 and var id && id != shownHelper) InBackground(() => ShowHelperAsync(id));
    }

    OrderBoardItemVisualStateType GetVisualState(OrderPositionParam position, bool isRewardPhase)
    {
        // A number outside the enum is logged and drawn as open. The last arm below would offer it
        // as a reward during the reward phase.
        if (!Enum.IsDefined(position.State))
        {
            Log.Error<OrderBoardItem>(
                $"Could not get a visual state for State: {position.State}; IsReward: {isRewardPhase}");
            return Open;
        }
        // On a visit the owner is the visited player, not the one who is looking.
        var owner = Get<IVisitOtherPlayerService>().Visited?.PlayerId ?? Get<IPlayerService>().PlayerId.Current;
        return position.State switch
        {
            PositionHelpRequested => HelpRequested,
            PositionHelpProvided => HelpProvided,
            PositionHelpFulfilled => position.FulfillingPlayerId == owner ? HelpedYourself : FulfilledByHelper,
            PositionFulfilled => isRewardPhase ? RewardCollected : FulfilledByPlayer,
            _ => isRewardPhase ? RewardReadyToCollect : Open,
        };
    }

    void Show(OrderBoardItemVisualStateType state)
    {
        VisualState = state;
        label.Active = state is Open or HelpRequested or RewardReadyToCollect;
        closedCrate.Active = state is FulfilledByPlayer or FulfilledByHelper or HelpedYourself or HelpProvided;
        closedCrate.Icon = state == HelpProvided ? "gift" : "crate";
        checkMark.Active = state is FulfilledByPlayer or HelpedYourself or FulfilledByHelper;
        helpBadge.Active = state == HelpRequested;
        helper.Active = state is HelpProvided or FulfilledByHelper;
        // Off for now; ShowRequirement runs after this and may turn it on.
        canBeFulfilled.Active = false;
        beckoning?.Kill();
        // The killed tween may have stopped anywhere between 1 and 1.12.
        helper.Scale = Vector3.One;
        // The helper's picture pulses for the owner alone, who can collect the help with a tap.
        if (state == HelpProvided && !Get<IVisitOtherPlayerService>().IsVisitingAnotherPlayer)
            beckoning = Tween.Scale(helper, 1.12f, .5f, Ease.InOutSine).Repeat(backAndForth: true);
        plate.Style = state switch
        {
            Open => Plates.Button(Palette.Cream, 27),
            RewardReadyToCollect => Plates.Button(Palette.Orange, 27),
            HelpRequested or HelpProvided => Plates.Button(Palette.Blue, 27),
            FulfilledByHelper or HelpedYourself => Plates.Stage,
            _ => Plates.Hollow with { Radius = 27 },
        };
    }

    void ShowReward(OrderPositionParam position)
    {
        // Only the first reward fits on the label. With none, the label keeps its earlier
        // contents.
        if (position.Reward is not [var first, ..])
        {
            Log.Error<OrderBoardItem>("There should be at least one reward during reward phase");
            return;
        }

        label.Setup(first.ToItemTransaction().Item, SignedAmount.Of(first.Amount));
        label.Amount.Style = TextStyles.On(Palette.Ink, 34);
    }

    void ShowRequirement(OrderPositionParam position)
    {
        var isHeld = position.CanOrderPositionBeFulfilled(Get<IPlayerInventoryService>());
        // The tick needs the goods and a crate without an obstacle, while the colour of the amount
        // depends on the goods alone.
        canBeFulfilled.Active = isHeld && IsAvailable;
        label.Shows = position.Requirement?.ToItemTransaction();
        label.Amount.Style = isHeld ? TextStyles.On(Palette.Green, 34) : TextStyles.Lacking(34);
    }

    async Task ShowHelperAsync(long playerId)
    {
        shownHelper = playerId;
        var info = await Get<IPlayerInfoLookupService>().GetPlayerInfoAsync(playerId);
        // Another helper may have been set during the await; the late answer is then dropped.
        if (shownHelper == playerId) helper.Setup(info.PlayerVisuals);
    }

    async Task ItemPressedAsync()
    {
        if (CurrentData is not { } data) return;
        var result = await data.OnOrderBoardItemClicked(data, new(WindowBounds, ShowContextAbove));
        // The panel may have been open for long, and the effects are skipped if the crate has gone
        // out of sight.
        if (!IsInSight) return;
        if (result == OrderBoardItemContextPanelResultType.AskedForHelp && helpBadge.Active)
            _ = Tween.Scale(helpBadge, 1, .5f, Ease.OutElastic, from: .2f);
        if (result != OrderBoardItemContextPanelResultType.OrderFulfilled) return;

        // Uses the data from the tap, since Setup may have replaced CurrentData during the await
        // and the phase with it.
        Get<IAudioService>().Play(data.IsRewardPhase ? "bonus" : "thud");
        sparkles.Emit(14, Size / 2);
        // The lid drops only if an update has already closed the crate by now; after a collected
        // reward no closed crate is shown.
        if (closedCrate.Active) _ = Tween.Scale(closedCrate, 1, .35f, Ease.OutBounce, from: 1.7f);
    }
}
