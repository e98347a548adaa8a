using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Containers;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Ui.Displays;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Progression.SeasonPass.Ui.Rewards;

/// <summary>Something in the vault, and how much more of it the next level holds.</summary>
sealed class SeasonPassSafeReward : UiNode
{
    readonly ItemDisplay item = new(size: 90) { AlignY = Align.Start };
    readonly Localizer extra = new() { Style = TextStyles.On(Palette.Green, 27), AlignY = Align.End, MaxLines = 1 };
    readonly RandomResourceContainerInfoButton info = SeasonPassSafeChest.InfoButton();

    public SeasonPassSafeReward()
    {
        (Width, Height) = (144, 144);
        Children = [item, extra, info];
    }

    /// <summary>Buildings get no place.</summary>
    public void Setup(SeasonPassCellItemData? data, bool hasExtraAmount)
    {
        Active = data is not null && data.Reward.Item.Group != InventoryGroupType.Buildings;
        if (data is null) return;
        item.Shows = data.Reward;
        extra.Active = hasExtraAmount && data.NextLevelRewardAmount > 0;
        extra.Shows = SignedAmount.Of(data.NextLevelRewardAmount);
        info.Active = info.TrySetRandomResourceId(data.Reward.Item);
        item.HasTooltip = !info.Active;
    }

    /// <summary>The new amounts appear after the animation.</summary>
    public async Task SetupAsync(SeasonPassCellItemData? data, bool hasExtraAmount)
    {
        if (IsEnabled) await Tween.PunchScale(this, new(.3f), .3f).Ended;
        Setup(data, hasExtraAmount);
    }
}

/// <summary>The chest that each level of the vault brings, with the number of those that wait.</summary>
sealed class SeasonPassSafeChest : UiNode
{
    readonly ItemDisplay item = new(size: 96) { AlignY = Align.Start, Margin = new(0, 9, 0, 0) };
    readonly RandomResourceContainerInfoButton info = InfoButton();
    readonly TickBadge collected = new();
    readonly CountBadge remaining = new();
    readonly Throb highlight = new();

    readonly Button collect = new()
    {
        Label = new Localizer("season.collect") { MaxLines = 1 }, Colors = Palette.Green, Height = 63,
        Padding = new(15, 3, 15, 9), AlignY = Align.End,
    };

    public SeasonPassSafeChest()
    {
        collect.Add(remaining);
        item.Add(highlight, isOn: false);
        Children = [item, info, collected, collect];
    }

    public Func<Task> CollectAsync { set => collect.ActionAsync = value; }

    public static RandomResourceContainerInfoButton InfoButton() => new()
    {
        Label = "i", Width = 48, Height = 48, Padding = new(0, 0, 0, 6), AlignX = Align.End, AlignY = Align.Start,
    };

    public void Setup(SeasonPassCellData vault)
    {
        Active = vault.FreeItemData is not null;
        if (vault.FreeItemData is not { State: var state, Reward.Item: var chest }) return;

        item.Setup(chest, vault.LastCollectedFreeRewardAmount);
        collected.Active = state == SeasonPassCellItemState.Collected;
        collect.Active = highlight.IsOn = state == SeasonPassCellItemState.ReadyToCollect;
        collect.Opacity = 1;
        remaining.Count = vault.RemainingFreeRewardsToCollectAmount;
        var isAhead = state is SeasonPassCellItemState.Locked or SeasonPassCellItemState.Open;
        item.HasTooltip = isAhead;
        info.Active = isAhead && info.TrySetRandomResourceId(chest);
    }

    public Task FadeUnlessReadyAsync(SeasonPassCellData vault) =>
        vault.FreeItemData?.State == SeasonPassCellItemState.ReadyToCollect
            ? Task.CompletedTask
            : Tween.Fade(collect, 0, .2f).Ended;
}
