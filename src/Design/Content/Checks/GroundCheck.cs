/*
 * Tests the numbering, the expansions and the first buildings of each ground. CheckStart serves
 * twice: for the opening that belongs to a ground, and for the grounds in design.Start, so both
 * kinds of start obey the same rules. Mistakes are reported against the record that holds them,
 * which is why start is passed along as a plain object.
 */
using Kestrel.Tidewood.Design.Island;

namespace Kestrel.Tidewood.Design.Content.Checks;

/// <summary>Grounds are numbered from 1, all their land has a price, and what stands there first has room.</summary>
static class GroundCheck
{
    public static void Run(DesignData design, ContentReport report)
    {
        foreach (var (index, ground) in design.BuildingGrounds.Index())
        {
            // The id has to follow from the position: the first ground has 1, the second 2. A
            // ground out of order is therefore reported too.
            report.If(ground.Id.Value != index + 1, ground, nameof(ground.Id), $"this ground needs the id {index + 1}");
            report.If(ground.IslandTypeId != ground.Id, ground, nameof(ground.IslandTypeId),
                "this must name the ground itself");
            CheckExpansions(ground, report);
            CheckStart(design, ground, ground.Opening, ground.Opening.Expansions, ground.Opening.Buildings, report);
        }
        foreach (var start in design.Start.Grounds)
            CheckStart(design, design.BuildingGrounds[start.Ground], start, start.Expansions, start.Buildings, report);
    }

    static void CheckExpansions(BuildingGroundType ground, ContentReport report)
    {
        // Compares only the numbers of places and records; the loop below then finds layout
        // expansions that don't exist.
        var places = ground.Layout.AvailableExpansions.Count();
        report.If(ground.Expansion.Count < places, ground, nameof(ground.Expansion),
            $"each of the {places} expansions needs a record");
        foreach (var own in ground.Layout.Expansions)
            report.If(!ground.Layout.Exists(own.ExpansionId), own, nameof(own.ExpansionId), "this one is sea");
    }

    static void CheckStart(
        DesignData design, BuildingGroundType ground, object start,
        IReadOnlyList<int> expansions, IReadOnlyList<StartBuilding> buildings, ContentReport report)
    {
        report.If(!expansions.All(ground.Layout.Exists), start, nameof(StartGround.Expansions), "one of these is sea");

        // Grows with each building, so that a building is tested against those listed before it,
        // and of two that overlap the later one is reported.
        var taken = new List<Footprint>();
        foreach (var building in buildings)
        {
            var type = design.Buildings[building.Building];
            var footprint = Footprint.Of(type, building.X, building.Y, building.Rotated);
            report.If(!ground.Layout.AreTilesFree(footprint, expansions, taken),
                building, nameof(building.Building), $"there is no room for {type.Name}");
            // Added even when there was no room, so a building that overlaps a misplaced one is
            // reported as well.
            taken.Add(footprint);
        }
    }
}
