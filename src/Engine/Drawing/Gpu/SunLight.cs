namespace Kestrel.Tidewood.Engine.Drawing.Gpu;

/// <summary>The sun's shadows, and the shaders that lay them on the land, for one quality.</summary>
sealed class SunLight(Quality quality) : IDisposable
{
    readonly LandShader plain = new(quality.SoftShadows, effects: false);
    readonly LandShader special = new(quality.SoftShadows, effects: true);

    public NumberTexture Hills { get; } = NumberTexture.Hills();

    public ShadowMap Shadow { get; } = new(quality.ShadowSize);

    public void UsePlain(Scenery scenery, WorldCamera camera, float seconds) =>
        plain.Use(camera.ViewProjection, scenery.Sun, this, seconds);

    public void UseSpecial(Appearance appearance, Scenery scenery, WorldCamera camera, float seconds)
    {
        special.Use(camera.ViewProjection, scenery.Sun, this, seconds);
        special.Set(appearance);
    }

    public void Dispose()
    {
        plain.Dispose();
        special.Dispose();
        Hills.Dispose();
        Shadow.Dispose();
    }
}
