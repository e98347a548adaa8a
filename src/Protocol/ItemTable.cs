using Google.Protobuf.Collections;

namespace Kestrel.Tidewood.Protocol;

// Whose item totals each message carries. The server fills these lists, and the client's inventories read them.

// Complete inventories
partial class InventoryInfoResponse : IAllPlayerItems;
partial class PlayerGameStateResponse : IAllPlayerItems, IAllGuildItems;
partial class JoinGuildResponse : IAllGuildItems;
partial class GuildInfoResponse : IAllGuildItems;

partial class CreateGuildResponse : IPlayerItems, IAllGuildItems
{
    RepeatedField<ItemParam> IPlayerItems.Item => Cost;
}

// The guild's changed totals
partial class GuildUpdateResponse : IGuildItems;
partial class GuildProjectUpdateResponse : IGuildItems;
partial class BuyGuildResourceExchangeContainerResponse : IPlayerItems, IGuildItems;

partial class UpgradeGuildBuildingResponse : IGuildItems
{
    RepeatedField<ItemParam> IGuildItems.GuildItem => Item;
}

partial class GuildInventoryNotification : IGuildItems
{
    RepeatedField<ItemParam> IGuildItems.GuildItem => Item;
}

// The player's changed totals: Core
partial class EnergyUpdateResponse : IPlayerItems;

// The player's changed totals: Developer
partial class AddItemsCheatResponse : IPlayerItems;

// The player's changed totals: Events
partial class EventThresholdInfoResponse : IPlayerItems;
partial class DeliverEventThresholdPointsResponse : IPlayerItems;
partial class StartFoodTruckStageResponse : IPlayerItems;
partial class FinishFoodTruckStageResponse : IPlayerItems;
partial class UpgradeFoodTruckResponse : IPlayerItems;
partial class BuyFoodTruckExtraTimeResponse : IPlayerItems;
partial class ClaimFreeFoodTruckTicketsResponse : IPlayerItems;
partial class ClaimLuckyTreatResponse : IPlayerItems;
partial class UseLuckyTreatResponse : IPlayerItems;
partial class ClaimSeasonFestivalRewardsResponse : IPlayerItems;
partial class CollectSpawnPointResponse : IPlayerItems;
partial class SkipSpawnSystemCooldownResponse : IPlayerItems;

// The player's changed totals: Fishing
partial class CatchFishableResponse : IPlayerItems;
partial class SellFishableResponse : IPlayerItems;
partial class BuyFishMissionSlotResponse : IPlayerItems;
partial class SkipFishMissionSlotResponse : IPlayerItems;
partial class ClaimTimerLureResponse : IPlayerItems;

// The player's changed totals: Guilds
partial class GuildCruiseShipMissionPickResponse : IPlayerItems;
partial class SkipCruiseShipMissionTimeResponse : IPlayerItems;

// The player's changed totals: Inbox
partial class ClaimMessageAttachmentResponse : IPlayerItems;

// The player's changed totals: Island
partial class ConstructBuildingResponse : IPlayerItems;
partial class UpgradeBuildingResponse : IPlayerItems;
partial class FinishBuildingResponse : IPlayerItems;
partial class DestructBuildingResponse : IPlayerItems;
partial class StoreBuildingResponse : IPlayerItems;
partial class PlaceBuildingResponse : IPlayerItems;
partial class DemolishStoredBuildingResponse : IPlayerItems;
partial class SkipBuildingTimeResponse : IPlayerItems;
partial class UnlockExpansionResponse : IPlayerItems;
partial class PlaceExpansionResponse : IPlayerItems;
partial class BuildingGroundLevelUpResponse : IPlayerItems;
partial class UnlockBuildingGroundResponse : IPlayerItems;
partial class StartProductionResponse : IPlayerItems;
partial class StartMultiProductionResponse : IPlayerItems;
partial class CollectProductsResponse : IPlayerItems;
partial class CancelProductionResponse : IPlayerItems;
partial class BuyResourcesResponse : IPlayerItems;
partial class SellResourcesResponse : IPlayerItems;
partial class DrawFromRandomResourceContainerResponse : IPlayerItems;

// The player's changed totals: Progression
partial class ClaimAchievementResponse : IPlayerItems;
partial class PlayerLevelUpResponse : IPlayerItems;
partial class UnlockFeatureResponse : IPlayerItems;
partial class UnlockResearchLevelResponse : IPlayerItems;
partial class ActivateRuneResponse : IPlayerItems;

// The player's changed totals: Quests
partial class FulfillOrderResponse : IPlayerItems;
partial class DismissOrderResponse : IPlayerItems;
partial class SkipOrderTimeResponse : IPlayerItems;
partial class UnlockOrderboardSlotResponse : IPlayerItems;
partial class FulfillCustomerOrderResponse : IPlayerItems;
partial class HelpFulfillOrderResponse : IPlayerItems;
partial class CompleteQuestTaskResponse : IPlayerItems;
partial class FinishQuestResponse : IPlayerItems;
partial class NpcPresentResponse : IPlayerItems;
partial class NpcLevelUpResponse : IPlayerItems;

// The player's changed totals: Shop
partial class RefreshDailyDealContainerResponse : IPlayerItems;
partial class BuyDailyDealContainerResponse : IPlayerItems;
partial class BuyHotDealContainerResponse : IPlayerItems;
partial class BuyResourceExchangeContainerResponse : IPlayerItems;
partial class ProgressPiggyBankResponse : IPlayerItems;
