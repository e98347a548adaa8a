using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Quests;
using Kestrel.Tidewood.Game.Ui.Displays;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Progression.SeasonPass.Ui.Rewards;

/// <summary>One reward on its card. A press collects it when it is ready.</summary>
sealed class SeasonPassItemDisplay : PressArea
{
    readonly Panel card = new() { BlocksPointer = false };
    readonly ItemDisplay item = new(size: 114);
    readonly BuildingDisplay building = new(size: 114);
    readonly UiNode reward;
    readonly IconView happiness = new("happy", 42) { Align = Align.Start, Margin = 12 };
    readonly IconView padlock = new("lock", 54) { AlignX = Align.End, AlignY = Align.Start, Margin = -9 };
    readonly TickBadge collected = new(51) { Margin = -9 };

    readonly Panel ready = new()
    {
        Style = Plates.Button(Palette.Green), Height = 51, AlignY = Align.End, Margin = new(6, 0, 6, -9),
        Padding = new(9, 0, 9, 6), BlocksPointer = false,
        Children = [new Localizer("season.collect") { Style = TextStyles.On(Palette.Green, 27), MaxLines = 1 }],
    };

    SeasonPassCellItemData? shown;

    public SeasonPassItemDisplay()
    {
        ready.Add(new Throb());
        reward = new() { Children = [item, building] };
        Children = [card, reward, happiness, padlock, collected, ready];
        ActionAsync = OnCollectButtonClickedAsync;
    }

    public void Setup(SeasonPassCellItemData? data)
    {
        shown = data;
        Active = data is not null;
        if (data is null) return;

        var design = Get<IBalancingDataService>().Current;
        var type = design.Items.Find(data.Reward.Item) as BuildingType;
        item.Active = type is null;
        building.Active = type is not null;
        if (type is null) item.Shows = data.Reward;
        else building.Setup(type, data.Reward.Amount);
        happiness.Active = type is not null && IsDecoration(design, type);
        UpdateVisualState(data.State);
    }

    static bool IsDecoration(DesignData design, BuildingType building) =>
        design.BuildingGroups[building.BuildingGroupId].Category == BuildingCategory.Decoration;

    void UpdateVisualState(SeasonPassCellItemState state)
    {
        padlock.Active = state == SeasonPassCellItemState.Locked;
        ready.Active = state == SeasonPassCellItemState.ReadyToCollect;
        collected.Active = state == SeasonPassCellItemState.Collected;
        card.Style = ready.Active ? Plates.ChosenCard : Plates.Card;
        card.Opacity = reward.Opacity = collected.Active ? .6f : 1;
        reward.Margin = new(0, 0, 0, ready.Active ? 24 : 0);
    }

    Task OnCollectButtonClickedAsync()
    {
        if (shown is { State: SeasonPassCellItemState.ReadyToCollect })
            return FindAbove<SeasonPassRewardsContent>()!
                .OnCollectCallbackAsync(shown, SeasonPassRewardType.Standard, this);

        var isReached = FindAbove<SeasonPassCellView>()!.Item.HasBeenReached;
        Get<IFloatingTextService>().ShowText(this, LocalizerParams.CreateText(shown?.State switch
        {
            SeasonPassCellItemState.Locked => "season.needsPass",
            SeasonPassCellItemState.Collected => "season.collected",
            _ => isReached ? "season.inOrder" : "season.needsPoints",
        }));
        return Task.CompletedTask;
    }
}

/// <summary>Lets its object swell and shrink for as long as it is shown.</summary>
sealed class Throb : Component, IUpdated
{
    public void Update(float delta) => Object.Scale = new(1 + .04f * (float)Math.Sin(Stage.Loop.Now * 5));
}
