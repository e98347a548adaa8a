/*
 * Joins the doghouse's model with a box that can be hit by taps and a link to the entity it
 * belongs to.
 */
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Entities.Views;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Game.Island;

namespace Kestrel.Tidewood.Game.Events.LuckyTreats;

sealed class DoghouseView : SceneObject
{
    public const string Key = "doghouse";
    public const float Height = 2.6f;

    public DoghouseView()
    {
        Add(new ModelObject { Key = Key });
        // Centred at height 1 and 2 high, so it stands on the ground.
        Add(new BoxCollider { Layer = IslandLayers.Interactable, Center = new(0, 1, 0), Size = new(3.4f, 2, 3.4f) });
        Add(new SceneObjectEntityLink());
    }
}
