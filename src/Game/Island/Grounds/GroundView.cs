using System.Numerics;
using Kestrel.Tidewood.Engine.Audio;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Sparks;
using Kestrel.Tidewood.Game.World.Camera;
using Kestrel.Tidewood.Game.World.Ground;

namespace Kestrel.Tidewood.Game.Island.Grounds;

/// <summary>The land of one ground, as far as its owner has it or could have it next. The rest is still sea.</summary>
sealed class GroundView(IValue<BuildingGround> ground) : SceneObject
{
    const int Bangs = 7;

    BuildingGround? shown;
    IslandGround? land;

    /// <summary>Lets flowers and grass of an expansion give way to what stands there now.</summary>
    public void RefreshPlants(int expansion)
    {
        var tiles = ground.Current[expansion];
        land?.RefreshPlants(tiles.X, tiles.Y);
    }

    protected override void OnEnabled() => Watch(ground, Show);

    void Show(BuildingGround now)
    {
        if (!now.IsOwned) return;
        if (shown is { IsOwned: true } before)
            foreach (var expansion in now.Unlocked.Except(before.Unlocked))
                InBackground(() => CelebrateAsync(now, expansion));
        shown = now;
        land ??= Add(new IslandGround { Position = now.Origin, IsOccupied = IsOccupied });
        var states = now.ForSale.ToDictionary(expansion => PlaceOf(now, expansion), _ => ExpansionState.ForSale);
        foreach (var expansion in now.Unlocked) states[PlaceOf(now, expansion)] = ExpansionState.Owned;
        land.Show(states);
    }

    static (int Column, int Row) PlaceOf(BuildingGround ground, int expansion) =>
        (ground[expansion].X / ground.Layout.ExpansionWidth, ground[expansion].Y / ground.Layout.ExpansionHeight);

    bool IsOccupied(int x, int y) => Get<BuildingSpace>().IsTaken(ground.Current, new(x, y, 1, 1));

    /// <summary>The woods go up in leaves, here and there.</summary>
    async Task CelebrateAsync(BuildingGround now, int expansion)
    {
        var middle = now.MiddleOf(now[expansion]);
        Get<IGameCamera>().Focus(middle, ZoomMode.ZoomUnchanged);
        Get<IAudioService>().Play("unlock", middle);
        for (var i = 0; i < Bangs; i++)
        {
            var aside = Vector3.Transform(new(3, 0, 0), Matrix4x4.CreateRotationY(i * MathF.Tau / (Bangs - 1)));
            Stage.Root.Add(Bursts.Leaves(i == 0 ? middle : middle + aside));
            await Stage.Loop.Delay(.07, UntilDisabled);
        }
    }
}
