using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Entities.Views;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Game.Island;
using Kestrel.Tidewood.Game.World.Models;

namespace Kestrel.Tidewood.Game.Quests.Scenery;

/// <summary>Something to find, with a glint over it that gives it away.</summary>
sealed class QuestItemView : SceneObject
{
    const float Size = 1.5f;

    /// <summary>A small golden star that turns.</summary>
    public static readonly Model Glint = Model.Build(b => b.Turning(2, star =>
    {
        star.Cone(0, 0, 0, .16f, 0, .28f, 4, Palette.Gold);
        star.Rolled(MathF.PI).Cone(0, 0, 0, .16f, 0, .28f, 4, Palette.Lemon);
    }));

    public QuestItemView(string model)
    {
        Add(new ModelObject { Key = model, Scale = new(Size) });
        Add(new ModelObject { Model = Glint, Position = new(0, 1.5f, 0) });
        Add(new BoxCollider
        {
            Layer = IslandLayers.Interactable, Center = new(0, .8f, 0), Size = new(1.5f, 1.8f, 1.5f),
        });
        Add(new SceneObjectEntityLink { InteractablePriority = 1 });
    }

    public static string KeyOf(string model) => $"questItem/{model}";
}
