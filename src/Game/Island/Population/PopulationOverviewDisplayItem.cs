/*
 * Lays out one row of the population overview from a PopulationOverviewData record: the island's
 * icon and name, then the worker icon with the free and maximum numbers. The constructor reads
 * everything once, so new numbers need a new item.
 */
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Text;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Island.Population;

/// <param name="IsHighlighted">Whether the camera is over this island.</param>
sealed record PopulationOverviewData(
    LocalizerParams IslandName, string IslandIcon, int AvailablePopulation, int MaxPopulation, bool IsHighlighted,
    string PopulationIcon);

/// <summary>An island, and how many of its people are free.</summary>
sealed class PopulationOverviewDisplayItem : Panel
{
    public PopulationOverviewDisplayItem(PopulationOverviewData data)
    {
        Data = data;
        Style = data.IsHighlighted ? Plates.Stage : Plates.Tray;
        Padding = new(27, 12);
        // Only the name grows, so it takes the width the others leave and pushes the worker icon
        // and the numbers to the far side. The minimum width of 240 keeps these aligned from row
        // to row as long as the numbers fit into it.
        Add(new Row
        {
            Height = 96, Spacing = 21,
            Children =
            [
                new IconView(data.IslandIcon, 84),
                new Localizer
                {
                    Shows = data.IslandName, MaxLines = 1,
                    Style = TextStyles.Heading with { Align = TextAlign.Left }, Grow = 1, AlignY = Align.Center,
                },
                new IconView(data.PopulationIcon, 66),
                new Localizer("population.fraction", data.AvailablePopulation, data.MaxPopulation)
                {
                    Style = TextStyles.Number with { Align = TextAlign.Left }, MinWidth = 240, AlignY = Align.Center,
                },
            ],
        });
    }

    public PopulationOverviewData Data { get; }
}
