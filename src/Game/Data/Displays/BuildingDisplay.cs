using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Game.Ui.Tooltips;

namespace Kestrel.Tidewood.Game.Data.Displays;

/// <summary>A building as it stands on the island, and how many of it. Pointing at it explains the building.</summary>
public sealed class BuildingDisplay : UiNode
{
    readonly ModelView model = new();
    readonly Localizer amount;
    BuildingType? shown;

    public BuildingDisplay(float size = 96)
    {
        amount = new() { Style = TextStyles.On(Palette.Ink, size * .34f), AlignY = Align.End, MaxLines = 1 };
        Align = Align.Center;
        Width = Height = size * 1.2f;
        Children = [model, amount];
        Add(new TooltipController(() => shown is null ? null : new TooltipBuilding(shown)));
    }

    public void Setup(BuildingType building, LocalizerParams amountText)
    {
        shown = building;
        model.Model = building.View;
        amount.Shows = amountText;
    }
}
