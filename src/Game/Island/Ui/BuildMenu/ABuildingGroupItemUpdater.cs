/*
 * Builds a building card once in the constructor and refills it through UpdateInfo for each entry
 * it has to show. A subclass turns its own list item into a BuildingScrollerDisplayData, passes
 * that to UpdateInfo, and supplies the button at the bottom through CreateAction. The entry is
 * kept in a field, because the press and info handlers are wired once and look it up when they
 * run. Every refill sets the texts, the marker and the plate again and replaces the children of
 * the effects row and the footer, so that nothing of these stays from the entry before.
 */
using System.Numerics;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Text;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Ui.BuildingInfo;
using Kestrel.Tidewood.Game.Ui.Elements;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Game.Ui.Tooltips;

namespace Kestrel.Tidewood.Game.Island.Ui.BuildMenu;

/// <param name="origin">Of floating texts, in the window.</param>
delegate Task BuildingPress(BuildingScrollerDisplayData entry, Vector2 origin);

/// <summary>What the cards of both lists show: look, size and effects, or why it can't be had.</summary>
abstract class ABuildingGroupItemUpdater<T> : ListCell<T>
{
    protected const float CardWidth = 285;

    /// <summary>Paler than what can be built, but not as grey as what is locked.</summary>
    static readonly Tint AllOwned = Tint.None with { Greyness = .45f };

    readonly Card card;
    readonly BuildingModelLoader model = new();
    readonly Localizer title = new() { Height = 45, MaxLines = 1 }, gridSize = new();
    readonly UiNode upgradeableMarker = UpgradeableMarker();
    readonly Row missingPopulation = new() { Spacing = 6, Gather = Align.Center };
    readonly Row effects = new() { Gather = Align.Center, Spacing = 12 };
    readonly Panel missingPopulationPlate;
    readonly UiNode footer = new() { Height = 78 };
    readonly UiElementRegisterer element;
    /// <summary>
    /// Null until the first UpdateInfo. The handlers read it with a null-forgiving operator, so a
    /// card must be filled before it can be pressed.
    /// </summary>
    BuildingScrollerDisplayData? shown;

    protected ABuildingGroupItemUpdater(BuildingPress choose, UiElementType elementType)
    {
        // Its data is set in UpdateInfo and taken away in Empty, so the registered element stands
        // for whichever item the card holds at the time.
        element = Add(new UiElementRegisterer(elementType) { NeedsData = true });
        Width = CardWidth;
        missingPopulationPlate = new()
        {
            Style = Plates.Alert, TextStyle = TextStyles.On(Palette.Red, 24), BlocksPointer = false,
            Height = 45, Padding = new(15, 0), AlignX = Align.Center, AlignY = Align.End, Margin = new(0, 0, 0, 42),
            Children = [missingPopulation],
        };
        Picture = new(model)
        {
            Children =
            [
                new Badge(gridSize) { AlignX = Align.Start, AlignY = Align.End },
                upgradeableMarker,
                missingPopulationPlate,
                InfoButton(),
            ],
        };
        var facts = new Column
        {
            Grow = 1, Gather = Align.Center, TextStyle = TextStyles.Soft with { Size = 26 }, Children = [Time, effects],
        };
        card = new() { Children = [Picture, title, facts, footer] };
        var area = new PressArea { Children = [card] };
        // Runs at the time of the press, so it passes on the latest entry and the card's current
        // place. The origin is the middle of the card's width at the upper edge of the footer.
        area.ActionAsync = () => choose(shown!, new(WindowBounds.Center.X, footer.WindowBounds.Y));
        Children = [area];
    }

    protected CardStage Picture { get; }

    /// <summary>Room for the construction time.</summary>
    protected UiNode Time { get; } = new();

    /// <summary>
    /// Looked up on each access and not kept, so a refill uses the design data that is current
    /// then.
    /// </summary>
    protected DesignData Design => Get<IBalancingDataService>().Current;

    /// <summary>What stands at the bottom while the building can be had.</summary>
    protected abstract UiNode CreateAction(BuildingScrollerDisplayData entry);

    /// <summary>A button beside the action or the reason.</summary>
    protected virtual UiNode? CreateSideButton(BuildingScrollerDisplayData entry) => null;

