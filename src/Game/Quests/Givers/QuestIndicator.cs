/*
 * Builds a resident's figure with a quest marker and keeps that marker and the edge badge in step
 * with the quest. When the component is registered with its entity, it creates the marker and puts
 * itself there as QuestStateViewManaged, through which the quest's state reaches UpdateQuestState.
 * Only that update hangs the marker over the figure, and deregistering takes it down again.
 */
using System.Numerics;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Views;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Motion.States;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Island.Signs;
using Kestrel.Tidewood.Game.Quests.Book;
using Kestrel.Tidewood.Game.Quests.Npcs;
using Kestrel.Tidewood.Game.Ui.Displays;
using Kestrel.Tidewood.Game.World.Camera;
using Kestrel.Tidewood.Game.World.OffScreen;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Quests.Givers;

/// <summary>The marker over a quest giver, and a badge at the window's edge while they have something to say.</summary>
sealed class QuestIndicator : ARegisterComponentInEntity, IQuestStateView
{
    const string NewIcon = "attention", InProgressIcon = "quests", DeliverIcon = "gift", CollectIcon = "shining-star";

    Entity figure;
    Marker? marker;

    /// <param name="figure">Such as <see cref="NpcType.View"/>.</param>
    public static string ViewOf(string figure) => $"questGiver/{figure}";

    public static SceneObject CreateView(string figure)
    {
        var view = new NpcView(figure);
        // The timeline moves the view's first child, so the view itself keeps its place while the
        // figure hops.
        var hop = view.Add(new TimelinePlayer { Timeline = Hop(view.Children[0]), Wrap = WrapMode.None });
        view.Add(new CallToActionAnimator(hop));
        view.Add(new OffScreenIndicatorRegisterer());
        view.Add(new QuestIndicator());
        return view;
    }

    public void UpdateQuestState(int questId, QuestStateData questStateData)
    {
        // There is a marker only between registering and deregistering; outside that span there is
        // no figure to update either.
        if (marker is null) return;
        Log.Debug<QuestIndicator>($"Update quest state on indicator for quest id {questId}");
        var (_, state, canBeDelivered, endTime, endLevel) = questStateData;
        // Goods at hand matter only while the quest is in progress, and each state not named here
        // gets the collect icon.
        marker.Icon.Icon = state switch
        {
            QuestStateType.InProgressNew => NewIcon,
            QuestStateType.InProgress => canBeDelivered ? DeliverIcon : InProgressIcon,
            _ => CollectIcon,
        };
        marker.Timer.UpdateTimerDisplay(endTime);
        marker.Warning.UpdateRemovalBadge(endLevel);
        // The badge chooses differently from the marker: a quest that can be delivered shows the
        // star here but the gift over the figure, and one in progress without the goods shows no
        // badge. New is tested first, so it wins even if the goods are at hand.
        UpdateOffscreenIndicator(
            state == QuestStateType.InProgressNew ? NewIcon
            : state is QuestStateType.Completed or QuestStateType.Finished || canBeDelivered ? CollectIcon
            : null);

        var offset = Get<IBalancingDataService>().Current.Quests[new Id<StoryQuestType>(questId)].CameraFocusOffset;
        figure.Set(questStateData).Set(new QuestGiverCharacter(questId)).Set(new FocusSettings(offset.ToVector2()));
        figure.HangSign(marker, NpcView.Height);
    }

    protected override void RegisterComponents(Entity entity)
    {
        figure = entity;
        marker = new();
        // The badge stays off until the first update tells the quest's state.
        UpdateOffscreenIndicator(null);
        if (entity.TryGet<Npc>(out var npc)) entity.Set(new QuestStateViewManaged(npc.Id, this));
        else Log.Error<QuestIndicator>($"Could not find npc component in parent entity {entity}");
    }

    protected override void DeregisterComponents(Entity entity)
    {
        // Another sign may have taken the marker's place on the entity, and that one is left
        // hanging.
        if (entity.TryGet<WorldSign>(out var sign) && sign.Node == marker) entity.HangSign(null);
        entity.Remove<QuestStateViewManaged>().Remove<QuestStateData>().Remove<QuestGiverCharacter>();
        marker = null;
    }

    /// <summary>
    /// Two hops in .8 seconds: the first peaks at .45 after .2 seconds and lands at .4, the second
    /// peaks at .25 after .6 seconds and lands at the end. It starts and ends at zero, so a repeat
    /// doesn't jump.
    /// </summary>
    static Timeline Hop(SceneObject body) => new(.8f)
    {
        Tracks =
        [
            Track.Keys(body, ObjectProperties.Position, new(0, Vector3.Zero), new(.2f, new(0, .45f, 0)),
                new(.4f, Vector3.Zero), new(.6f, new(0, .25f, 0)), new(.8f, Vector3.Zero)),
        ],
    };

    /// <param name="icon">Null while the quest needs no attention.</param>
    void UpdateOffscreenIndicator(string? icon)
    {
        // An entity without an edge indicator has no badge to set, and the marker works without
        // it.
        if (!figure.TryGet<OffScreenIndicator>(out var edge)) return;
        edge.SetIcon(icon ?? "");
        edge.EnableHolder(icon is not null, DisableReason.QuestState);
    }

    sealed class Marker : Column
    {
        public Marker()
        {
            Spacing = 6;
            Interactable = false;
            // The three properties can be used here because C# runs property initializers before
            // the constructor's body.
            Children = [Warning, Timer, new ReadySign(Icon) { AlignX = Align.Center }];
        }

        public IconView Icon { get; } = new(size: 66);
        public TimerDisplayHolder Timer { get; } = new() { AlignX = Align.Center };
        public QuestRemovalLevelWarning Warning { get; } = new();
    }
}
