/*
 * Shows a ship board's reward steps as cards that light up as rows are filled. ShipRewardDisplays
 * remembers which row lamps were on at its last setup, and passes a lamp that has come on since
 * then to the cards as the starting point of a flight. A card that has just been reached plays the
 * flight and turns its own lamp on when the light lands; otherwise it shows its state at once.
 * Callers must bring the row lamps up to date before they call SetupCurrentRewards.
 */
using System.Numerics;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Audio;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Quests.OrderBoards.Ui.Vehicles;

/// <summary>The ship's reward steps. When a row is filled, its light flies over to the next of them.</summary>
sealed class ShipRewardDisplays : Row
{
    /// <summary>
    /// The cards are made once, and a board with fewer steps hides the spare ones.
    /// </summary>
    const int Places = 3;

    readonly ShipRewardsDisplay[] displays = [.. Enumerable.Range(0, Places).Select(_ => new ShipRewardsDisplay())];
    readonly IReadOnlyList<ShipLight> rowLights;
    /// <summary>
    /// Null until the first setup, so that rows which were full when the dialog opened send no
    /// light.
    /// </summary>
    List<ShipLight>? litBefore;

    public ShipRewardDisplays(IReadOnlyList<ShipLight> rowLights)
    {
        this.rowLights = rowLights;
        Grow = 1;
        Spacing = 15;
        Children = displays;
    }

    /// <summary>Returns whether all rewards are reached.</summary>
    public bool SetupCurrentRewards(OrderBoardParam board)
    {
        var completedRows = board.CountFulfilledOrders();
        // If lamp 0 was on before and lamps 0 and 1 are on now, lamp 1 is the source. Of several
        // new lamps the first in row order is taken, and with none the result is null.
        var newLight = litBefore is null ? null : rowLights.Except(litBefore).FirstOrDefault(light => light.IsOn);
        // Must follow the comparison above, or a new lamp would already count as seen.
        litBefore = [.. rowLights.Where(light => light.IsOn)];
        foreach (var (step, display) in displays.Index())
        {
            display.Active = step < board.Reward.Count;
            if (!display.Active) continue;
            var options = step == board.Reward.Count - 1 ? board.RewardOption : [];
            // Each visible card gets the source, but Setup uses it only in a card that turns from
            // unreached to reached.
            display.Setup(board.Reward[step], options, ShipRewards.IsReached(step, completedRows), newLight);
        }

        // Measured against the number of rewards, not of rows, so two filled rows are enough for a
        // board with two rewards.
        return completedRows >= board.Reward.Count;
    }
}

/// <summary>One reward step, grey until it is reached. The last one also shows the possible surprises.</summary>
sealed class ShipRewardsDisplay : Card
{
    const int OptionPlaces = 4;
    const float IconSize = 66;

    readonly ShipLight light = new();
    readonly ShipLightAnimation flight = new();
    readonly RewardDisplay items = new(places: 3, IconSize);
    readonly Row optionIcons = new() { Gather = Align.Center };
    readonly OrderBonusDisplay bonus = new(IconSize);
    readonly Column special, content;
    /// <summary>
    /// Changes as soon as Setup runs, while the lamp follows only after the flight, so the two
    /// differ until the light lands.
    /// </summary>
    bool isReached;

    public ShipRewardsDisplay()
    {
        Grow = 1;
        MinWidth = 240;
        special = new()
        {
            Children = [new Localizer("orders.ship.surprise") { Style = TextStyles.Small }, optionIcons],
        };
        content = new() { Grow = 1, Spacing = 12, Gather = Align.Center, Children = [items, bonus, special] };
        Children = [new UiNode { AlignX = Align.Center, Children = [light, flight] }, content];
    }

    public bool IsLightOn => light.IsOn;

