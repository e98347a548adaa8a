/*
 * Builds the figure from its model, an entrance animation, a box for taps and the link to its
 * entity.
 */
using System.Numerics;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Entities.Views;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Motion.Steps;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Game.Island;

namespace Kestrel.Tidewood.Game.Quests.Npcs;

/// <summary>A resident on the island, larger than those who stroll about. Signs go over <see cref="Height"/>.</summary>
public sealed class NpcView : SceneObject
{
    public const float Height = 2;

    /// <summary>
    /// Half a radian around the vertical axis, about 29 degrees.
    /// </summary>
    static readonly Quaternion TowardsCamera = Quaternion.CreateFromAxisAngle(Vector3.UnitY, .5f);

    /// <param name="model">Such as <see cref="NpcType.View"/>.</param>
    public NpcView(string model)
    {
        var figure = Add(new ModelObject { Key = model, Rotation = TowardsCamera });
        // Each time it is enabled, the figure grows from .4 to full size, slightly overshooting
        // before it settles.
        Add(new PlayTweenAnimationOnEnable(() => Tween.Scale(figure, 1, .35f, Ease.OutBack, from: .4f)));
        // Centred at half the height, the box reaches from the ground at 0 up to 2.
        Add(new BoxCollider
        {
            Layer = IslandLayers.Interactable, Center = new(0, Height / 2, 0), Size = new(1.1f, Height, 1.1f),
        });
        Add(new SceneObjectEntityLink { InteractablePriority = 1 });
    }
}
