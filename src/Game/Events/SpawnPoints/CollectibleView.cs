/*
 * Puts together the scene object of one collectible: its model, a pulsing star above it, a pop-up
 * animation, a collider and the link to its entity. SpawnSystemFeature registers a factory under
 * KeyOf for each model, and SpawnSystemPointVisualSpawner sets the same key on its entities, so
 * both must go through KeyOf.
 */
using System.Numerics;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Entities.Views;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Motion.Steps;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Game.Island;
using Kestrel.Tidewood.Game.World.Models;

namespace Kestrel.Tidewood.Game.Events.SpawnPoints;

/// <summary>Something that lies about to be picked up, with a twinkle over it that gives it away.</summary>
sealed class CollectibleView : SceneObject
{
    const float Size = 1.5f;

    /// <summary>
    /// Built once and shared by all views. The scale swings between .5 and 1.1, about once every
    /// 1.6 seconds.
    /// </summary>
    static readonly Model Twinkle = Model.Build(b => b.Moving(
        seconds => Matrix4x4.CreateScale(.8f + .3f * MathF.Sin(seconds * 4)) * Matrix4x4.CreateRotationY(seconds),
        star => CollectibleModels.Star(star.At(0, 0, 0, 0, .36f), Palette.Lemon)));

    public CollectibleView(string model)
    {
        var thing = Add(new ModelObject { Key = model });
        Add(new ModelObject { Model = Twinkle, Position = new(0, 1.45f, 0) });
        // Grows from .3 to Size, which is also the scale that the model keeps.
        Add(new PlayTweenAnimationOnEnable(() => Tween.Scale(thing, Size, .35f, Ease.OutBack, from: .3f)));
        Add(new BoxCollider { Layer = IslandLayers.Interactable, Center = new(0, .8f, 0), Size = new(1.7f) });
        Add(new SceneObjectEntityLink { InteractablePriority = 1 });
    }

    public static string KeyOf(string model) => $"collectible/{model}";
}
