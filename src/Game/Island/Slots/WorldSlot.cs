using System.Numerics;
using Kestrel.Tidewood.Engine.Entities;

namespace Kestrel.Tidewood.Game.Island.Slots;

/// <summary>
/// A place where one thing can stand: a resident, a board, a boat. A static slot has only this and its
/// <see cref="WorldSlotUsage"/>; a dynamic one also has a world position, rotation and scale, and may move.
/// </summary>
/// <param name="Id">That of its design record.</param>
/// <param name="Position">In the world.</param>
/// <param name="RotationEulerAnglesInRadians">Applied about z, then x, then y; each from 0 up to 2π.</param>
/// <param name="Scale">What its user is scaled to.</param>
public readonly record struct WorldSlot(int Id, Vector3 Position, Vector3 RotationEulerAnglesInRadians, Vector3 Scale)
{
    public WorldSlot(int id, Vector3 position, Quaternion rotation, Vector3 scale)
        : this(id, position, ToEulerAngles(rotation), scale) { }

    public Quaternion Rotation => Quaternion.CreateFromYawPitchRoll(
        RotationEulerAnglesInRadians.Y, RotationEulerAnglesInRadians.X, RotationEulerAnglesInRadians.Z);

    /// <summary>The first slot of that id.</summary>
    public static bool TryFindWorldSlot(Engine.Entities.World world, int id, out WorldSlot slot)
    {
        foreach (var entity in world.With<WorldSlot>())
            if ((slot = entity.Get<WorldSlot>()).Id == id) return true;
        slot = default;
        return false;
    }

    static Vector3 ToEulerAngles(Quaternion rotation)
    {
        var m = Matrix4x4.CreateFromQuaternion(rotation);
        var pitch = MathF.Asin(Math.Clamp(-m.M32, -1, 1));
        return new(Wrap(pitch), Wrap(MathF.Atan2(m.M31, m.M33)), Wrap(MathF.Atan2(m.M12, m.M22)));

        static float Wrap(float angle) => (angle + MathF.Tau) % MathF.Tau;
    }
}

/// <summary>On every slot: who stands on it.</summary>
public readonly record struct WorldSlotUsage(Entity? Usage)
{
    public bool IsFree => Usage is null;
}

/// <summary>
/// Lets an entity stand on a slot and go along with it: <c>entity.Set(new UsedWorldSlotId(7))</c>. If there is no such
/// slot yet, it waits where it is. Another value moves it; destroying the entity frees the slot.
/// </summary>
public readonly record struct UsedWorldSlotId(int Value) : ICleanUp;

/// <summary>On dynamic slots. Without a <see cref="WorldSlot"/> beside it, the slot has just been destroyed.</summary>
public readonly record struct WorldSlotCleanup(int WorldSlotId) : ICleanUp;
