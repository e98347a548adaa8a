using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Game.World.Models;

namespace Kestrel.Tidewood.Game.World.Ground;

/// <summary>What grows on some kind of land. A model that is listed twice grows twice as often.</summary>
/// <param name="TreeShare">The share of tiles with something tall.</param>
/// <param name="UndergrowthShare">The share of the other tiles with something small.</param>
sealed record Vegetation(float TreeShare, Model[] Trees, float UndergrowthShare, Model[] Undergrowth)
{
    /// <summary>On unlocked tiles where nothing stands.</summary>
    public static readonly Vegetation Lawn = new(0, [], .24f, [Wild.Tuft, Wild.Tuft, Wild.Tuft, .. Wild.Flowers]);

    /// <summary>What covers a locked expansion.</summary>
    public static Vegetation Of(ExpansionBlocker blocker) => blocker switch
    {
        ExpansionBlocker.Firs => new(.3f, [Wild.Pine, Wild.Pine, Wild.Pine, Wild.Birch], .25f,
            [Wild.HighGrass, Wild.Thicket, Wild.Toadstool]),
        ExpansionBlocker.Orchard => new(.17f, [Wild.AppleTree, Wild.AppleTree, Wild.Cherry], .4f,
            [Wild.HighGrass, Wild.HighGrass, .. Wild.FlowerPatches]),
        ExpansionBlocker.Wildflowers => new(.04f, [Wild.Cherry, Wild.Birch, Wild.Rock], .55f,
            [Wild.HighGrass, Wild.HighGrass, Wild.Thicket, .. Wild.FlowerPatches]),
        ExpansionBlocker.Boulders => new(.2f, [Wild.Boulder, Wild.Boulder, Wild.Rock, Wild.Birch], .3f,
            [Wild.HighGrass, Wild.Thicket]),
        ExpansionBlocker.Jungle => new(.3f, [Wild.Palm, Wild.Palm, Wild.Banana, Wild.FlameTree], .35f,
            [Wild.Fern, Wild.Fern, Wild.Hibiscus]),
        ExpansionBlocker.Bamboo => new(.34f, [Wild.Bamboo], .2f, [Wild.HighGrass, Wild.Fern]),
        ExpansionBlocker.Blossoms => new(.25f, [Wild.Cherry, Wild.Cherry, Wild.Maple, Wild.CloudPine], .25f,
            [Wild.HighGrass, Wild.Thicket]),
        ExpansionBlocker.Heath => new(.14f, [Wild.Boulder, Wild.Rock], .55f, [Wild.Heather, Wild.Heather, Wild.Tuft]),
        ExpansionBlocker.Mushrooms => new(.24f, [Wild.Mushroom, Wild.MistTree, Wild.MistTree, Wild.Crystal], .3f,
            [Wild.Toadstool, Wild.Heather]),
        _ => new(.25f, [Wild.Tree, Wild.Birch, Wild.Birch, Wild.Pine, Wild.Cherry], .35f,
            [Wild.HighGrass, Wild.HighGrass, Wild.Thicket, Wild.FlowerPatches[0]]),
    };

    /// <summary>Lets a tile grow its tree, if it has one. Trees gather in groups.</summary>
    public bool TryPlantTree(MeshBuilder b, int x, int z, float y = 0)
    {
        var crowding = 2 * Noise.Between(x / 3.5f, z / 3.5f, 12);
        if (Noise.At(x, z, 13) >= TreeShare * crowding) return false;
        Plant(b, Trees, x, y, z);
        return true;
    }

    public void PlantUndergrowth(MeshBuilder b, int x, int z, float y = 0)
    {
        if (Noise.At(x, z, 10) < UndergrowthShare) Plant(b, Undergrowth, x, y, z);
    }

    static void Plant(MeshBuilder b, Model[] models, int x, float y, int z) =>
        b.At(x + .2f + .6f * Noise.At(x, z, 14), y, z + .2f + .6f * Noise.At(x, z, 15),
                turn: Noise.At(x, z, 17) * MathF.Tau, scale: .85f + .4f * Noise.At(x, z, 16))
            .Add(models[(int)(Noise.At(x, z, 11) * models.Length)]);
}
