/*
 * Draws one slot of the market board and answers taps on it. Setup takes the slot's data and
 * rebuilds the note as an order, a countdown or a locked slot; HideEntry runs it again with the
 * order masked. A tap selects a purchased slot, offers to buy one that can be unlocked, or tells
 * what is missing. Those decisions come from the stored data, not from what is drawn, so hiding
 * doesn't change them. Stamp and Celebrate only animate and leave the data alone.
 */
using System.Numerics;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Audio;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Ui.Displays;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Elements;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Quests.OrderBoards.Ui.Market;

/// <summary>What a note of the market shows. Tutorials find the note by it.</summary>
/// <param name="OrderId">The number of its slot, from 1.</param>
/// <param name="Order">None while the slot is locked.</param>
public sealed record OrderSelectionEntryData(
    int OrderId, OrderParam? Order, OrderSlot Slot, bool IsPreviousOrderUnlocked);

/// <summary>A note pinned to the market's board: an order, the wait for one, or a slot that isn't open yet.</summary>
public sealed class OrderSelectionEntry : PressArea
{
    static readonly PlateStyle Note = new(new(Palette.White, Palette.Cream.Top), 24);

    static readonly ParticleEffect Glitter = new()
    {
        Spread = 3.2f, Speed = new(250, 700), Drag = 3, Life = new(.5f, .9f), Size = new(24, 54), FadeOut = .4f,
    };

