namespace Kestrel.Tidewood.Engine.Drawing.Gpu;

static class WaterShader
{
    public const string Vertex = """
        in vec3 vertexPosition;
        uniform vec4 place; // x, y, z, and half the size
        uniform mat4 viewProjection, sunMatrix;
        out vec3 sunPosition;
        out vec2 ground;

        void main() {
            vec3 world = vertexPosition * place.w + place.xyz;
            ground = world.xz;
            sunPosition = (sunMatrix * vec4(world, 1.0)).xyz * 0.5 + 0.5;
            gl_Position = viewProjection * vec4(world, 1.0);
        }
        """;

    const string Depth = """
        uniform sampler2D shoreDistance;
        uniform vec2 shoreCorner, shoreSize;
        uniform float time;
        in vec2 ground;
        out vec4 result;

        vec3 waterColor(float distance) {
            vec3 color = mix(vec3(0.50, 0.89, 0.84), vec3(0.16, 0.66, 0.78), smoothstep(0.3, 3.0, distance));
            return mix(color, vec3(0.10, 0.47, 0.68), smoothstep(3.0, 10.0, distance));
        }

        """;

    public static readonly string Pixel = Lighting.Shadow(soft: false) + Depth + Lighting.Clouds + """
        float noise(vec2 p) { return texture(hills, p / 64.0).r; }

        /// A line of foam that leaves the shore, thins out and fades.
        float foam(float distance, float phase) {
            float age = fract(time * 0.12 + phase);
            float line = abs(distance - 0.25 - age * 1.7);
            return smoothstep(0.13 * (1.0 - age) + 0.03, 0.0, line) * (1.0 - age);
        }

        void main() {
            float distance = texture(shoreDistance, (ground - shoreCorner) / shoreSize).r;
            distance += (noise(ground * 0.9 + time * 0.2) - 0.5) * 0.7;
            vec3 color = waterColor(distance);

            vec2 across = vec2(ground.x - ground.y * 0.69, (ground.x * 0.69 + ground.y) * 2.4);
            float sparkle = noise(across * 0.9 + time * 0.3) * noise(across * 1.9 - time * 0.4);
            color += 0.35 * smoothstep(0.68, 0.8, sparkle);

            float white = max(smoothstep(0.2, 0.08, distance), max(foam(distance, 0.0), foam(distance, 0.5)));
            color = mix(color * mix(0.74, 1.0, sunlight() * clearSky(ground)), vec3(1.0), white * 0.9);
            result = vec4(color, mix(0.72, 1.0, smoothstep(0.0, 1.6, distance)));
        }
        """;

    /// <summary>For slow machines: no waves, no shadows.</summary>
    public const string CalmPixel = Depth + """
        void main() {
            float distance = texture(shoreDistance, (ground - shoreCorner) / shoreSize).r;
            result = vec4(mix(vec3(1.0), waterColor(distance), smoothstep(0.05, 0.25, distance)), 1.0);
        }
        """;
}
