/*
 * Draws one place of a customer board: the customer, the timer, the wish, the rewards and the
 * buttons. Setup stores the order and derives an OrderState from it, the time and the inventory;
 * the face, the button and the timer colours all follow from that state. Nothing here recalculates
 * the state on its own, so the owner has to call Setup again when orders or inventory change.
 * Presses go back to the owner through the callback given to the constructor, and ShowThanks runs
 * apart from Setup, with the delivered order passed in.
 */
using System.Numerics;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Quests.Npcs;
using Kestrel.Tidewood.Game.Ui.Displays;
using Kestrel.Tidewood.Game.Ui.Elements;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Game.Ui.Tooltips;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Quests.OrderBoards.Ui.Customers;

/// <summary>How a customer's order stands.</summary>
enum OrderState { Unknown, ReadyToComplete, Cooldown, InProgress, Failed, CanPurchaseMissingResources }

/// <param name="ButtonLocalizationKey">The text of the main button; none = there is no such button.</param>
sealed record OrderStateDefinition(OrderState OrderState, CharacterEmotion Emotion, string? ButtonLocalizationKey);

/// <param name="OrderParam">None for an empty place.</param>
readonly record struct CustomerOrderBoardEntryData(OrderParam? OrderParam, bool AllowPurchaseOfMissingResources);

/// <summary>One customer: their face, their wish, and how long they will wait.</summary>
sealed class CustomerOrderBoardEntry : Card
{
    /// <summary>
    /// Face and button text for each state. Cooldown has no row, so Setup finds null for it and
    /// shows neither a main button nor a special emotion. A new state without a row behaves the
    /// same way.
    /// </summary>
    static readonly OrderStateDefinition[] Definitions =
    [
        new(OrderState.Unknown, CharacterEmotion.Default, "orders.customers.deliver"),
        new(OrderState.InProgress, CharacterEmotion.Default, null),
        new(OrderState.CanPurchaseMissingResources, CharacterEmotion.Default, "orders.customers.buy"),
        new(OrderState.ReadyToComplete, CharacterEmotion.Happy, "orders.customers.deliver"),
        new(OrderState.Failed, CharacterEmotion.Sad, "orders.customers.next"),
    ];

    readonly NpcCharacterDisplay character = new() { Width = 200, Height = 300, Align = Align.Start };
    readonly CustomerOrderBoardTimerDisplay timer = new() { AlignX = Align.End, AlignY = Align.Start, Margin = 12 };
    readonly OrderCooldown cooldown = new() { Grow = 1, Gather = Align.Center };
    readonly OrderRequirements requirements = new(96);
    readonly OrderRewards rewards = new(81);
    readonly Localizer buttonText = new();
    readonly Button button = new() { Grow = 1 };
    readonly Button guidance = new() { Icon = "search", Width = 96, Padding = new(0, 6, 0, 12) };
    readonly OrderThanks thanks = new();
    readonly UiElementRegisterer registerer;
    readonly Panel stage;
    /// <summary>
    /// Replaced by each Setup and read only at the moment of a press, so the buttons act on the
    /// latest order without being wired again.
    /// </summary>
    OrderParam? order;

    /// <param name="pressedAsync">Gets the order, the main button's place, and whether guidance is wanted.</param>
    public CustomerOrderBoardEntry(Func<OrderParam, Vector2, bool, Task> pressedAsync)
    {
        Width = 450;
        Height = 642;
        registerer = Add(new UiElementRegisterer(UiElementType.CustomerOrderItem) { NeedsData = true });
        button.Label = buttonText;
        button.ActionAsync = () => PressAsync(isGuidance: false);
        guidance.ActionAsync = () => PressAsync(isGuidance: true);
        guidance.Add(new UiElementRegisterer(UiElementType.CustomerGuidanceButton));
        guidance.Add(new TooltipController(() =>
            new TooltipWithDescription(LocalizerParams.CreateText("orders.customers.find"))));
        stage = new() { Style = Plates.Stage, Height = 186, Clips = true, Children = [character, timer] };
        cooldown.Add(new IconView("hourglass", 120) { Margin = 12 });
        var wish = new Column
        {
            Spacing = Spacing,
            Children =
            [
                stage, cooldown, requirements, rewards, new UiNode { Grow = .001f },
                new Row { Spacing = 12, Gather = Align.Center, Children = [guidance, button] },
            ],
        };
        Children = [new UiNode { Grow = 1, Children = [wish, thanks] }];

        // Without an order a press does nothing. The place handed on is the centre of the main
        // button, even when the guidance button was pressed.
        Task PressAsync(bool isGuidance) =>
            order is null ? Task.CompletedTask : pressedAsync(order, button.WindowBounds.Center, isGuidance);
    }

    public OrderState State { get; private set; }

