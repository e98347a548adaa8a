/*
 * Shows the viewed island's population and its free workers in the HUD. A change of the viewed
 * island, the connection or the inventory only sets isStale, and the next Update reads everything
 * and writes the icon, the pellet target and both texts together. A press opens
 * PopulationOverviewDialog.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Data.Pellets;
using Kestrel.Tidewood.Game.Island.Grounds;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Ui.Elements;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Island.Population;

/// <summary>Everybody who lives on the viewed island, and how many of them are free. It opens the overview.</summary>
sealed class PopulationHudDisplay : PressArea, IUpdated
{
    readonly IconView icon = new("", 69) { AlignX = Align.Start, Margin = new(-12, 0, 0, 0) };
    readonly Localizer total = new() { Style = TextStyles.Number with { Size = 28 }, MaxLines = 1, Height = 30 };
    readonly Localizer free = new() { Style = TextStyles.Small, MaxLines = 1, Height = 27 };
    readonly FlyingRewardPelletRegisterer pelletTarget = new();
    /// <summary>
    /// Callbacks only set this, so any number of them before an Update costs one refresh.
    /// </summary>
    bool isStale;

    public PopulationHudDisplay()
    {
        (Width, Height) = (162, 63);
        Children =
        [
            new Panel { Style = Plates.Pill, BlocksPointer = false },
            icon,
            new Column { AlignY = Align.Center, Margin = new(48, 0, 12, 0), Children = [total, free] },
        ];
        icon.Add(pelletTarget);
        // One display is registered for all three worker types, since its content switches with
        // the viewed ground.
        Add(new UiElementRegisterer(UiElementType.WorkerHudDisplay));
        Add(new UiElementRegisterer(UiElementType.TropicalWorkerHudDisplay));
        Add(new UiElementRegisterer(UiElementType.AsianWorkerHudDisplay));
        ActionAsync = () => Get<IUiStackingService>().AskAsync(new PopulationOverviewDialog { EntryPoint = "Hud" });
    }

    /// <summary>A frame later, because an answer brings the items before the buildings that house the people.</summary>
    public void Update(float delta)
    {
        if (!isStale) return;
        isStale = false;
        var design = Get<IBalancingDataService>().Current;
        var grounds = Get<IBuildingGroundService>();
        var ground = design.BuildingGrounds[grounds.ViewedGround.Current];
        // isStale is already cleared here, so for a ground whose worker item isn't found the
        // former content stays until the next change.
        if (design.Items.Find(ground.Workers) is not { } workers) return;
        icon.Icon = design.IconOf(workers);
        pelletTarget.UpdateInventoryItem(ground.Workers);
        // The total is a maximum from the ground service, while the free number is the amount of
        // the worker item in the inventory. With a maximum of 40 and 12 such items, the texts get
        // 40 and 12.
        total.Shows = LocalizerParams.CreateText("population.total", grounds.GetMaxPopulationOnBuildingGround(ground));
        var available = Get<IPlayerInventoryService>().GetAmount(ground.Workers);
        free.Shows = LocalizerParams.CreateText("population.free", available);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        // isStale begins as false, so nothing is filled in until one of these three callbacks has
        // run.
        Watch(Get<IBuildingGroundService>().ViewedGround, _ => isStale = true);
        Watch(Get<INetworkService>().IsConnected, _ => isStale = true);
        Listen<InventoryChangedEvent>(_ => isStale = true);
    }
}
