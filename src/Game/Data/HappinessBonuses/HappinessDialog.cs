/*
 * Lists the unlocked islands in the order of their ids, with a total below them. Fill builds
 * everything anew from the services when the watched connection state changes and when the view is
 * uncovered, so the rows are a snapshot of that moment. IsListed chooses the islands and RowOf
 * makes a row of each.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Events.Tournaments;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Game.Progression.Buffs;
using Kestrel.Tidewood.Game.Progression.Unlocks;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Game.World.Modes;

namespace Kestrel.Tidewood.Game.Data.HappinessBonuses;

/// <summary>How happy each unlocked island is, and what that does to its prices and to tournament points.</summary>
public sealed class HappinessDialog : View<bool>
{
    /// <summary>
    /// From this many rows on, only three and a half are visible, and the cut row shows that more
    /// follow.
    /// </summary>
    const int MinimumElementsToStartScrolling = 4;
    const float Gap = 12, Rim = 21;

    readonly RecyclingList<HappinessBonusesItemData, HappinessBonusesItemView> list = new()
    {
        Spacing = Gap, Padding = Rim,
    };

    readonly HappinessBonusesItemView total = new() { Margin = new(Rim, 0) };

    DesignData Design => Get<IBalancingDataService>().Current;

    protected override void OnCreated() => Add(new DialogFrame
    {
        Icon = "happy", Title = new Localizer("happiness.title"), Width = 1200,
        Children =
        [
            new Localizer("happiness.text") { Margin = new(45, 0) },
            new Panel { Style = Plates.Tray, Children = [list] },
            total,
        ],
    });

    /// <summary>After a lost connection, the islands may be others.</summary>
    protected override void OnEnabled() => Watch(Get<INetworkService>().IsConnected, _ => Fill());

    protected override void OnUncovered() => Fill();

    void Fill()
    {
        var rows = Design.BuildingGrounds.Where(IsListed).OrderBy(island => island.Id.Value).Select(RowOf).ToList();
        var visible = rows.Count < MinimumElementsToStartScrolling ? rows.Count : MinimumElementsToStartScrolling - .5f;
        // A row takes 108 and a gap of 12; the gap after the last one is taken off and the rim
        // added at both ends. Two rows need 2 * 120 - 12 + 42 = 270, and six rows, of which 3.5
        // are visible, 450.
        list.Height = visible * (HappinessBonusesItemView.RowHeight + Gap) - Gap + 2 * Rim;
        list.Items = rows;
        // For a single island the total would only repeat its happiness.
        total.Active = rows.Count > 1;
        var sum = rows.Sum(row => row.Happiness);
        var isTournamentActive = new TournamentPointRewardActiveChecker(Stage.Tools).IsTournamentPointRewardActive();
        total.SetData(HappinessBonusesItemData.ForTotal(sum, isTournamentActive));
    }

    /// <summary>
    /// The island's happiness has to be a resource that the design knows. An island that is neither
    /// always unlocked nor tied to an unlock feature is left out.
    /// </summary>
    bool IsListed(BuildingGroundType island) =>
        Design.Items.Find(island.Happiness) is ResourceType
        && (island.IsAlwaysUnlocked
            || (island.UnlockFeatureId is { } feature && Get<IFeatureUnlockService>().IsFeatureUnlocked(feature)));

    HappinessBonusesItemData RowOf(BuildingGroundType island)
    {
        var name = Get<IPlayerService>().IslandName(island.Id).Current;
        var happiness = Get<IPlayerInventoryService>().GetAmount(island.Happiness);
        // ForIsland knows nothing of the current view, so the highlight is added to its result
        // here.
        return HappinessBonusesItemData.ForIsland(Design, island, name, happiness, Get<IBuffService>()) with
        {
            IsHighlighted = island.Id.Value == Get<ITidewoodGlobalsService>().ActiveIslandViewId,
        };
    }
}
