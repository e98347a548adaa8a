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
    ShoreMap? shore;
    uint shoreTexture;

    public SeaSurface() =>
        surface.Upload(Model.Build(b => b.Quad(new(-1, 0, 1), new(1, 0, 1), new(1, 0, -1), new(-1, 0, -1), 0)).Vertices);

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
        program.Set("shadowReach", 0f);
        program.Set("time", seconds);
        program.SetTexture("shoreDistance", 1, shoreTexture);
        program.SetTexture("sunDepth", 0, shadow.Depth);
        surface.Draw();
    }

    unsafe void Load(ShoreMap map)
    {
        if (shore is not null) Rlgl.UnloadTexture(shoreTexture);
        shore = map;
        fixed (float* data = map.Distances)
            shoreTexture = Rlgl.LoadTexture(data, map.Width, map.Height, PixelFormat.UncompressedR32, 1);
        var texture = new Texture2D { Id = shoreTexture, Width = map.Width, Height = map.Height, Mipmaps = 1 };
        Raylib.SetTextureFilter(texture, TextureFilter.Bilinear);
        Raylib.SetTextureWrap(texture, TextureWrap.Clamp);
    }

    public void Dispose()
    {
        if (shore is not null) Rlgl.UnloadTexture(shoreTexture);
        lively.Dispose();
        calm.Dispose();
        surface.Dispose();
    }
}
