namespace Kestrel.Tidewood.Engine.Drawing.Gpu;

/// <summary>Pieces of GLSL that land and water share.</summary>
static class Lighting
{
    /// <summary>How much sun reaches a point: the average of comparisons with the depth map.</summary>
    public const string Shadow = """
        uniform sampler2D sunDepth;
        uniform float shadowReach; // 1 takes 9 samples, 0 takes 1
        in vec3 sunPosition;

        float sunlight() {
            if (any(greaterThan(abs(sunPosition.xy - 0.5), vec2(0.499)))) return 1.0;
            float depth = sunPosition.z - 0.0012;
            if (shadowReach == 0.0) return step(depth, texture(sunDepth, sunPosition.xy).r);
            vec2 texel = 1.0 / vec2(textureSize(sunDepth, 0));
            float lit = 0.0;
            for (int x = -1; x <= 1; x++)
                for (int y = -1; y <= 1; y++)
                    lit += step(depth, texture(sunDepth, sunPosition.xy + vec2(x, y) * texel).r);
            return lit / 9.0;
        }

        """;

    /// <summary>Whatever sways leans with the same gust as its surroundings.</summary>
    public const string Wind = """
        uniform float time;

        vec3 swayed(vec3 position, float amount) {
            float gust = sin(time * 1.4 + position.x * 0.5 + position.z * 0.35) + 0.4 * sin(time * 3.1 + position.x);
            return position + vec3(gust, 0.0, gust * 0.6) * amount * 0.25;
        }

        """;
}
