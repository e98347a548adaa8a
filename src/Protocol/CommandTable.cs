namespace Kestrel.Tidewood.Protocol;

// One row for each message that starts something: what answers it, or where it is pushed.

// Network
partial class LoginRequest : IRequest<LoginResponse>, IFleeting;
partial class ServerTimeRequest : IRequest<ServerTimeResponse>, IFleeting;

// Core
partial class InventoryInfoRequest : IRequest<InventoryInfoResponse>, IFleeting;
partial class KeyValueInfoRequest : IRequest<KeyValueInfoResponse>, IFleeting;
partial class SetKeyValueRequest : IRequest<SetKeyValueResponse>;
partial class EnergyUpdateRequest : IRequest<EnergyUpdateResponse>, IFleeting;
partial class PlayerActionCounterUpdateNotification : INotificationPush;
partial class PlayerGameStateRequest : IRequest<PlayerGameStateResponse>, IFleeting;
partial class OtherPlayerGameStateRequest : IRequest<OtherPlayerGameStateResponse>;

// Profile
partial class ChangePlayerNameRequest : IRequest<ChangePlayerNameResponse>;
partial class ChangeIslandNameRequest : IRequest<ChangeIslandNameResponse>;
partial class PlayerProfileRequest : IRequest<PlayerProfileResponse>;
partial class ChangeProfileVisualRequest : IRequest<ChangeProfileVisualResponse>;
partial class StartGdprDeletionRequest : IRequest<StartGdprDeletionResponse>;
partial class StopGdprDeletionRequest : IRequest<StopGdprDeletionResponse>;
partial class LikeOtherPlayerRequest : IRequest<LikeOtherPlayerResponse>;
partial class ChangePlayerCountryCodeRequest : IRequest<ChangePlayerCountryCodeResponse>;
partial class ChangePlayerJoinPolicyRequest : IRequest<ChangePlayerJoinPolicyResponse>;

// Progression
partial class PlayerLevelUpRequest : IRequest<PlayerLevelUpResponse>;
partial class UnlockFeatureRequest : IRequest<UnlockFeatureResponse>;
partial class UnlockResearchLevelRequest : IRequest<UnlockResearchLevelResponse>;
partial class ResearchInfoRequest : IRequest<ResearchInfoResponse>;
partial class ActivateRuneRequest : IRequest<ActivateRuneResponse>;
partial class ShrineInfoRequest : IRequest<ShrineInfoResponse>, IFleeting;
partial class AchievementInfoRequest : IRequest<AchievementInfoResponse>, IFleeting;
partial class ClaimAchievementRequest : IRequest<ClaimAchievementResponse>;
partial class AchievementNotification : INotificationPush;

// Island
partial class ConstructBuildingRequest : IRequest<ConstructBuildingResponse>;
partial class UpgradeBuildingRequest : IRequest<UpgradeBuildingResponse>;
partial class FinishBuildingRequest : IRequest<FinishBuildingResponse>;
partial class DestructBuildingRequest : IRequest<DestructBuildingResponse>;
partial class MoveBuildingRequest : IRequest<MoveBuildingResponse>;
partial class StoreBuildingRequest : IRequest<StoreBuildingResponse>, IFleeting;
partial class PlaceBuildingRequest : IRequest<PlaceBuildingResponse>;
partial class UnlockExpansionRequest : IRequest<UnlockExpansionResponse>, IFleeting;
partial class PlaceExpansionRequest : IRequest<PlaceExpansionResponse>;
partial class StartProductionRequest : IRequest<StartProductionResponse>;
partial class CollectProductsRequest : IRequest<CollectProductsResponse>;
partial class BuyResourcesRequest : IRequest<BuyResourcesResponse>;
partial class SkipBuildingTimeRequest : IRequest<SkipBuildingTimeResponse>;
partial class SellResourcesRequest : IRequest<SellResourcesResponse>;
partial class CancelProductionRequest : IRequest<CancelProductionResponse>;
partial class MoveExpansionRequest : IRequest<MoveExpansionResponse>;
partial class FreeSkipBuildingTimeRequest : IRequest<FreeSkipBuildingTimeResponse>;
partial class StyleBuildingRequest : IRequest<StyleBuildingResponse>;
partial class DrawFromRandomResourceContainerRequest : IRequest<DrawFromRandomResourceContainerResponse>;
partial class DemolishStoredBuildingRequest : IRequest<DemolishStoredBuildingResponse>;
partial class StartMultiProductionRequest : IRequest<StartMultiProductionResponse>;
partial class BuildingGroundLevelUpRequest : IRequest<BuildingGroundLevelUpResponse>;
partial class UnlockBuildingGroundRequest : IRequest<UnlockBuildingGroundResponse>;