    readonly OrderboardSlotType board;
    readonly Action<int> orderClicked;
    readonly UiElementRegisterer registerer;
    readonly Panel paper = new() { BlocksPointer = false };
    readonly Column content = new() { Spacing = 3, Gather = Align.Center, Margin = new(9, 18, 9, 9) };
    readonly IconView pin = new("pin", 48) { AlignY = Align.Start, Margin = new(12, -18, 0, 0) };
    readonly TickBadge canBeCompleted = new() { Margin = new(0, -12, -12, 0) };
    readonly IconView adMarker = new("video", 54)
    {
        AlignX = Align.End, AlignY = Align.Start, Margin = new(0, -12, -12, 0),
    };
    readonly Sparkles sparkles = new(Glitter, new(0));
    readonly Panel stamp = new()
    {
        Style = Plates.Button(Palette.Green, 18), Active = false, BlocksPointer = false, Align = Align.Center,
        Padding = new(15, 12, 15, 18), Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, -.2f),
        TextStyle = TextStyles.On(Palette.Green, 36),
        Children = [new Localizer("orders.market.delivered") { MaxLines = 1 }],
    };
    /// <summary>
    /// Null until the first Setup. IsLevelReached, IsPurchased and RequiredLevel need it set.
    /// </summary>
    OrderSelectionEntryData? data;
    bool isHidden;

    internal OrderSelectionEntry(OrderboardSlotType board, Action<int> orderClicked)
    {
        this.board = board;
        this.orderClicked = orderClicked;
        Width = 228;
        Height = 210;
        Sound = "select";
        TextStyle = TextStyles.Number;
        Children = [paper, content, pin, canBeCompleted, adMarker, stamp, sparkles];
        registerer = Add(new UiElementRegisterer(UiElementType.OrderSelectionEntryItem));
        ActionAsync = OnOrderSelectedAsync;
    }

    /// <summary>
    /// Setting this redraws nothing; Setup reads it for the outline.
    /// </summary>
    public bool IsSelected { get; internal set; }

    bool IsLevelReached => data!.Slot.Requirements.AreMet(Get<IPlayerFacts>());

    /// <summary>A slot without a price counts as bought, also while its order hasn't come yet.</summary>
    bool IsPurchased => data!.Order is not null || (data.Slot.Cost.Count == 0 && IsLevelReached);

    /// <summary>
    /// Asks for all four: no order yet, the slot is next in line, it has a price, and the level is
    /// reached. A slot without a price is never bought, it just opens.
    /// </summary>
    bool CanBeUnlocked =>
        data is { Order: null, IsPreviousOrderUnlocked: true, Slot.Cost.Count: > 0 } && IsLevelReached;

    int RequiredLevel => data!.Slot.Requirements?.MinPlayerLevel ?? 1;

    /// <summary>
    /// A hidden note looks locked, so that a tutorial can show one order at a time. It still answers taps.
    /// </summary>
    public void HideEntry(bool shouldHide)
    {
        // Kept even before the first Setup, which then draws the note hidden from the start.
        isHidden = shouldHide;
        if (data is not null && Exists) Setup(data);
    }

    internal void Setup(OrderSelectionEntryData shown)
    {
        // Records compare by value, so equal data in a new instance doesn't set the registerer
        // again. The redraw below runs in any case, since time, goods and selection may have
        // changed.
        if (shown != data) registerer.Data = shown;
        // Has to come before the lines below: IsPurchased and SlotLines read the field, not the
        // parameter.
        data = shown;
        var now = Get<ITimeService>().CurrentUtcTimestampInt;
        // From here on a hidden order is drawn like a missing one.
        var order = isHidden ? null : shown.Order;
        var canComplete = order?.CanOrderBeFulfilled(now, Get<IPlayerInventoryService>()) ?? false;
        pin.Active = IsPurchased && !isHidden;
        // canComplete is false without an order, so `order!` is evaluated only when there is one.
        // The tick and the video marker exclude each other.
        canBeCompleted.Active = canComplete && !order!.Ad;
        adMarker.Active = canComplete && order!.Ad;

        // The first match wins, so an ad order that hasn't come yet is grey like any other and
        // turns sky blue at its StartTime.
        var style = order is null ? Plates.Hollow with { Radius = Note.Radius }
            : now < order.StartTime ? Note with { Colors = Palette.Grey }
            : order.Ad ? Note with { Colors = Palette.Sky }
            : Note;
        paper.Style = IsSelected ? style with { Outline = 7, OutlineColor = Palette.Orange.Bottom } : style;

        content.DestroyChildren();
        // Uses the same `now` as the style above, so paper and content agree. With a StartTime of
        // 160, the note shows the countdown at 159 and the goods at 160.
        foreach (var line in order is null ? SlotLines() : now < order.StartTime ? WaitLines(order) : OrderLines(order))
            content.Add(line);
    }

    /// <summary>The stamp comes down on a delivered order, and fades.</summary>
    internal void Stamp()
    {
        if (!IsEnabled) return;
        stamp.Active = true;
        stamp.Opacity = 1;
        // The stamp shrinks from 2.6 times its size within .14 s, and the sparkles start as it
        // lands. Stamp and content both wait 1.1 s and then cross-fade for .3 s, so the note is
        // readable again after 1.4 s. A Setup in between replaces the children of content but not
        // its opacity.
        Tween.Scale(stamp, 1, .14f, Ease.InQuad, from: 2.6f).OnEnd(Celebrate);
        Tween.Fade(stamp, 0, .3f).After(1.1f).OnEnd(() => stamp.Active = false);
        content.Opacity = 0;
        Tween.Fade(content, 1, .3f).After(1.1f);
    }

    protected override void OnDisabled()
    {
        // A note disabled halfway through the stamp would otherwise come back with the stamp on it
        // or with invisible content.
        stamp.Active = false;
        content.Opacity = 1;
    }

    void Celebrate()
    {
        // Called from the end of a tween and after an await, when the note may already be
        // disabled.
        if (!IsEnabled) return;
        Tween.PunchScale(paper, new(.12f), .4f);
        sparkles.Emit(22, Size / 2);
    }

    IEnumerable<UiNode> OrderLines(OrderParam order)
    {
        // Tooltips are off for these small icons, on a note that is itself there to be tapped.
        UiNode[] goods = [.. order.Requirements().Select(good => new ItemIcon(good.Item, 51) { HasTooltip = false })];
        yield return new Row { Gather = Align.Center, Margin = new(0, 0, 0, 6), Children = goods };

        var constants = Get<IBalancingDataService>().Current.Constants;
        // The outer loop fixes the sequence: soft currency first, then experience, however the
        // reward is sorted. Rewards of other items are left out, and two entries of the same item
        // give two lines.
        foreach (var item in (InventoryItemData[])[constants.SoftCurrency, constants.Experience])
            foreach (var reward in order.Reward.Select(each => each.ToItemTransaction()))
                if (reward.Item == item) yield return new ItemAmountDisplay(reward, 42);
    }

    static UiNode[] WaitLines(OrderParam order) =>
        [new IconView("hourglass", 66), new TimerDisplay { EndTimestamp = order.StartTime }];

    UiNode[] SlotLines()
    {
        if (!isHidden && data!.Slot is { Cost: [], Requirements: null }) return []; // Its first order is on its way.
        // A hidden note gets the bare lock, without the level, whatever its slot needs. The level
        // is added only where it is what the player lacks; a lock alone can mean that an earlier
        // slot comes first.
        if (!CanBeUnlocked || isHidden)
            return IsLevelReached || isHidden
                ? [new IconView("lock", 72)]
                : [new IconView("lock", 72), new Localizer("orders.level", RequiredLevel) { Style = TextStyles.Soft }];

        // CanBeUnlocked has made sure of at least one price. Only the first is shown.
        var price = data!.Slot.Cost[0];
        // Holding exactly the price is enough: 50 of 50 isn't lacking, 49 is.
        var isLacking = Get<IPlayerInventoryService>().GetAmount(price.Item) < price.Amount;
        var colors = isLacking ? Palette.Blue : CostButton.ColorsOf(Get<IBalancingDataService>().Current, [price]);
        return
        [
            new Panel
            {
                Style = Plates.Button(colors), Width = 84, Height = 84, AlignX = Align.Center, BlocksPointer = false,
                Margin = new(0, 0, 0, 12), Children = [new SignView(SignShape.Plus, colors, 45)],
            },
            new ItemAmountDisplay(price, 42) { LackingStyle = TextStyles.Lacking(34) },
        ];
    }

    async Task OnOrderSelectedAsync()
    {
        if (data is null) return;
        // Hidden or not, a purchased slot is selected. Without an order, a slot with a price of
        // 100 and a level of 12 names the level at level 11; at level 12 it opens the offer if it
        // is next in line, and otherwise points to the previous slot.
        if (IsPurchased) orderClicked(data.OrderId);
        else if (CanBeUnlocked) await UnlockAsync(data);
        else Get<IFloatingTextService>().ShowText(this, IsLevelReached
            ? LocalizerParams.CreateText("orders.market.needsPrevious")
            : LocalizerParams.CreateText("orders.market.needsLevel", RequiredLevel));
    }

    async Task UnlockAsync(OrderSelectionEntryData slot)
    {
        // Taken before the await, as the note may be gone from the stage afterwards. The event is
        // sent even then; only sound and sparkles need the note.
        var events = Stage.Events;
        if (!await TryToUnlockAsync(slot)) return;
        events.SendEvent(new ExtraMarketOrderUnlockedEvent());
        if (IsDestroyed) return;
        Get<IAudioService>().Play("unlock");
        Celebrate();
    }

    /// <summary>The offer stays on the screen until the server has answered.</summary>
    async Task<bool> TryToUnlockAsync(OrderSelectionEntryData slot)
    {
        var boards = Get<IOrderBoardService>();
        await using var offer = Get<IUiStackingService>().Open(new UnlockExtraMarketOrderDialog(slot.Slot.Cost));
        // A refusal stops here and asks nothing of the server. On acceptance the return waits for
        // the answer, and only then is the offer disposed.
        return await offer.Instance.Result && await boards.TryToUnlockOrderBoardSlotAsync(slot, board.Id.Value);
    }
}
