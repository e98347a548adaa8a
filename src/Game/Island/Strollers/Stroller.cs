using System.Numerics;

namespace Kestrel.Tidewood.Game.Island.Strollers;

/// <summary>A resident who is out for a walk.</summary>
/// <param name="Tile">Where they are, or will be with the next step.</param>
/// <param name="Before">The tile that they come from.</param>
/// <param name="Goal">The point that they walk to.</param>
record struct Stroller((int X, int Y) Tile, (int X, int Y) Before, Vector3 Goal)
{
    /// <summary>Seconds for which they stand still.</summary>
    public float Rest { get; set; }

    /// <summary>Seconds until they feel like talking again.</summary>
    public float Silence { get; set; }

    public bool IsGoingIn { get; set; }

    public readonly bool LikesToTalk => Silence <= 0 && !IsGoingIn;
}