// Quests
partial class OrderboardInfoRequest : IRequest<OrderboardInfoResponse>, IFleeting;
partial class FulfillOrderRequest : IRequest<FulfillOrderResponse>;
partial class DismissOrderRequest : IRequest<DismissOrderResponse>;
partial class SkipOrderTimeRequest : IRequest<SkipOrderTimeResponse>;
partial class QuestInfoRequest : IRequest<QuestInfoResponse>, IFleeting;
partial class StartQuestRequest : IRequest<StartQuestResponse>;
partial class FinishQuestRequest : IRequest<FinishQuestResponse>;
partial class QuestUpdateResponse : IGamePush;
partial class CompleteQuestTaskRequest : IRequest<CompleteQuestTaskResponse>;
partial class UnlockOrderboardSlotRequest : IRequest<UnlockOrderboardSlotResponse>;
partial class OrderHelpInfoRequest : IRequest<OrderHelpInfoResponse>, IFleeting;
partial class HelpFulfillOrderRequest : IRequest<HelpFulfillOrderResponse>, IFleeting;
partial class OrderHelpUpdateResponse : INotificationPush;
partial class StartDailyQuestsRequest : IRequest<StartDailyQuestsResponse>;
partial class FindQuestItemRequest : IRequest<FindQuestItemResponse>;
partial class NpcInfoRequest : IRequest<NpcInfoResponse>, IFleeting;
partial class NpcPresentRequest : IRequest<NpcPresentResponse>;
partial class NpcGreetRequest : IRequest<NpcGreetResponse>;
partial class NpcLevelUpRequest : IRequest<NpcLevelUpResponse>;
partial class NpcFriendshipPeriodUpdateRequest : IRequest<NpcFriendshipPeriodUpdateResponse>;
partial class UnlockMarketOrderBoardSlotsRequest : IRequest<UnlockMarketOrderBoardSlotsResponse>, IFleeting;
partial class FulfillCustomerOrderRequest : IRequest<FulfillCustomerOrderResponse>;
partial class SkipCustomerOrderRequest : IRequest<SkipCustomerOrderResponse>;
partial class StartEventCustomerOrderBoardRequest : IRequest<StartEventCustomerOrderBoardResponse>;

// Inbox
partial class InboxInfoRequest : IRequest<InboxInfoResponse>, IFleeting;
partial class ReadInboxMessageRequest : IRequest<ReadInboxMessageResponse>;
partial class DeleteInboxMessagesRequest : IRequest<DeleteInboxMessagesResponse>;
partial class ClaimMessageAttachmentRequest : IRequest<ClaimMessageAttachmentResponse>;
partial class InboxUpdateResponse : IGamePush, INotificationPush;

// Fishing
partial class FishingInfoRequest : IRequest<FishingInfoResponse>, IFleeting;
partial class ClearFishingStorageRequest : IRequest<ClearFishingStorageResponse>;
partial class CatchFishableRequest : IRequest<CatchFishableResponse>;
partial class SellFishableRequest : IRequest<SellFishableResponse>;
partial class CollectFishableRequest : IRequest<CollectFishableResponse>;
partial class BuyFishMissionSlotRequest : IRequest<BuyFishMissionSlotResponse>;
partial class SkipFishMissionSlotRequest : IRequest<SkipFishMissionSlotResponse>;
partial class FlagFishEncyclopediaEntryAsSeenRequest : IRequest<FlagFishEncyclopediaEntryAsSeenResponse>;
partial class ClaimTimerLureRequest : IRequest<ClaimTimerLureResponse>;

