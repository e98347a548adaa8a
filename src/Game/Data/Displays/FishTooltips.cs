using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Fishing;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Game.Ui.Tooltips;
using static Kestrel.Tidewood.Game.Ui.Localization.LocalizerParams;

namespace Kestrel.Tidewood.Game.Data.Displays;

/// <summary>A kind of fish, and what the place that shows it has to say about it.</summary>
public sealed class TooltipFishable(FishableType fish, LocalizerParams description) : PictureTooltip
{
    protected override UiNode Picture => new IconView(fish.Icon, PictureSize);

    protected override TooltipTitled Text => new(CreateText(fish.NameKey()), description);
}

/// <summary>A ratio between two icons, such as what a fish of average weight sells for.</summary>
public sealed class TooltipForFishAverageWeightPrice : TooltipTitled
{
    public TooltipForFishAverageWeightPrice(
        LocalizerParams description, LocalizerParams label,
        (string Icon, double Number) first, (string Icon, double Number) second)
        : base(description: description) => AddRow(
    [
        new Localizer { Shows = label },
        new IconView(first.Icon, 42),
        new Localizer("encyclopedia.silverFor", CreateNumber(first.Number), CreateNumber(second.Number)),
        new IconView(second.Icon, 42),
    ]);
}
