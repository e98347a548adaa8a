using System.Numerics;
using Kestrel.Tidewood.Engine.Audio;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Views;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Scene;

namespace Kestrel.Tidewood.Game.Quests.Scenery;

/// <summary>On scenery that has yet to appear with its effect.</summary>
readonly record struct SpawnEffectTag;

/// <summary>Scenery that a quest brings, or takes away.</summary>
class QuestMapVisual : SceneObject
{
    const int Glints = 10;
    const float Seconds = .7f, Reach = 1.8f;

    public QuestMapVisual(string key)
    {
        Model = Add(new ModelObject { Key = key });
        Add(new SceneObjectEntityLink());
        Add(new SpawnEffect(this));
    }

    protected ModelObject Model { get; }

    public static string KeyOf(string model) => $"questScenery/{model}";

    public void ObjectSetActive(bool isActive) => Model.Active = isActive;

    /// <summary>Glints gather at the place, and the model springs up from them.</summary>
    protected virtual async Task SpawnWithEffectAsync()
    {
        ObjectSetActive(false);
        await Stage.Loop.NextFrame();
        var glints = Add(new SceneObject());
        for (var i = 0; i < Glints; i++)
        {
            var (sin, cos) = MathF.SinCos(MathF.Tau * i / Glints);
            var place = new Vector3(Reach * cos, 1, Reach * sin);
            glints.Add(new ModelObject { Model = QuestItemView.Glint, Still = false, Position = place });
        }
        try
        {
            await Tween.Scale(glints, .1f, Seconds, Ease.InBack, from: 1);
        }
        finally
        {
            glints.Destroy();
            ObjectSetActive(true);
        }
        Get<IAudioService>().Play("unlock");
        _ = Tween.Scale(Model, 1, .4f, Ease.OutBack, from: .1f);
    }

    sealed class SpawnEffect(QuestMapVisual visual) : ASetEntityData
    {
        protected override void SetData(Entity entity)
        {
            if (!entity.Has<SpawnEffectTag>()) return;
            entity.Remove<SpawnEffectTag>();
            InBackground(visual.SpawnWithEffectAsync);
        }
    }
}
