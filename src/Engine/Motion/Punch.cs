using System.Numerics;
using Kestrel.Tidewood.Engine.Scene;

namespace Kestrel.Tidewood.Engine.Motion;

/// <summary>Displaces a property; it oscillates back and ends exactly at its original value.</summary>
sealed class Punch(
    SceneObject target, Property<SceneObject, Vector3> property, Vector3 by, float seconds,
    int swings, float elasticity)
    : Tween(target, seconds, Ease.Linear)
{
    Vector3 rest;

    internal override (object? Target, object? Property) Subject => (target, property);

    /// <summary>Otherwise the next punch would take a displaced value for the original one.</summary>
    internal override void GiveWay()
    {
        Show(1);
        base.GiveWay();
    }

    private protected override void OnBegin() => rest = property.Read(target);

    private protected override void Show(float share)
    {
        var swing = MathF.Sin(share * swings * MathF.PI) * (1 - share);
        property.Write(target, share is 0 or 1 ? rest : rest + by * (swing < 0 ? swing * elasticity : swing));
    }
}
