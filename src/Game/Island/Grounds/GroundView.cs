using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.World.Ground;

namespace Kestrel.Tidewood.Game.Island.Grounds;

/// <summary>The land of one ground, as far as its owner has it or could have it next. The rest is still sea.</summary>
sealed class GroundView(IValue<BuildingGround> ground) : SceneObject
{
    IslandGround? land;

    protected override void OnEnabled() => Watch(ground, Show);

    void Show(BuildingGround now)
    {
        if (!now.IsOwned) return;
        land ??= Add(new IslandGround { Position = now.Origin, IsOccupied = IsOccupied });
        var states = now.ForSale.ToDictionary(expansion => PlaceOf(now, expansion), _ => ExpansionState.ForSale);
        foreach (var expansion in now.Unlocked) states[PlaceOf(now, expansion)] = ExpansionState.Owned;
        land.Show(states);
    }

    static (int Column, int Row) PlaceOf(BuildingGround ground, int expansion) =>
        (ground[expansion].X / ground.Layout.ExpansionWidth, ground[expansion].Y / ground.Layout.ExpansionHeight);

    bool IsOccupied(int x, int y) => Get<BuildingSpace>().IsTaken(ground.Current, new(x, y, 1, 1));
}