    /// <summary>
    /// Has to cope with being called again at any time, so it sets every widget anew instead of
    /// relying on what the previous order left behind.
    /// </summary>
    public void Setup(CustomerOrderBoardEntryData data)
    {
        // Must come before GetOrderState, which reads the field and not the data passed in.
        registerer.Data = order = data.OrderParam;
        State = GetOrderState(data.AllowPurchaseOfMissingResources);
        var definition = Definitions.FirstOrDefault(known => known.OrderState == State);
        timer.SetupTimer(order, State);
        requirements.ShowOrderRequirements(order);
        rewards.ShowOrderRewards(order);
        cooldown.UpdateCooldownTimer(order);
        // Unknown is the state of a missing order, so an active stage implies that there is one.
        // The null-forgiving access to the order further down rests on this.
        stage.Active = State is not (OrderState.Unknown or OrderState.Cooldown);

        guidance.Active = State is OrderState.InProgress or OrderState.CanPurchaseMissingResources;
        button.Active = definition?.ButtonLocalizationKey is not null;
        // An empty place has the state Unknown, whose row does hold a button text: the button
        // stays visible there but can't be used.
        button.IsAvailable = order is not null;
        buttonText.Shows = definition?.ButtonLocalizationKey is { } key ? LocalizerParams.CreateText(key) : null;
        button.Colors = State switch
        {
            OrderState.ReadyToComplete => Palette.Green,
            OrderState.Failed => Palette.Orange,
            _ => Palette.Violet,
        };
        // Id 0 asks for no customer, which clears the face during a cooldown and in an empty
        // place.
        ShowCustomer(stage.Active ? order!.NpcCharacterId : 0, definition?.Emotion ?? default);
    }

    /// <summary>The customer of a delivered order takes the goods before leaving.</summary>
    public void ShowThanks(OrderParam delivered)
    {
        // The customer is looked up from the delivered order and not from the field, as the place
        // may hold another order by now. If the id isn't found, no thanks appear.
        if (Get<IBalancingDataService>().Current.Npcs.Find(new(delivered.NpcCharacterId)) is { } npc)
            thanks.Show(npc.Character, delivered.Requirements(), "orders.customers.thanks");
    }

    OrderState GetOrderState(bool allowsPurchase)
    {
        var now = Get<ITimeService>().CurrentUtcTimestampInt;
        var inventory = Get<IPlayerInventoryService>();
        // The order of the cases matters, as the first match wins. With a start time of 100 and a
        // present time of 90 the answer is Cooldown, even if the player holds all the goods;
        // likewise an expired order is Failed although it could be filled. Buying is offered only
        // if the board allows it and something is missing, and what remains is InProgress.
        return order is null ? OrderState.Unknown
            : now < order.StartTime ? OrderState.Cooldown
            : order.IsExpired(now) ? OrderState.Failed
            : order.CanOrderBeFulfilled(now, inventory) ? OrderState.ReadyToComplete
            : allowsPurchase && order.DoesOrderHaveAtLeastOneMissingResource(now, inventory)
                ? OrderState.CanPurchaseMissingResources
                : OrderState.InProgress;
    }

    void ShowCustomer(int npcId, CharacterEmotion emotion)
    {
        if (Get<IBalancingDataService>().Current.Npcs.Find(new(npcId)) is { } npc)
        {
            // Started but not awaited, so Setup finishes without waiting for the character, and
            // the animation is triggered straight away.
            _ = character.SetupCharacterAsync(npc);
            character.TriggerAnimation(npc, emotion, loop: true);
            return;
        }

        // Id 0 is the agreed sign for nobody and passes silently; any other id without an entry in
        // the balancing data is logged. Both end with a cleared character.
        if (npcId != 0) Log.Error<CustomerOrderBoardEntry>($"Failed to get npc balancing for id {npcId}");
        character.ClearCharacter();
    }
}

/// <summary>How long a customer still waits: green when all is there, red when it is too late.</summary>
sealed class CustomerOrderBoardTimerDisplay : Panel
{
    readonly TimerDisplay timer = new();
    readonly Localizer outOfTime = new("orders.customers.outOfTime");

    public CustomerOrderBoardTimerDisplay()
    {
        Height = 51;
        Padding = new(18, 0);
        Children = [timer, outOfTime];
    }

    public void SetupTimer(OrderParam? order, OrderState state)
    {
        // An order whose end time is 0 shows no timer at all, and neither does one that is still
        // cooling down.
        Active = order is { EndTime: > 0 } && state != OrderState.Cooldown;
        outOfTime.Active = state == OrderState.Failed;
        // Exactly one of the two children shows: the text once the order has failed, the running
        // time otherwise.
        timer.Active = !outOfTime.Active;
        timer.EndTimestamp = order?.EndTime ?? 0;
        // Null means no signal colour: the pill turns white with the body text style. Green and
        // red also choose a text style made for that background.
        Gradient? colors = state switch
        {
            OrderState.ReadyToComplete => Palette.Green,
            OrderState.Failed => Palette.Red,
            _ => null,
        };
        Style = Plates.Pill with { Colors = colors ?? Palette.White };
        TextStyle = colors is { } bright ? TextStyles.On(bright, 27) : TextStyles.Body;
    }
}
