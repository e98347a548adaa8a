using Kestrel.Tidewood.Design.Shop;
using Kestrel.Tidewood.Engine.Platform;

namespace Kestrel.Tidewood.Game.Network.KeyValues;

/// <summary>All that the server remembers for the game, on whatever machine the player plays.</summary>
public static class RemoteKeys
{
    public static readonly Setting<string>
        TutorialFinishedGuidanceIds = new("TUTORIAL_FINISHED_GUIDANCE_IDS", ""),
        BuildingIdsSeenKey = new("SEEN_BUILDING_IDS", "");

    public static readonly Setting<bool>
        QuestBookSeenKey = new("QUEST_BOOK_SEEN", false),
        SeenRateUsDialog = new("SEEN_RATEUS_DIALOG", false),
        HasManuallySavedAccountKey = new("HAS_MANUALLY_SAVED_ACCOUNT", false),
        KnowsFineInstantRecipesKey = new("FINE_RECIPES", false),
        UseDoubleTapWhenSpendingGemsKey = new("DOUBLE_TAP_SPENDING_GEMS", false),
        DoubleTapWhenSpendingCouponsKey = new("DOUBLE_TAP_SPENDING_COUPONS", false),
        DoubleTapWhenRequestingForHelpKey = new("DOUBLE_TAP_REQUESTING_HELP", false),
        HasSeenDailyQuestIntroConversationKey = new("HAS_SEEN_DAILY_QUEST_INTRO_CONVERSATION", false);

    public static readonly Setting<int>
        DismissedUndoableOrdersCountKey = new("DISMISSED_UNDOABLE_ORDERS_COUNT", 0),
        LastIntroducedIslandEventKey = new("LAST_INTRODUCED_ISLAND_EVENT", 0),
        LastAnsweredSurveyKey = new("LAST_ANSWERED_SURVEY", 0),
        LastKnownHotDealTimeFrameKey = new("LAST_KNOWN_HOT_DEAL_TIME_FRAME", 0),
        LastOfferPromotionTimestampKey = new("LAST_OFFER_PROMOTION_TIMESTAMP", 0);

    /// <summary>One bit for each kind of notification; all are on at first.</summary>
    public static readonly Setting<long> NotificationConfigurationKey =
        new("NOTIFICATION_CONFIGURATION", long.MaxValue);

    public static Setting<int> LastKnownDailyDealTimeFrameKey(DailyDealGroup group) =>
        new($"LAST_KNOWN_DAILY_DEAL_TIME_FRAME_{group.StoredName().ToUpperInvariant()}", 0);
}
