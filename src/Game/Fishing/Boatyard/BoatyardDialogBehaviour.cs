using System.Numerics;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Progression.Research;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Fishing.Boatyard;

/// <summary>The fishing researches along the window's edges, around the room in which the boat stands.</summary>
sealed class BoatyardDialogBehaviour : View<bool>
{
    /// <summary>The boat comes with the first level of everything.</summary>
    public const int ResearchLevelDisplayOffset = 1;

    /// <summary>The order of the researches, and the area of each. Others come last, and show the whole room.</summary>
    static readonly (string Research, BoatyardFocusType FocusType)[] ViewSettings =
    [
        ("engine", BoatyardFocusType.Engine), ("hull", BoatyardFocusType.Hull),
        ("bobber", BoatyardFocusType.Bobber), ("cooler", BoatyardFocusType.Cooler),
    ];

    static readonly string[] PlaceholderIcons = ["thread", "fishing-rod"];

    readonly RecyclingList<BoatyardResearchItemData, BoatyardResearchItemView> scroller = new()
    {
        Direction = Axis.Horizontal, Spacing = 12, Padding = 21,
    };
    readonly ResearchDetailPanel detailPanel = new() { Height = 678, UpgradeLocaKey = "boatyard.upgrade" };
    List<ResearchType> fishingResearches = [];
    BoatyardBehaviour? room;
    ResearchType? selected;

    public override DarkenBackgroundType? Darkening => DarkenBackgroundType.None;

    /// <summary>Puts the room there, unless it stands already.</summary>
    public void SetBoatyardPosition(Vector3 position)
    {
        room ??= Stage.Root.Add(new BoatyardBehaviour { Position = position });
        ShowSelectedResearchDetails();
    }

    protected override void OnCreated()
    {
        var researches = Get<IBalancingDataService>().Current.Researches;
        if (researches.Count == 0)
            Log.Error<BoatyardDialogBehaviour>("Could not find any research balancing assets!");
        fishingResearches =
            [.. researches.Where(research => research.Category == ResearchCategory.Fishing).OrderBy(PositionOf)];
        detailPanel.ShowInfoButton(false);
        detailPanel.ShowIslandIcon(false);
        var frame = new DialogFrame
        {
            Icon = "tools", Title = new Localizer("featureUnlocks.boatyard"), Children = [detailPanel],
        };
        frame.CloseButton.Clicked += () => room?.FocusBoatyardArea(BoatyardFocusType.FullRoom);
        var list = new Panel
        {
            Style = Plates.Dialog, AlignX = Align.Center, AlignY = Align.End, Margin = 30, Children = [scroller],
        };
        Add(new Row
        {
            Align = Align.Center, Width = UiRoot.Reference.X, Height = UiRoot.Reference.Y,
            Children = [new UiNode { Grow = 1, Children = [list] }, frame],
        });
    }

    protected override void OnEnabled()
    {
        ShowResearchItems();
        ShowSelectedResearchDetails();
    }

    protected override void OnDestroyed() => room?.Destroy();

    static int PositionOf(ResearchType research) =>
        Array.FindIndex(ViewSettings, setting => setting.Research == research.Name) is >= 0 and var index
            ? index
            : ViewSettings.Length;

    static BoatyardFocusType GetFocusTypeByResearchBalancingAsset(ResearchType? research) =>
        ViewSettings.FirstOrDefault(setting => setting.Research == research?.Name).FocusType;

    int LevelOf(ResearchType research) =>
        Get<IResearchService>().TryGetResearchLevel(research.Id, out var level) ? level : 0;

    void ShowResearchItems() => scroller.Items =
    [
        .. fishingResearches.Select(research => new BoatyardResearchItemData(
            research, research.Icon, LevelOf(research), research == selected, OnResearchSelected)),
        .. PlaceholderIcons.Select(icon => new BoatyardResearchItemData(null, icon, 0, false, _ => { })),
    ];

    void ShowSelectedResearchDetails()
    {
        if (selected is null) detailPanel.UnselectBook();
        else detailPanel.Show(
            isLocked: false, selected.Id, LevelOf(selected), currentCategoryLevel: 1, OnResearchUpdated,
            ResearchLevelDisplayOffset);
        room?.FocusBoatyardArea(GetFocusTypeByResearchBalancingAsset(selected));
    }

    void OnResearchSelected(ResearchType research)
    {
        selected = research;
        ShowResearchItems();
        ShowSelectedResearchDetails();
    }

    void OnResearchUpdated(Id<ResearchType> upgraded)
    {
        ShowResearchItems();
        ShowSelectedResearchDetails();
        room?.PlayTimeline(GetFocusTypeByResearchBalancingAsset(fishingResearches.Find(each => each.Id == upgraded)));
    }
}
