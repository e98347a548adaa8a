/*
 * Draws the entries of the skin list: a look becomes a card with a model in SkinSelectCellView,
 * and the closing information a plain text with an icon in SkinInfoCellView. Cells are built once
 * and filled again for other entries, so Fill sets what depends on the entry. The selection lives
 * outside the cells, which ask for it through one delegate and report presses through another.
 */
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Island.Ui.Skins;

/// <summary>One look in the list.</summary>
/// <param name="Building">Null for the information entry.</param>
/// <param name="Skin">Null for the building's own look.</param>
sealed record SkinSelectCellViewData(BuildingType? Building, SkinType? Skin, LocalizerParams SkinNameLocaParams)
{
    /// <summary>The last entry, which tells where more looks come from.</summary>
    public static readonly SkinSelectCellViewData InformationDisplay =
        new(null, null, LocalizerParams.CreateText("skinSelect.more"));

    public bool ShouldDisplayInfo => Building is null;
}

sealed class SkinSelectCellView : ListCell<SkinSelectCellViewData>
{
    readonly Func<SkinType?, bool> isSelected;
    readonly BuildingModelLoader model = new();
    readonly Localizer name = new() { Grow = 1, MaxLines = 2 };
    readonly Card card;

    readonly Panel marker = new()
    {
        Style = Plates.Alert with { Colors = Palette.Green }, BlocksPointer = false,
        Width = 54, Height = 54, AlignX = Align.End, AlignY = Align.Start,
        Children = [new SignView(SignShape.Tick, Palette.Green)],
    };

    public SkinSelectCellView(Func<SkinType?, bool> isSelected, Action<SkinType?> choose)
    {
        this.isSelected = isSelected;
        Width = SkinSelectScrollerController.CellWidth;
        card = new() { Children = [new CardStage(model) { Height = 258, Children = [marker] }, name] };
        // Reads Item at the press, not at construction, because a recycled cell holds different
        // entries over time.
        Children = [new PressArea { Action = () => choose(Item.Skin), Children = [card] }];
    }

    protected override void Fill(SkinSelectCellViewData item)
    {
        // Building is set for each entry that reaches this cell, as the list's template sends the
        // others to SkinInfoCellView. A null skin passes the default id for the own look.
        model.LoadBuildingModel(item.Building!, item.Skin?.Id ?? default);
        name.Shows = item.SkinNameLocaParams;
        // Set in both directions, or a reused cell would keep the tick of its former entry.
        card.IsChosen = marker.Active = isSelected(item.Skin);
    }
}

sealed class SkinInfoCellView : ListCell<SkinSelectCellViewData>
{
    readonly Localizer text = new() { Style = TextStyles.Soft };

    public SkinInfoCellView()
    {
        Width = SkinSelectScrollerController.CellWidth;
        Padding = 18;
        Children = [new Column { Gather = Align.Center, Spacing = 18, Children = [new IconView("gift", 120), text] }];
    }

    protected override void Fill(SkinSelectCellViewData item) => text.Shows = item.SkinNameLocaParams;
}
