using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Design.Shop;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Inbox;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Placing;
using Kestrel.Tidewood.Game.Island.Taps;
using Kestrel.Tidewood.Game.Progression.Achievements;
using Kestrel.Tidewood.Game.Quests;
using Kestrel.Tidewood.Game.Quests.Daily;
using Kestrel.Tidewood.Game.Quests.Friendships;
using Kestrel.Tidewood.Game.Quests.Npcs;
using Kestrel.Tidewood.Game.Shop;
using Kestrel.Tidewood.Game.Tutorial.Guidances;
using Kestrel.Tidewood.Game.Tutorial.Hints;
using Kestrel.Tidewood.Game.Tutorial.Steps;
using Kestrel.Tidewood.Game.Ui.Elements;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Tutorial.Lessons;

/// <summary>What opens on the home island while it grows from a handful of houses to a village.</summary>
static class Village
{
    public static void AddTo(GameSetup game, Introductions introductions)
    {
        var hasAsked = false;
        game.Stage.Events.AddListener<HintStartedEvent>(_ => hasAsked = true);
        introductions.Add(new(304, "farewell", Character.Odile, at => at.Control(UiElementType.QuestHudButton))
        {
            IsKnown = () => hasAsked,
        });
        var hasMovedBuilding = false;
        game.Stage.Events.AddListener<MovementStartedEvent>(_ => hasMovedBuilding = true);
        introductions.Add(new(300, "moving", Character.Bram, at => at.Control(UiElementType.MoveBuildingButton))
        {
            FindWay = FindIdleWorkshop, IsKnown = () => hasMovedBuilding,
        });
        introductions.Add(new(301, "inbox", Character.Kiko, at => at.Control(UiElementType.InboxHudButton))
        {
            IsKnown = () => game.Get<IInboxService>().GetInboxMessageTitles(letter => letter.IsRead).Count > 0,
        });
        introductions.Add(new(302, "profile", Character.Kiko, at => at.Control(UiElementType.ProfileHudButton))
        {
            Quest = "aFaceToTheName",
        });
        var hasSeenShop = false;
        game.Stage.Events.AddListener<UiIdentifierAddedEvent>(opened =>
            hasSeenShop |= opened.UiIdentifier == IShopDialog.Identifier);
        introductions.Add(new(303, "shop", Character.Pim, at => at.Control(UiElementType.ShopHudButton))
        {
            Quest = "somethingOffTheShelf", IsKnown = () => hasSeenShop,
        });

        introductions.Add(new(500, "dailyQuests", Character.Kiko, at => at.FindPlace<DailyQuestEntityTag>())
        {
            Quest = "whileYouAreAtIt",
            Condition = game.Get<IQuestConditions>().DailyQuestStateCondition(QuestStateType.InProgressNew),
        });
        introductions.Add(new(501, "achievements", Character.Odile, at => at.FindPlace<AchievementEntityTag>()));
        introductions.Add(new(502, "dailyDeals", Character.Pim, at => at.Control(UiElementType.ShopHudButton))
        {
            Quest = "somethingOffTheShelf",
            Condition = game.Get<OfferConditions>().DailyDealTimeframeKnownCondition(
                DailyDealGroup.StandardDailyDeal, checkForUnknownTimeframe: true),
        });

        var hasFriends = new HasFriendshipPointsOnAnyNpcCondition(game.Get<INpcService>(), needsPoints: true);
        introductions.Add(new(600, "friends", Character.Pim, FindSomebodyToGreet)
        {
            Quest = "sayHello", IsKnown = hasFriends.IsConditionTrue,
        });
        introductions.Add(new(601, "produceAll", Character.Bram, at => at.Control(UiElementType.ProduceAllButton))
        {
            Quest = "allAtOnce", FindWay = FindOneOfSeveralIdleFields,
        });
    }

    /// <summary>Nothing hangs over it that would hide the arrow. One in sight needs no search.</summary>
    static Signpost FindIdleWorkshop(GuidanceController guidance) => guidance.Buildings
        .Where(building => building.IsIn(BuildingState.Idle)
            && guidance.Design.Levels.Recipes(building.Get<Building>().Type.Id).Count > 0)
        .OrderByDescending(building => guidance.IsUncovered(building)).FirstOrDefault();

    static Signpost FindSomebodyToGreet(GuidanceController guidance) =>
        guidance.FindGreetableNpcCondition(out var somebody)
            ? guidance.World.With<Npc>().With<InteractionForward>().With<WorldPosition>()
                .FirstOrDefault(figure => figure.Get<Npc>().Id == somebody)
            : default(Signpost);

    static Signpost FindOneOfSeveralIdleFields(GuidanceController guidance)
    {
        var fields = guidance.Design.BuildingGroups["field"].Id;
        var idle = guidance.Buildings.Where(building => building.IsOf(fields) && building.IsIn(BuildingState.Idle));
        return idle.Count() > 1 ? idle.First() : default(Signpost);
    }
}
