/*
 * Builds the top part of the info dialog: a picture, a description beside it, and a Title for the
 * dialog's frame. All three depend on whether a research is found. If so, they come from the
 * research, and otherwise from the building level. The whole content is made in the constructor
 * and isn't updated afterwards.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Ui.Localization;
using static Kestrel.Tidewood.Game.Ui.Localization.LocalizerParams;

namespace Kestrel.Tidewood.Game.Island.Ui.BuildingInfo;

/// <summary>The building in the skin that it wears, or the book of a research, and its description.</summary>
sealed class BuildingHeaderInfoView : Row
{
    static readonly PlateStyle Plate = Plates.Stage with { Colors = Palette.White.WithAlpha(150) };

    public BuildingHeaderInfoView(DesignData design, BuildingInfoData data, bool isResearchBuilding)
    {
        var level = design.Buildings[data.BuildingBalancingId];
        // The default item may also be a recipe, whose number could match that of an unrelated
        // research. It is therefore looked up here only for a research building.
        var research = isResearchBuilding ? design.Researches.Find(new(data.DefaultItemBalancingId)) : null;
        Title = research is null
            ? CreateText(design.NameKey(level))
            : CreateText("buildingInfo.overview", CreateText(research.NameKey(), CreateUnlocalizedPlainText("")));
        UiNode picture = research is null ? Model(level, data) : new ResearchBookInfoDialogView(research);
        var description = new Localizer(research?.DescriptionKey() ?? design.DescriptionKey(level))
        {
            Style = TextStyles.Heading,
        };
        Spacing = 21;
        Children =
        [
            new CardStage(picture) { Width = 330, Height = 234 },
            new Panel { Style = Plate, Grow = 1, Padding = new(36, 12), Children = [description] },
        ];
    }

    /// <summary>
    /// Ready as soon as the constructor returns, because the dialog reads it while it builds the
    /// frame around this view.
    /// </summary>
    public LocalizerParams Title { get; }

    static BuildingModelLoader Model(BuildingType level, BuildingInfoData data)
    {
        var model = new BuildingModelLoader();
        // A level that isn't placed has no entity to ask for its skin, so the default value stands
        // in.
        model.LoadBuildingModel(level, data.BuildingEntity?.Get<Building>().Skin ?? default);
        return model;
    }
}

sealed class ResearchBookInfoDialogView : UiNode
{
    public ResearchBookInfoDialogView(ResearchType research) =>
        Children = [new IconView(research.Book, 210), new IconView(research.Icon, 90)];
}
