/*
 * Builds a padlock above a ring of clouds and turns it towards the camera. The constructor puts
 * the parts together, and OnCreated adds the rotation, for which it needs the camera. Subclasses
 * reach Lock, Shackle and Clouds to move them one by one; the shackle is a child of the lock and
 * shrinks with it.
 */
using System.Numerics;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Scene;

namespace Kestrel.Tidewood.Game.Island.Locks;

/// <summary>A padlock on a ring of clouds, large enough to be seen from the whole map's distance.</summary>
class Padlock : SceneObject
{
    /// <summary>Of the shackle's top over the ground.</summary>
    public const float Top = Altitude + 2.7f * Size;

    /// <summary>
    /// Top comes to 3 + 2.7 × 1.7 = 7.59 and sets the height of IslandLockView's collider, so a
    /// change here also changes where taps hit.
    /// </summary>
    const float Altitude = 3, Size = 1.7f;
    const int CloudCount = 5;

    public Padlock()
    {
        Lock.Add(new ModelObject { Key = "lock/body" });
        Lock.Add(Shackle);
        Add(Lock);
        for (var i = 0; i < CloudCount; i++)
        {
            var (x, z) = MathF.SinCos(i * MathF.Tau / CloudCount);
            Clouds.Add(Add(new ModelObject
            {
                Key = "cloud", Position = new(x * 2.1f, Altitude - 1.1f, z * 2.1f), Scale = new(1.1f + i % 2 * .25f),
                Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, i * MathF.Tau / CloudCount),
            }));
        }
    }

    protected SceneObject Lock { get; } = new() { Position = new(0, Altitude, 0), Scale = new(Size) };

    protected ModelObject Shackle { get; } = new() { Key = "lock/shackle" };

    protected List<ModelObject> Clouds { get; } = [];

    protected override void OnCreated()
    {
        const float leanBack = -.55f;
        var forward = Get<WorldCamera>().Forward;
        // The yaw points the lock's +Z against the view: a camera looking along -Z gives Atan2(0,
        // 1) = 0, no turn.
        Lock.Rotation = Quaternion.CreateFromYawPitchRoll(MathF.Atan2(-forward.X, -forward.Z), leanBack, 0);
    }
}
