namespace Kestrel.Tidewood.Engine.Drawing.Gpu;

/// <summary>Pieces of GLSL that land and water share.</summary>
static class Lighting
{
    /// <summary>How much sun reaches a point: one comparison with the depth map, or the average of four.</summary>
    public static string Shadow(bool soft) => """
        uniform sampler2D sunDepth;
        in vec3 sunPosition;

        float lit(vec2 shift) {
            return step(sunPosition.z - 0.0012, texture(sunDepth, sunPosition.xy + shift).r);
        }

        float sunlight() {
            vec2 texel = 1.0 / vec2(textureSize(sunDepth, 0));

        """ + (soft ? Soft : "return lit(vec2(0.0));\n}\n");

    const string Soft = """
            return (lit(vec2(-0.9, -0.4) * texel) + lit(vec2(0.4, -0.9) * texel)
                  + lit(vec2(0.9, 0.4) * texel) + lit(vec2(-0.4, 0.9) * texel)) / 4.0;
        }

        """;

    /// <summary>How much sun the drifting clouds let through. Needs the time.</summary>
    public const string Clouds = """
        uniform sampler2D hills;

        float clearSky(vec2 ground) {
            float cloud = texture(hills, (ground + vec2(time * 0.9, time * 0.5)) / 900.0).r;
            return 1.0 - 0.24 * smoothstep(0.6, 0.85, cloud);
        }

        """;

    /// <summary>The same without clouds, for slow machines.</summary>
    public const string ClearSky = "float clearSky(vec2 ground) { return 1.0; }\n";

    /// <summary>Whatever sways leans with the same gust as its surroundings.</summary>
    public const string Wind = """
        uniform float time;

        vec3 swayed(vec3 position, float amount) {
            float gust = sin(time * 1.6 + position.x * 0.5 + position.z * 0.35);
            return position + vec3(gust, 0.0, gust * 0.6) * amount * 0.25;
        }

        """;
}
