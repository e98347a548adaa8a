namespace Kestrel.Tidewood.Game.World.Ground;

/// <summary>Numbers that look random but depend only on a place, so that land looks the same in every run.</summary>
static class Noise
{
    /// <summary>From 0 up to 1.</summary>
    public static float At(int x, int z, int purpose = 0)
    {
        var mixed = (uint)(x * 374761393 + z * 668265263 + purpose * 1274126177);
        mixed = (mixed ^ mixed >> 13) * 1274126177;
        mixed = (mixed ^ mixed >> 16) * 2246822519;
        return (mixed >> 8) / (float)(1 << 24);
    }

    /// <summary>The same, interpolated smoothly between whole coordinates.</summary>
    public static float Between(float x, float z, int purpose = 0)
    {
        int column = (int)MathF.Floor(x), row = (int)MathF.Floor(z);
        float right = Smooth(x - column), down = Smooth(z - row);
        var upper = float.Lerp(At(column, row, purpose), At(column + 1, row, purpose), right);
        var lower = float.Lerp(At(column, row + 1, purpose), At(column + 1, row + 1, purpose), right);
        return float.Lerp(upper, lower, down);
    }

    static float Smooth(float share) => share * share * (3 - 2 * share);
}