// Events
partial class EventStateRequest : IRequest<EventStateResponse>, IFleeting;
partial class EventRankingInfoRequest : IRequest<EventRankingInfoResponse>;
partial class SetEventAsSeenRequest : IRequest<SetEventAsSeenResponse>;
partial class GuildProjectTournamentInfoRequest : IRequest<GuildProjectTournamentInfoResponse>;
partial class SeasonFestivalInfoRequest : IRequest<SeasonFestivalInfoResponse>, IFleeting;
partial class ClaimSeasonFestivalRewardsRequest : IRequest<ClaimSeasonFestivalRewardsResponse>, IFleeting;
partial class StartSeasonFestivalQuestsRequest : IRequest<StartSeasonFestivalQuestsResponse>, IFleeting;
partial class ConvertEventResourcesRequest : IRequest<ConvertEventResourcesResponse>, IFleeting;
partial class EventThresholdInfoRequest : IRequest<EventThresholdInfoResponse>;
partial class DeliverEventThresholdPointsRequest : IRequest<DeliverEventThresholdPointsResponse>;
partial class ClaimLuckyTreatRequest : IRequest<ClaimLuckyTreatResponse>, IFleeting;
partial class UseLuckyTreatRequest : IRequest<UseLuckyTreatResponse>, IFleeting;
partial class ChangeLuckyTreatDogNameRequest : IRequest<ChangeLuckyTreatDogNameResponse>, IFleeting;
partial class CollectSpawnPointRequest : IRequest<CollectSpawnPointResponse>;
partial class SpawnSystemInfoRequest : IRequest<SpawnSystemInfoResponse>, IFleeting;
partial class InitSpawnSystemRequest : IRequest<InitSpawnSystemResponse>;
partial class ClearSpawnSystemRequest : IRequest<ClearSpawnSystemResponse>;
partial class SkipSpawnSystemCooldownRequest : IRequest<SkipSpawnSystemCooldownResponse>;
partial class MarkSurveyAsCompletedRequest : IRequest<MarkSurveyAsCompletedResponse>;

// Shop
partial class EvaluatePersonalOffersRequest : IRequest<EvaluatePersonalOffersResponse>, IFleeting;
partial class EvaluatePersonalOffersResponse : INotificationPush;
partial class ValidatePaymentRequest : IRequest<ValidatePaymentResponse>;
partial class OfferInfoRequest : IRequest<OfferInfoResponse>, IFleeting;
partial class PaymentPreferenceInfoRequest : IRequest<PaymentPreferenceInfoResponse>;
partial class UpdatePaymentPreferenceRequest : IRequest<UpdatePaymentPreferenceResponse>;
partial class BuyDailyDealContainerRequest : IRequest<BuyDailyDealContainerResponse>;
partial class ResourceExchangeContainerInfoRequest : IRequest<ResourceExchangeContainerInfoResponse>, IFleeting;
partial class BuyResourceExchangeContainerRequest : IRequest<BuyResourceExchangeContainerResponse>;
partial class HotDealContainerInfoRequest : IRequest<HotDealContainerInfoResponse>, IFleeting;
partial class BuyHotDealContainerRequest : IRequest<BuyHotDealContainerResponse>;
partial class DailyDealContainerInfoRequest : IRequest<DailyDealContainerInfoResponse>, IFleeting;
partial class RefreshDailyDealContainerRequest : IRequest<RefreshDailyDealContainerResponse>;
partial class UWPTokenInfoRequest : IRequest<UWPTokenInfoResponse>;
partial class UseVoucherCodeRequest : IRequest<UseVoucherCodeResponse>;
partial class ChainOfferInfoRequest : IRequest<ChainOfferInfoResponse>, IFleeting;
partial class ProgressPiggyBankRequest : IRequest<ProgressPiggyBankResponse>;
partial class PiggyBankInfoRequest : IRequest<PiggyBankInfoResponse>, IFleeting;
partial class MarkLastPiggyBankChanceAsSeenRequest : IRequest<MarkLastPiggyBankChanceAsSeenResponse>;
partial class CommunityPageOfferBoughtNotification : INotificationPush;
