using System.Numerics;

namespace Kestrel.Tidewood.Engine.Drawing.Gpu;

/// <summary>Sun, sky and shadow on flat, coloured faces.</summary>
sealed class LandShader : IDisposable
{
    /// <summary>
    /// A flat face has one normal, and clouds are large, so light is worked out per corner; only shadows need every
    /// pixel.
    /// </summary>
    const string Vertex = """
        in vec3 vertexPosition;
        in vec3 vertexNormal;
        in vec4 vertexColor; // alpha: how much it sways
        uniform mat4 viewProjection, sunMatrix;
        uniform vec3 sunDirection, sunColor;
        uniform float shadowGrain;
        out vec3 sunPosition;
        out float clear;
        flat out vec3 inSun, inShade;

        void main() {
            vec3 color = vertexColor.rgb * vertexColor.rgb;
            vec3 sky = mix(vec3(0.55, 0.47, 0.42), vec3(0.62, 0.72, 0.95), vertexNormal.y * 0.5 + 0.5) * 0.62;
            inShade = color * sky;
            inSun = color * max(dot(vertexNormal, -sunDirection), 0.0) * sunColor;
            vec3 world = swayed(vertexPosition, vertexColor.a);
            // a little along the normal: it keeps steep walls from shading themselves
            sunPosition = (sunMatrix * vec4(vertexPosition + vertexNormal * shadowGrain * 1.5, 1.0)).xyz * 0.5 + 0.5;
            clear = clearSky(world.xz);
            gl_Position = viewProjection * vec4(world, 1.0);
        }
        """;

    const string Pixel = """
        flat in vec3 inSun, inShade;
        in float clear;
        out vec4 result;

        void main() {
            vec3 color = inShade + inSun * sunlight() * clear;
            color = sqrt(color / (1.0 + 0.18 * color));
            EFFECTS
        }
        """;

    const string Plain = "result = vec4(color, 1.0);";

    const string Effects = """
        color *= tint.rgb;
        color = mix(vec3(dot(color, vec3(0.3, 0.59, 0.11))), color, saturation);
        color = mix(color, vec3(1.0, 0.98, 0.85), highlight * 0.45);
        result = vec4(mix(color, flash.rgb, flash.a), tint.a);
        """;

    const string EffectInputs = "uniform vec4 tint, flash;\nuniform float saturation, highlight;\n";

    readonly ShaderProgram program;

    public LandShader(bool softShadows, bool effects)
    {
        program = new(
            Lighting.Wind + (softShadows ? Lighting.Clouds : Lighting.ClearSky) + Vertex,
            Lighting.Shadow(softShadows) + (effects
                ? EffectInputs + Pixel.Replace("EFFECTS", Effects)
                : Pixel.Replace("EFFECTS", Plain)));
    }

    public void Use(Matrix4x4 viewProjection, Sun sun, SunLight light, float seconds)
    {
        program.Use();
        program.Set("viewProjection", viewProjection);
        program.Set("sunMatrix", light.Shadow.SunMatrix);
        program.Set("sunDirection", sun.Direction);
        program.Set("sunColor", sun.Color);
        program.Set("shadowGrain", light.Shadow.Grain);
        program.Set("time", seconds);
        program.SetTexture("hills", 2, light.Hills.Id);
        program.SetTexture("sunDepth", 0, light.Shadow.Depth);
    }

    public void Set(Appearance appearance)
    {
        program.Set("tint", new Vector4(appearance.Tint.ToVector(), appearance.Opacity));
        program.Set("flash", new Vector4(appearance.FlashColor.ToVector(), appearance.Flash));
        program.Set("saturation", appearance.Saturation);
        program.Set("highlight", appearance.Highlight);
    }

    public void Dispose() => program.Dispose();
}
