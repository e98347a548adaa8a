using System.Numerics;

namespace Kestrel.Tidewood.Engine.Drawing.Gpu;

/// <summary>The sun's shadows, and the shaders that lay them on the land, for one quality.</summary>
sealed class SunLight(Quality quality) : IDisposable
{
    readonly LandShader plain = new(quality.SoftShadows, effects: false);
    readonly LandShader special = new(quality.SoftShadows, effects: true);
    ShadowMap? next;

    public DataTexture Hills { get; } = DataTexture.Hills();

    public ShadowMap Shadow { get; private set; } = new(quality.ShadowSize);

    /// <summary>Is drawn while <see cref="Shadow"/> still shows.</summary>
    public ShadowMap NextShadow => next ??= new(quality.ShadowSize);

    public void SwapShadows() => (Shadow, next) = (NextShadow, Shadow);

    public void UsePlain(Scenery scenery, WorldCamera camera, float seconds) =>
        plain.Use(camera.ViewProjection, scenery.Sun, this, seconds);

    /// <summary>Squashes detail models to their current height, and finally below the ground.</summary>
    public void UseDetail(Scenery scenery, WorldCamera camera, float seconds)
    {
        const float Buried = -.15f;
        var height = scenery.DetailHeight;
        var pressed = Matrix4x4.CreateScale(1, height, 1) * Matrix4x4.CreateTranslation(0, Buried * (1 - height), 0);
        plain.Use(pressed * camera.ViewProjection, scenery.Sun, this, seconds);
    }

    /// <param name="viewProjection">The camera's, or one that also shifts the depth.</param>
    public void UseSpecial(Appearance appearance, Scenery scenery, Matrix4x4 viewProjection, float seconds)
    {
        special.Use(viewProjection, scenery.Sun, this, seconds);
        special.Set(appearance);
    }

    public void Dispose()
    {
        plain.Dispose();
        special.Dispose();
        Hills.Dispose();
        Shadow.Dispose();
        next?.Dispose();
    }
}
