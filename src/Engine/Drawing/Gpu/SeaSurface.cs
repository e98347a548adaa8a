using System.Numerics;
using Raylib_cs;

namespace Kestrel.Tidewood.Engine.Drawing.Gpu;

/// <summary>Draws the water: colours by depth, foam that leaves the shore, glints.</summary>
sealed class SeaSurface : IDisposable
{
    const float HalfSize = 400;

    readonly ShaderProgram lively = new(WaterShader.Vertex, WaterShader.Pixel);
    readonly ShaderProgram calm = new(WaterShader.Vertex, WaterShader.CalmPixel);
    readonly TriangleBuffer surface = new();
    readonly NumberTexture ripples = Ripples();
    ShoreMap? shore;
    NumberTexture? shoreDistances;

    public SeaSurface() =>
        surface.Upload(Model.Build(b => b.Quad(new(-1, 0, 1), new(1, 0, 1), new(1, 0, -1), new(-1, 0, -1), 0)).Vertices);

    /// <summary>Soft hills of random height, 64 in each direction.</summary>
    static NumberTexture Ripples()
    {
        const int hills = 64, detail = 4, size = hills * detail;
        var random = new Random(7);
        var heights = new float[hills * hills];
        for (var i = 0; i < heights.Length; i++) heights[i] = random.NextSingle();

        float Height(int x, int y) => heights[y % hills * hills + x % hills];
        float Share(int at) => (at % detail / (float)detail) is var part ? part * part * (3 - 2 * part) : 0;
        var numbers = new float[size * size];
        for (var i = 0; i < numbers.Length; i++)
        {
            int x = i % size / detail, y = i / size / detail;
            var upper = float.Lerp(Height(x, y), Height(x + 1, y), Share(i % size));
            var lower = float.Lerp(Height(x, y + 1), Height(x + 1, y + 1), Share(i % size));
            numbers[i] = float.Lerp(upper, lower, Share(i / size));
        }
        return new(numbers, size, size, TextureWrap.Repeat);
    }

    /// <summary>Comes after the land: it is see-through near the shore.</summary>
    public void Draw(Sea sea, WorldCamera camera, ShadowMap shadow, Quality quality, float seconds)
    {
        if (shore != sea.Shore) Load(sea.Shore);
        var program = quality.LivelyWater ? lively : calm;
        program.Use();
        program.Set("viewProjection", camera.ViewProjection);
        program.Set("sunMatrix", shadow.SunMatrix);
        program.Set("place", new Vector4(camera.Target.X, sea.Level, camera.Target.Z, HalfSize));
        program.Set("shoreCorner", sea.Shore.Corner);
        program.Set("shoreSize", new Vector2(sea.Shore.Width, sea.Shore.Height) * sea.Shore.Step);
        program.Set("time", seconds);
        program.SetTexture("ripples", 2, ripples.Id);
        program.SetTexture("shoreDistance", 1, shoreDistances!.Id);
        program.SetTexture("sunDepth", 0, shadow.Depth);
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
        ripples.Dispose();
        lively.Dispose();
        calm.Dispose();
        surface.Dispose();
    }
}
