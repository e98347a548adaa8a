using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Scene;

namespace Kestrel.Tidewood.Game.World.Ground;

/// <summary>Reaches into the sea from the middle of the beach. A boat is moored there, and somebody looks out.</summary>
sealed class Pier : SceneObject
{
    const float HalfWidth = 2;

    public Pier()
    {
        Add(new ModelObject { Key = "pier" });
        Add(new ModelObject { Key = "boat/row", Position = new(1.4f, LandShape.WaterLevel, 4.9f) });
        Add(new ModelObject { Key = "person/fisher", Running = false, Position = new(.1f, .02f, 5.9f) });
    }

    /// <summary>Whether nothing else may stand at this x, from the beach on.</summary>
    public static bool NeedsRoomAt(float x) => MathF.Abs(x - GroundPlan.Size / 2f) < HalfWidth;
}
