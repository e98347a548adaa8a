/*
 * Keeps one TileVisualizerView on the stage and switches it on only while a building is held. Each
 * change of the held building's GridTransform rebuilds the tiles and sets the building's own
 * appearance. The view is created once and reused for later buildings.
 */
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Buildings.Views;

namespace Kestrel.Tidewood.Game.Island.Placing;

/// <summary>Shows the tiles under the held building anew whenever it moves or the occupancy changes.</summary>
[RunsIn(SystemGroup.Views)]
sealed class VisualizeTilesSystem : GameSystem
{
    /// <summary>The next free place may lie behind other buildings or trees.</summary>
    const float SeenThrough = .45f;

    static readonly Appearance
        Fitting = Appearance.Plain with { Highlight = .12f, Outline = Rgb.White, SeenThrough = SeenThrough },
        Refused = Appearance.Plain with { Outline = 0xE0302A, SeenThrough = SeenThrough };

    readonly TileVisualizerView plane = new() { Active = false };

    Query Held => World.With<MoveSelectionTag>().With<GridTransform>().With<BuildingView>();

    protected override void OnCreated()
    {
        Stage.Root.Add(plane);
        Require(Held);
    }

    protected override void OnStarted() => plane.Active = true;

    protected override void Update(float delta)
    {
        foreach (var building in Held.Changed<GridTransform>()) Show(building);
    }

    protected override void OnStopped() => plane.Active = false;

    void Show(Entity building)
    {
        var placement = Get<BuildingPlacement>();
        var ground = placement.GroundOf(building);
        // BuildingSpace judges the tiles one by one, while the outline below follows
        // BuildingPlacement's single verdict in Fits. The two come from different sources, so a
        // new placement rule has to reach both if tiles and outline are to agree.
        plane.Show(ground, building.Footprint, tile => Get<BuildingSpace>().IsFree(ground, tile));
        building.Get<BuildingView>().Appearance = placement.Fits.Current ? Fitting : Refused;
    }
}