    /// <param name="lightSource">Where its light comes flying from, if it is reached just now.</param>
    public void Setup(OrderPositionParam step, IReadOnlyList<ItemParam> options, bool reached, UiNode? lightSource)
    {
        items.ShowRewards(step.Reward);
        // Setup runs again for later boards, so the old icons must go or they would pile up.
        optionIcons.DestroyChildren();
        if (options.Count > OptionPlaces)
            Log.Warning<ShipRewardDisplays>($"rewardOption Length: {options.Count} is larger than "
                + $"_optionalRewardIconLoaders Length: {OptionPlaces}. ONly Partial Information will be shown.");
        foreach (var option in options.Take(OptionPlaces))
            optionIcons.Add(new ItemIcon(option.ToItemTransaction().Item, 57));
        special.Active = options.Count > 0;
        bonus.Show(step.PointsReward, step.EventReward);

        // A card that stays reached stops here, so a flight under way is not overtaken by
        // ShowLight. One that stays unreached goes on, which is how a new card gets its grey look.
        if (reached == isReached && reached) return;
        isReached = reached;
        if (reached && lightSource is not null && IsEnabled) InBackground(() => LightUpAsync(lightSource));
        else ShowLight();
    }

    /// <summary>A flight that was cut short has left the light off.</summary>
    protected override void OnEnabled() => ShowLight();

    async Task LightUpAsync(UiNode source)
    {
        // The lamp, sound and punch wait for the landing. ShowLight reads isReached afresh, so a
        // state that changed during the flight is shown as it is by then.
        await flight.PlayAnimationAsync(source.WindowBounds.Center);
        ShowLight();
        Get<IAudioService>().Play("streak");
        _ = Tween.PunchScale(this, new(.08f), .4f);
    }

    void ShowLight()
    {
        light.IsOn = IsChosen = isReached;
        content.Tint = isReached ? Tint.None : Tint.Grey with { Greyness = .75f, Opacity = .8f };
    }
}

/// <summary>A ship's lamp, on or off.</summary>
class ShipLight : Panel
{
    readonly IconView bulb = new("light-bulb", 48);

    public ShipLight()
    {
        Width = 72;
        Height = 72;
        Align = Align.Center;
        BlocksPointer = false;
        Children = [bulb];
        // Goes through the setter on purpose: it gives the panel and the bulb their dark look,
        // which the default value of the field would not.
        IsOn = false;
    }

    public bool IsOn
    {
        get;
        set
        {
            field = value;
            Style = value ? Plates.Button(Palette.Orange) : Plates.Groove;
            bulb.Tint = value ? Tint.None : Tint.Grey with { Opacity = .6f };
        }
    }
}

/// <summary>A light that flies in an arc to the place where it lies.</summary>
sealed class ShipLightAnimation : ShipLight
{
    const float TotalFlyingTime = .6f;

    static readonly Vector3 Arc = new(0, -180, 0);

    public ShipLightAnimation()
    {
        // The light stays on for good, and Active alone decides whether it is seen.
        IsOn = true;
        Active = false;
    }

    /// <param name="start">In window pixels.</param>
    public async Task PlayAnimationAsync(Vector2 start)
    {
        // The light must already sit in a UiNode, as it does beside the lamp in
        // ShipRewardsDisplay.
        var holder = (UiNode)Parent!;
        // Turns the window point into an offset from the holder's centre, so zero is the landing
        // place. With a holder 72 wide and a start 300 from its left edge, x is 300 - 36 = 264.
        var from = new Vector3(holder.FromWindow(start) - holder.Size / 2, 0);
        Active = true;
        // Hides the light however the flight ends, also when it is cut short by an exception.
        using var _ = new DisposeAction(() => Active = false);
        // The path runs from the start to zero, drawn aside by Arc at both ends. The scale is 1 at
        // start and landing, and 1.5 halfway, at .3 seconds.
        await Tween.Fly(this, new(from, from + Arc, Arc, Vector3.Zero), TotalFlyingTime,
            scale: time => 1 + .5f * MathF.Sin(MathF.PI * time / TotalFlyingTime));
    }
}
