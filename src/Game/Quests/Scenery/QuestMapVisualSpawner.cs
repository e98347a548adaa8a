using System.Numerics;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.World.Modes;
using Kestrel.Tidewood.Game.World.SeamlessZoom;

namespace Kestrel.Tidewood.Game.Quests.Scenery;

/// <summary>Lets scenery follow the quests that the owner of the islands in sight has finished.</summary>
sealed class QuestMapVisualSpawner : GameService
{
    readonly Dictionary<Reference, Entity> standing = [];
    readonly HashSet<Reference> wasEffectShown = [];
    bool isStarted;

    public static IEnumerable<(Reference Quest, QuestMapVisualDefinition Visual)> VisualsOf(DesignData design)
    {
        return Of(design.Quests, QuestLists.Story).Concat(Of(design.DailyQuests, QuestLists.Daily))
            .Concat(Of(design.SeasonFestivalQuests, QuestLists.Season))
            .Concat(Of(design.CruiseShipMissions, QuestLists.CruiseShip));

        static IEnumerable<(Reference, QuestMapVisualDefinition)> Of<T>(Catalogue<T> quests, string list)
            where T : class, IRecord<T>, IQuestBalancingAsset =>
            from quest in quests
            where quest.QuestMapVisual is not null
            select (new Reference(list, quest.Id.Value), quest.QuestMapVisual);
    }

    /// <summary>Once the player's quests are known. What stands from the beginning never plays its effect.</summary>
    public void Start()
    {
        if (isStarted) return;
        isStarted = true;
        var visuals = VisualsOf(Design).ToLookup(each => each.Quest.Id);
        foreach (var (quest, visual) in visuals.SelectMany(same => same))
            CheckIfCanSpawn(quest, visual, showEffect: false);
        Events.AddListener<FinishedQuestUpdatedEvent>(told =>
        {
            foreach (var (quest, visual) in visuals[told.QuestId]) CheckIfCanSpawn(quest, visual, showEffect: true);
        });
    }

    void CheckIfCanSpawn(Reference quest, QuestMapVisualDefinition visual, bool showEffect)
    {
        var isFinished = Get<IQuestService>().IsQuestFinishedOnShownIsland(quest);
        var shouldStand = isFinished == (visual.SpawnType == QuestSpawnType.EnableOnQuestFinish);

        // What a visit has kept from its effect appears with it at home.
        var isEffectDue = showEffect && !wasEffectShown.Contains(quest)
            && !Get<ITidewoodGlobalsService>().IsAnySet(TidewoodFlag.Visiting);
        if (shouldStand && !isEffectDue && standing.ContainsKey(quest)) return;
        if (standing.Remove(quest, out var gone)) gone.Destroy();
        if (!shouldStand) return;

        var entity = standing[quest] = Get<Engine.Entities.World>().Create()
            .Set(new ViewAssetReference(QuestMapVisual.KeyOf(visual.View)))
            .Set(new WorldPosition(visual.Position.ToVector3()))
            .Set(new WorldRotation(
                Quaternion.CreateFromAxisAngle(Vector3.UnitY, float.DegreesToRadians((float)visual.Rotation))));
        if (visual.SeamlessZoomScale is { } scale)
            entity.Set<WorldScale>().Set(SeamlessZoomInput.InPlace(visual.Position.ToVector3(), (float)scale));
        if (isEffectDue) entity.Set<SpawnEffectTag>();
        if (isEffectDue || !showEffect) wasEffectShown.Add(quest);
    }
}