    /// <summary>
    /// Subclasses call this once Item is set, since the registered element takes its data from Item
    /// and everything else comes from the entry.
    /// </summary>
    protected void UpdateInfo(BuildingScrollerDisplayData entry)
    {
        shown = entry;
        element.Data = Item;
        var building = entry.Building;
        card.IsLocked = !entry.IsRequirementMet;
        model.LoadBuildingModel(building);
        // Of the entries whose requirement is met, one at its maximum is paled and the others get
        // their full colours back, which a reused card needs. A locked entry gets no tint here,
        // only the card's locked look.
        if (entry.IsRequirementMet) model.Tint = entry.IsMaxAmountReached ? AllOwned : Tint.None;
        title.Shows = LocalizerParams.CreateText(Design.NameKey(building));
        title.Style = TextStyles.Heading with { Color = entry.IsPurchaseAllowed ? Palette.Ink : Palette.InkSoft };
        gridSize.Shows = LocalizerParams.CreateText("build.size", building.XExtend, building.YExtend);
        // Shown if the design data has a level after this one.
        upgradeableMarker.Active = Design.Levels.After(building) is not null;
        effects.DestroyChildren();
        // Zeros are dropped before the first three are taken, so they use up no place: of 0, 5,
        // -2, 1 and 4 the card shows 5, -2 and 1.
        var changes = building.FinishStates.Effects.EffectResources.Where(change => change.Amount != 0);
        foreach (var change in changes.Take(3)) effects.Add(Effect(change));
        ShowMissingPopulation(entry);
        ShowFooter(entry);
    }

    /// <summary>
    /// Only the registered element lets go of its item. The visible parts stay as they are until
    /// the next UpdateInfo overwrites them.
    /// </summary>
    protected override void Empty() => element.Data = null;

    protected static Caption Caption(string icon, float size, LocalizerParams text) =>
        new() { Icon = icon, IconSize = size, Spacing = 6, Label = new Localizer { Shows = text, MaxLines = 1 } };

    protected static Panel FooterPlate(PlateStyle style, TextStyle text, params UiNode[] content) => new()
    {
        Style = style, TextStyle = text, Grow = 1, Padding = new(12, 6, 12, 12), BlocksPointer = false,
        Children = [new Row { Gather = Align.Center, Spacing = 12, Children = content }],
    };

    /// <summary>
    /// The text key carries the sign and the number is absolute: -5 becomes "bonus.less" with 5,
    /// and 5 becomes "bonus.more" with 5.
    /// </summary>
    Caption Effect(ItemTransaction effect) => Caption(
        Design.IconOf(Design.Items[effect.Item]), 33,
        LocalizerParams.CreateText(effect.Amount < 0 ? "bonus.less" : "bonus.more", Math.Abs(effect.Amount)));

    void ShowMissingPopulation(BuildingScrollerDisplayData entry)
    {
        // Negative effects are what the building takes from the island. They are turned into
        // positive costs, -5 into 5, so that they can be checked against the inventory like a
        // price.
        var taken = entry.Effects.Where(effect => effect.Amount < 0).Select(effect => -effect);
        // A card that can't be bought anyway already gives its reason in the footer, so the list
        // stays empty and the plate hidden.
        var missing = entry.IsPurchaseAllowed ? taken.MissingToPay(Design, Get<IPlayerInventoryService>()) : [];
        missingPopulationPlate.Active = missing.Count > 0;
        missingPopulation.DestroyChildren();
        // There is room for one item, so only the first that is missing is named, even if several
        // are.
        if (missing is not [var (item, amount), ..]) return;
        missingPopulation.Add(new Localizer("build.need"));
        missingPopulation.Add(Caption(Design.IconOf(Design.Items[item]), 33, amount));
    }

    void ShowFooter(BuildingScrollerDisplayData entry)
    {
        // Destroys the previous action and side button too, so CreateAction and CreateSideButton
        // must return a new node on each call.
        footer.DestroyChildren();
        var row = footer.Add(new Row { Spacing = 9 });
        // If the maximum is reached and a requirement is unmet as well, the maximum is the reason
        // given. The label is only added to the row in the two branches where the purchase isn't
        // allowed.
        var reason = new Localizer { Shows = (entry.MaxAmountReached ?? entry.UnmetRequirement)?.Label, MaxLines = 1 };
        if (entry.IsPurchaseAllowed) row.Add(CreateAction(entry));
        else if (!entry.IsRequirementMet) row.Add(FooterPlate(Plates.LockedReason, TextStyles.Body, reason));
        else row.Add(FooterPlate(Plates.Tray, TextStyles.Soft with { Size = 24 }, Tick(), reason));
        // Added after all three branches, so a subclass can offer it beside a reason as well as
        // beside the action.
        if (CreateSideButton(entry) is { } button) row.Add(button);
    }

    Button InfoButton() => new()
    {
        Width = 54, Height = 54, Padding = new(0, 0, 0, 6), Align = Align.Start,
        Label = new Label { Text = "i" },
        ActionAsync = () => Get<IUiStackingService>()
            .AskAsync(new BuildingInfoDialog(BuildingInfoData.Of(shown!.Building))),
    };

    static SignView Tick() => new(SignShape.Tick, Palette.Green, 27);

    static Panel UpgradeableMarker() => new()
    {
        Style = Plates.Badge, Width = 42, Height = 36, AlignX = Align.End, AlignY = Align.End,
        Children = [new SignView(SignShape.Up, Palette.Green, 24)],
        Components = [new TooltipController(() => new Localizer("build.upgradeable"))],
    };
}
