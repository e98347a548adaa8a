/*
 * Puts one ground together from models built beforehand and keeps it in step with the unlocked
 * expansions. The constructor adds the outskirts, a view for each expansion, and the landscape's
 * props, boats and gulls. Later, Show swaps the patches in those views and switches the props on
 * the grid, RefreshPlants rebuilds a single unlocked expansion, and ClearOnMap decides which woods
 * count as detail. The set of unlocked expansions starts empty, so the ground begins fully locked.
 */
using System.Numerics;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Game.World.SeamlessZoom;

namespace Kestrel.Tidewood.Game.World.Ground;

/// <summary>One ground with its coast, plants, props, boats and gulls.</summary>
public sealed class IslandGround : SceneObject
{
    /// <summary>As large as the player's ship is there.</summary>
    const float BoatScaleOnMap = 2;

    readonly GroundModels models;
    /// <summary>
    /// Called anew for each rebuild, so it has to give the tiles as they are at that moment.
    /// </summary>
    readonly Func<IReadOnlySet<(int X, int Y)>> occupiedTiles;
    readonly Dictionary<int, LandPatchView> expansions = [];
    /// <summary>
    /// Props that stand off the grid are not listed, so Show and ClearOnMap leave them alone.
    /// </summary>
    readonly List<(int Expansion, ModelObject Model, Prop Prop)> propsOnGrid = [];
    IReadOnlySet<int> unlocked = new HashSet<int>();

    internal IslandGround(GroundModels models, Func<IReadOnlySet<(int X, int Y)>> occupiedTiles)
    {
        this.models = models;
        this.occupiedTiles = occupiedTiles;
        Position = Layout.OriginPosition.ToVector3();
        foreach (var patch in models.Outskirts) Add(new LandPatchView(patch));
        foreach (var (expansion, patch) in models.Locked) expansions[expansion] = Add(new LandPatchView(patch));

        var landscape = models.Type.Landscape;
        foreach (var prop in landscape.Props) AddProp(prop);
        foreach (var boat in landscape.Boats)
            Add(new ModelObject
            {
                Key = boat.View,
                Still = false,
                Components = [new Boat(boat), new ObjectSeamlessZoomBehaviour { FinalZoomScale = BoatScaleOnMap }],
            });
        var size = new Vector2(Layout.WidthInTiles, Layout.HeightInTiles);
        // Each gull is 17 seconds ahead of the one before, which at .05 turns per second is .85 of
        // a circle.
        for (var i = 0; i < landscape.Gulls; i++)
            Add(new ModelObject { Key = landscape.GullView, Still = false, Components = [new Gull(size, i * 17)] });
    }

    BuildingGroundImmutableData Layout => models.Type.Layout;

    /// <summary>Changes only the expansions that differ from before, and the edging of their neighbours.</summary>
    /// <param name="showsBlockers">Without them, locked expansions are bare grass.</param>
    public void Show(IReadOnlySet<int> nowUnlocked, bool showsBlockers = true)
    {
        // The old set is held by reference, so a caller must pass a new set instead of altering
        // the last one, or no change is found. The field is replaced before the loop because
        // RefreshPlants reads it.
        var before = unlocked;
        unlocked = nowUnlocked;
        foreach (var (expansion, view) in expansions)
        {
            var locked = models.Locked[expansion];
            if (!unlocked.Contains(expansion))
                view.Show(showsBlockers ? locked : locked with { Trees = null, Undergrowth = null });
            else if (HasChanged(expansion) || Layout.NeighboursOf(expansion).Any(HasChanged))
                RefreshPlants(expansion);
        }
        foreach (var (expansion, model, prop) in propsOnGrid)
            model.Active = showsBlockers && (prop.IsRoad || !unlocked.Contains(expansion));

        // Going from {1} to {1, 2} changes only 2, but if 1 is its neighbour, 1 is rebuilt as
        // well.
        bool HasChanged(int expansion) => before.Contains(expansion) != unlocked.Contains(expansion);
    }

    /// <summary>Lets flowers come and go after a building came, went or moved.</summary>
    public void RefreshPlants(int expansion)
    {
        if (unlocked.Contains(expansion) && expansions.TryGetValue(expansion, out var view))
            view.Show(models.BuildUnlocked(expansion, unlocked, occupiedTiles()));
    }

    /// <summary>Lets the woods of these expansions give way on the map; all others stay.</summary>
    public void ClearOnMap(IReadOnlySet<int> cleared)
    {
        foreach (var (expansion, view) in expansions) view.IsClearedOnMap = cleared.Contains(expansion);
        foreach (var (expansion, model, _) in propsOnGrid) model.IsDetail = cleared.Contains(expansion);
    }

    void AddProp(Prop prop)
    {
        var model = Add(new ModelObject
        {
            Key = prop.View,
            Position = prop.Position.ToVector3(),
            Rotation = Coordinates.ToRotation(prop.Rotation),
            Scale = new((float)prop.Scale),
        });
        // The model's position is relative to this ground, hence the origin of zero.
        var (x, z) = GridUtils.WorldToGridPosition(Vector3.Zero, model.Position);
        if (Layout.HasTile(x, z)) propsOnGrid.Add((Layout.PositionToExpansionId(x, z), model, prop));
    }
}
