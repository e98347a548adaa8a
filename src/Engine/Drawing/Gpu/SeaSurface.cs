using System.Numerics;
using Raylib_cs;

namespace Kestrel.Tidewood.Engine.Drawing.Gpu;

/// <summary>Draws the water: colours by depth, foam that leaves the shore, glints.</summary>
sealed class SeaSurface : IDisposable
{
    /// <summary>In camera distances: beyond the corners of any window.</summary>
    const float HalfSize = 4;

    readonly ShaderProgram animated = new(WaterShader.Vertex, WaterShader.Pixel);
    readonly ShaderProgram calm = new(WaterShader.Vertex, WaterShader.CalmPixel);
    readonly TriangleBuffer surface = new();
    ShoreMap? shore;
    DataTexture? shoreDistances;

    public SeaSurface() =>
        surface.Upload(Model.Build(b => b.Box(0, 0, 0, 2, 0, 2, 0)).Vertices);

    /// <summary>Comes after the land: it is see-through near the shore.</summary>
    public void Draw(Sea sea, WorldCamera camera, SunLight light, Quality quality, float seconds)
    {
        if (shore != sea.Shore) Load(sea.Shore);
        var program = quality.AnimatedWater ? animated : calm;
        program.Use();
        program.Set("viewProjection", camera.ViewProjection);
        program.Set("sunMatrix", light.Shadow.SunMatrix);
        program.Set("place", new Vector4(camera.Target.X, sea.Level, camera.Target.Z, HalfSize * camera.Distance));
        program.Set("shoreCorner", sea.Shore.Corner);
        program.Set("shoreSize", new Vector2(sea.Shore.Width, sea.Shore.Height) * sea.Shore.Step);
        program.Set("time", seconds);
        program.SetTexture("hills", 2, light.Hills.Id);
        program.SetTexture("shoreDistance", 1, shoreDistances!.Id);
        program.SetTexture("sunDepth", 0, light.Shadow.Depth);
        surface.Draw();
    }

    void Load(ShoreMap map)
    {
        shoreDistances?.Dispose();
        shoreDistances = new(map.Distances, map.Width, map.Height, TextureWrap.Clamp);
        shore = map;
    }

    public void Dispose()
    {
        shoreDistances?.Dispose();
        animated.Dispose();
        calm.Dispose();
        surface.Dispose();
    }
}
