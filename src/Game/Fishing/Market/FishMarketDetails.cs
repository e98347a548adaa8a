/*
 * Shows the chosen fish with its rewards and either the sell button or the sold mark. Two columns
 * share the card and take turns: the constructor begins with the hint to choose, and
 * ShowSellDetailsForFishableInventorySlot switches to the fish. The sale itself is the task given
 * to the constructor. After it the dialog calls SetSoldState and PlaySellAudio, which plays the
 * sound remembered when the fish was shown.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Engine.Audio;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Events;
using Kestrel.Tidewood.Game.Fishing.Storage;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;
using static Kestrel.Tidewood.Game.Ui.Localization.LocalizerParams;

namespace Kestrel.Tidewood.Game.Fishing.Market;

/// <summary>The selected fish, what it brings, and the button that sells it.</summary>
sealed class FishMarketDetails : Card
{
    readonly Localizer name = new() { Style = TextStyles.Heading, MaxLines = 1 }, sellLabel = new();
    readonly FishableDisplay fishableDisplay = new(204) { Align = Align.Center };
    readonly RewardDisplay rewards = new(size: 66) { Grow = 1, AlignY = Align.Center };
    readonly Caption sold = new() { Icon = "yes", Label = new Localizer("market.sold"), Height = 78 };
    readonly Button sell;
    readonly UiNode fishableSelected, noFishableSelected;
    /// <summary>
    /// Taken from the fish's design data when it is shown, because PlaySellAudio gets no fish of
    /// its own.
    /// </summary>
    string sellAudio = "";

    public FishMarketDetails(Func<Task> sellAsync)
    {
        Width = 432;
        sell = new() { Colors = Palette.Green, Label = sellLabel, ActionAsync = sellAsync };
        fishableSelected = new Column
        {
            Grow = 1, Spacing = 12,
            Children = [name, new CardStage(fishableDisplay) { Height = 252 }, rewards, sell, sold],
        };
        noFishableSelected = new Column
        {
            Grow = 1, Spacing = 24, Gather = Align.Center,
            Children = [new IconView("fish", 150), new Localizer("market.choose") { Style = TextStyles.Soft }],
        };
        Children = [fishableSelected, noFishableSelected];
        SetUnselectedState();
    }

    /// <summary>
    /// The dialog starts its flying stars from these icons and picks out the active ones itself.
    /// </summary>
    public IReadOnlyList<IconView> RarityObjects => fishableDisplay.RarityObjects;

    public void ShowSellDetailsForFishableInventorySlot(FishMarketCellViewData item)
    {
        fishableSelected.Active = true;
        noFishableSelected.Active = false;
        fishableDisplay.Setup(item.FishingStorageParam);
        ShowSellRewards(item.FishingStorageParam);
        // A sold slot can still be tapped in the hold, so the mark or the button follows the
        // item's own flag.
        SetSoldState(item.IsSold);
        Tween.PunchScale(fishableDisplay, new(.15f), .35f);
    }

    public void SetUnselectedState()
    {
        fishableSelected.Active = false;
        noFishableSelected.Active = true;
    }

    public void SetSoldState(bool isSold)
    {
        sold.Active = isSold;
        sell.Active = !isSold;
    }

    public void PlaySellAudio()
    {
        if (sellAudio != "") Get<IAudioService>().Play(sellAudio);
    }

    void ShowSellRewards(FishingStorageParam slot)
    {
        // Without design data for the id there is nothing to work out, so the reward displays are
        // switched off and the rest is skipped.
        if (!Get<IBalancingDataService>().Current.Fishables.TryGet(new(slot.FishableId), out var fish))
        {
            rewards.DisableDisplays();
            return;
        }
        var events = Get<IEventService>();
        name.Shows = CreateText(fish.NameKey());
        // The rewards depend on the slot's weight and, through the callback, on the events active
        // at this moment, so they are worked out at each showing.
        rewards.ShowRewards(
            fish.GetSellRewards(slot.Weight, id => events.TryGetActiveEventByBalancingId(id, out _)).Summed());
        sellLabel.Shows = CreateText(fish.SellLocalizationKey);
        sellAudio = fish.SellAudioReference;
    }
}
