/*
 * Registers two views for the place that hands out daily quests, the post box alone and the
 * carrier with the box beside it, and gives both the same indicators. WithIndicators attaches the
 * badge at the window's edge, the handler that switches that badge by quest state, and the
 * component that hangs the sign overhead. DailyQuestCarrierSystem picks between the views by the
 * two keys.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Island.Signs;
using Kestrel.Tidewood.Game.Quests.Npcs;
using Kestrel.Tidewood.Game.World.Models;
using Kestrel.Tidewood.Game.World.OffScreen;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Quests.Daily;

/// <summary>The post box by the pier, with the carrier beside it.</summary>
static class DailyQuestView
{
    public const string PostBox = "dailyQuests/post-box", WithCarrier = "dailyQuests/carrier";

    public static readonly Id<Character> Carrier = Character.Kiko;

    public static void AddTo(GameSetup game)
    {
        game.Model(PostBox, Shape);
        game.View(PostBox, () => WithIndicators(new NpcView(PostBox)));
        game.View(WithCarrier, () =>
        {
            var view = new NpcView(game.Options.Design.Characters[Carrier].View);
            // The box is a separate model inside the carrier's view, moved aside so that the two
            // don't overlap.
            view.Add(new ModelObject { Key = PostBox, Position = new(.95f, 0, -.1f) });
            return WithIndicators(view);
        });
    }

    static NpcView WithIndicators(NpcView view)
    {
        view.Add(new OffScreenIndicatorRegisterer { Icon = "calendar" });
        view.Add(new DailyQuestReadyToCollectIndicatorHandler());
        view.Add(new Sign());
        return view;
    }

    /// <summary>
    /// The parts are stacked by hand: the foot is .14 high and the body 1, so the rim starts at
    /// 1.14. A changed height means moving what lies above it.
    /// </summary>
    static void Shape(MeshBuilder b)
    {
        b.Cone(0, 0, 0, .34f, .32f, .14f, 10, Palette.StoneDark);
        b.Cone(0, .14f, 0, .27f, .27f, 1, 10, Palette.Berry);
        b.Cone(0, 1.14f, 0, .34f, .34f, .07f, 10, Palette.Gold);
        b.Ball(0, 1.2f, 0, .3f, Palette.Berry, squash: .55f, sides: 10);
        b.Box(0, .88f, .24f, .32f, .09f, .08f, Palette.Ink);
        b.At(0, .9f, .3f).Pitched(-.4f).Box(0, 0, 0, .22f, .02f, .18f, Palette.White);
        b.Box(0, .45f, .25f, .24f, .24f, .05f, Palette.Paper);
    }

    sealed class Sign : ARegisterComponentInEntity
    {
        DailyQuestIndicatorIconHandler? sign;

        protected override void RegisterComponents(Entity entity) => entity.HangSign(sign = new(), NpcView.Height);

        protected override void DeregisterComponents(Entity entity)
        {
            // Another sign may have been hung on the entity since. Comparing the node takes down
            // just the one that this component made.
            if (entity.TryGet<WorldSign>(out var hung) && hung.Node == sign) entity.HangSign(null);
        }
    }
}

/// <summary>Shows the badge at the window's edge only while a daily quest's reward waits.</summary>
sealed class DailyQuestReadyToCollectIndicatorHandler : ARegisterComponentInEntity
{
    /// <summary>
    /// The default entity stands for none.
    /// </summary>
    Entity linked;

    protected override void RegisterComponents(Entity entity)
    {
        linked = entity;
        Refresh();
    }

    protected override void DeregisterComponents(Entity entity) => linked = default;

    protected override void OnEnabled()
    {
        Listen<DailyQuestsUpdatedEvent>(_ => Refresh());
        Refresh();
    }

    void Refresh()
    {
        // Refresh can run before an entity is registered or after it has been released, and then
        // does nothing. That is why both RegisterComponents and OnEnabled call it.
        if (linked != default && linked.TryGet<OffScreenIndicator>(out var edge))
            edge.EnableHolder(
                Get<IDailyQuestImpl>().IsAnyDailyQuestInState(QuestStateType.Completed), DisableReason.QuestState);
    }
}
