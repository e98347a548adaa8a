/*
 * Shows the caught fish for one second: it rises from the ship to a height of 3.2 while growing
 * from 0.1 to 1.1, turned to the camera and wriggling, and then destroys itself. CatchFlow adds it
 * to the stage first and awaits PlayAsync before any dialog.
 */
using System.Numerics;
using Kestrel.Tidewood.Design.Fishing;
using Kestrel.Tidewood.Engine.Audio;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Scene;

namespace Kestrel.Tidewood.Game.Fishing.Reeling;

/// <summary>The catch, wriggling up over the ship. That also gives the player a moment to stop clicking.</summary>
sealed class LeapingFish(FishableType fish) : SceneObject
{
    const float Seconds = 1, Height = 3.2f, Size = 1.1f;

    public async Task PlayAsync()
    {
        var ship = Get<Engine.Entities.World>().FishingShip;
        var model = Add(new ModelObject { Key = fish.View, Still = false });
        // A ship without a position makes the fish start at the origin.
        var start = ship.TryGet<WorldPosition>(out var place) ? place.Value : default;
        var toCamera = -Get<WorldCamera>().Forward;
        // Uses only X and Z, so the camera's tilt doesn't tip the fish. A camera along +X gives a
        // quarter turn.
        Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, MathF.Atan2(toCamera.X, toCamera.Z));
        Get<IAudioService>().Play("success");

        // The tweens aren't awaited and run side by side. The delay below sets the length.
        _ = Tween.Move(this, start + Vector3.UnitY * Height, Seconds / 2, Ease.OutBack, from: start);
        _ = Tween.Scale(this, Size, Seconds / 3, Ease.OutBack, from: .1f);
        model.Rotation = Quaternion.CreateFromYawPitchRoll(-.4f, 0, -.6f);
        _ = Tween.Turn(model, Quaternion.CreateFromYawPitchRoll(.4f, 0, -.2f), .12f).Repeat(backAndForth: true);
        await Stage.Loop.Delay(Seconds, UntilDisabled);
        Destroy();
    }
}
