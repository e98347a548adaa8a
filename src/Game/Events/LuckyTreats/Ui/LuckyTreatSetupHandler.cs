/*
 * Lays out the page of one treat: name and amount held, top rewards, a row of four buttons and the
 * time until the next claim. The constructor builds the tree and wires the buttons, while
 * OnEnabled fills in the rewards and subscribes to the changes that call for a Refresh. Refresh
 * decides from the amount held and from the service's answer which of the four buttons are active.
 * It also stores the remaining seconds in shownSeconds, which Update and the refused click on the
 * waiting button read.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Containers;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Profile.PlayerActionCounters;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Elements;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Events.LuckyTreats.Ui;

/// <summary>The page of one kind of treat: how many there are, what they bring, and how to get or give one.</summary>
sealed class LuckyTreatSetupHandler : Column, IUpdated
{
    readonly ResourceType treat;
    readonly Button claim;
    readonly Button waiting = new() { Label = new Localizer("doghouse.claim"), IsAvailable = false };
    readonly Button useOne = new() { Label = new Localizer("doghouse.useOne"), Colors = Palette.Orange };
    readonly Button useMost = new() { Colors = Palette.Green };
    readonly Localizer mostLabel = new() { MaxLines = 1 };
    readonly Localizer refreshTime = new() { Style = TextStyles.Soft, MaxLines = 1, Height = 39 };
    readonly TopRewardDisplay topRewards = new() { Grow = 1 };
    /// <summary>
    /// Seconds left before a claim, as of the last Refresh, which gets them through the out
    /// parameter of CanClaimLuckyTreat.
    /// </summary>
    int shownSeconds;

    /// <param name="claim">Shown while a claim is possible and the player holds none.</param>
    public LuckyTreatSetupHandler(ResourceType treat, Button claim)
    {
        this.treat = treat;
        this.claim = claim;
        claim.MinWidth = waiting.MinWidth = useOne.MinWidth = useMost.MinWidth = 300;
        useMost.Label = mostLabel;
        useOne.Add(new UiElementRegisterer(UiElementType.UseLuckyTreatButton));
        useOne.ActionAsync = () => Treats.UseLuckyTreatAsync(treat.Id, 1);
        // The amount is asked for at the click and not taken from the label, so it follows what
        // the service allows at that moment.
        useMost.ActionAsync = () => Treats.UseLuckyTreatAsync(treat.Id, Treats.GetCurrentMaxTreatUsageAmount(treat.Id));
        // This button is never available; a refused click answers with the remaining time as
        // floating text.
        waiting.Refused = () => Get<IFloatingTextService>().ShowText(waiting, RefreshText(shownSeconds));

        var chances = new RandomResourceContainerInfoButton { AlignY = Align.Center };
        chances.SetRandomResourceContainerBalancingId(LuckyTreatConstants.RewardsOf(treat.Id));
        var name = new Localizer(treat.NameKey()) { Style = TextStyles.Heading, MaxLines = 1 };
        var rewards = new Row { Spacing = 18, Children = [topRewards, chances] };
        Spacing = 18;
        Children =
        [
            new Row { Spacing = 45, Gather = Align.Center, Children = [name, new InventoryDisplay(treat.Item)] },
            new Localizer("doghouse.topRewards") { Style = TextStyles.Soft },
            new Panel { Style = Plates.Tray, Padding = 21, Children = [rewards] },
            new Row { Spacing = 21, Gather = Align.Center, Children = [claim, waiting, useOne, useMost] },
            refreshTime,
        ];
    }

    ILuckyTreatService Treats => Get<ILuckyTreatService>();

    public void Update(float delta)
    {
        if (shownSeconds > 0 && !Treats.CanClaimLuckyTreat(treat.Id, out var seconds) && seconds != shownSeconds)
            Refresh();
    }

    protected override void OnEnabled()
    {
        var containers = Get<IBalancingDataService>().Current.RandomResourceContainers;
        // The same container that the chances button was given in the constructor, so the top
        // rewards and the listed chances belong together.
        topRewards.ShowTopRewardsForRandomResourceContainer(containers[LuckyTreatConstants.RewardsOf(treat.Id)]);
        Listen<PlayerActionCountersChangedEvent>(_ => Refresh());
        Watch(Get<IPlayerInventoryService>().Held(treat.Item), _ => Refresh());
    }

    /// <summary>
    /// Negative seconds are raised to zero, so -3 reads like 0.
    /// </summary>
    static LocalizerParams RefreshText(int seconds) =>
        LocalizerParams.CreateText("doghouse.refresh", LocalizerParams.CreateDurationFixed(Math.Max(0, seconds)));

    void Refresh()
    {
        var amount = Get<IPlayerInventoryService>().GetAmount(treat.Item);
        // Writes the field as a side effect, so it must come before the refresh text below is made
        // from it.
        var canClaim = Treats.CanClaimLuckyTreat(treat.Id, out shownSeconds);
        // With none held, either claim or waiting shows, depending on canClaim. With one held,
        // useOne stands alone; from two on, useMost joins it. A possible claim thus stays hidden
        // until the held treats are used up.
        claim.Active = amount < 1 && canClaim;
        waiting.Active = amount < 1 && !canClaim;
        useOne.Active = amount > 0;
        useMost.Active = amount > 1;
        mostLabel.Shows =
            LocalizerParams.CreateText("doghouse.useMost", Treats.GetCurrentMaxTreatUsageAmount(treat.Id));
        // Depends on the claim alone, so the time also shows while treats are held; null leaves
        // the line without a text.
        refreshTime.Shows = canClaim ? null : RefreshText(shownSeconds);
    }
}
