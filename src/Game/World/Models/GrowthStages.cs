using Kestrel.Tidewood.Engine.Drawing;

namespace Kestrel.Tidewood.Game.World.Models;

/// <summary>
/// Models of what grows. The ripe one has the plain key ("field/2"); those before it count from the bare one on
/// ("field/2/stage/0"). A building whose model has stages goes through them with its timer.
/// </summary>
public static class GrowthStages
{
    /// <summary>Each change of stage draws the shadows anew, so there are no more than the eye needs.</summary>
    const int UnripeStages = 8;

    /// <param name="shape">Gets the growth: 0 is bare, 1 is ripe.</param>
    public static void AddGrowing(this ModelLibrary models, string key, Action<MeshBuilder, float> shape)
    {
        models.Add(key, b => shape(b, 1));
        foreach (var stage in Enumerable.Range(0, UnripeStages))
            models.Add(KeyOf(key, stage), b => shape(b, (float)stage / UnripeStages));
    }

    /// <summary>The same for each level of a building.</summary>
    public static void AddGrowingLevels(
        this ModelLibrary models, string key, int levels, Action<MeshBuilder, int, float> shape)
    {
        foreach (var level in Enumerable.Range(1, levels))
            models.AddGrowing($"{key}/{level}", (b, growth) => shape(b, level, growth));
    }

    /// <summary>From bare to ripe; only the model itself if it doesn't grow.</summary>
    public static string[] Of(ModelLibrary models, string key) =>
        [.. Enumerable.Range(0, UnripeStages).Select(stage => KeyOf(key, stage)).Where(models.Contains), key];

    /// <summary>The first stage only before the sowing, and the last only at the very end.</summary>
    public static int IndexAt(float growth, int count) =>
        growth <= 0 || count == 1 ? 0 : growth >= 1 ? count - 1 : 1 + (int)(growth * (count - 2));

    static string KeyOf(string key, int stage) => $"{key}/stage/{stage}";
}
