namespace Kestrel.Tidewood.Protocol;

// One row for each message that starts something: what answers it, or where it is pushed.

// Network
partial class LoginRequest : IRequest<LoginResponse>, IFailsOnConnectionLoss;
partial class ServerTimeRequest : IRequest<ServerTimeResponse>, IFailsOnConnectionLoss;

// Core
partial class InventoryInfoRequest : IRequest<InventoryInfoResponse>, IFailsOnConnectionLoss;
partial class KeyValueInfoRequest : IRequest<KeyValueInfoResponse>, IFailsOnConnectionLoss;
partial class SetKeyValueRequest : IRequest<SetKeyValueResponse>;
partial class EnergyUpdateRequest : IRequest<EnergyUpdateResponse>;
partial class PlayerActionCounterUpdateNotification : IPush;
partial class PlayerGameStateRequest : IRequest<PlayerGameStateResponse>, IFailsOnConnectionLoss;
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
partial class ShrineInfoRequest : IRequest<ShrineInfoResponse>, IFailsOnConnectionLoss;
partial class AchievementInfoRequest : IRequest<AchievementInfoResponse>, IFailsOnConnectionLoss;
partial class ClaimAchievementRequest : IRequest<ClaimAchievementResponse>;
partial class AchievementNotification : IPush;

// Island
partial class ConstructBuildingRequest : IRequest<ConstructBuildingResponse>;
partial class UpgradeBuildingRequest : IRequest<UpgradeBuildingResponse>;
partial class FinishBuildingRequest : IRequest<FinishBuildingResponse>;
partial class DestructBuildingRequest : IRequest<DestructBuildingResponse>;
partial class MoveBuildingRequest : IRequest<MoveBuildingResponse>;
partial class StoreBuildingRequest : IRequest<StoreBuildingResponse>;
partial class PlaceBuildingRequest : IRequest<PlaceBuildingResponse>;
partial class UnlockExpansionRequest : IRequest<UnlockExpansionResponse>;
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
partial class OrderboardInfoRequest : IRequest<OrderboardInfoResponse>, IFailsOnConnectionLoss;
partial class FulfillOrderRequest : IRequest<FulfillOrderResponse>;
partial class DismissOrderRequest : IRequest<DismissOrderResponse>;
partial class SkipOrderTimeRequest : IRequest<SkipOrderTimeResponse>;
partial class QuestInfoRequest : IRequest<QuestInfoResponse>, IFailsOnConnectionLoss;
partial class StartQuestRequest : IRequest<StartQuestResponse>;
partial class FinishQuestRequest : IRequest<FinishQuestResponse>;
partial class QuestUpdateResponse : IGamePush;
partial class CompleteQuestTaskRequest : IRequest<CompleteQuestTaskResponse>;
partial class UnlockOrderboardSlotRequest : IRequest<UnlockOrderboardSlotResponse>;
partial class OrderHelpInfoRequest : IRequest<OrderHelpInfoResponse>, IFailsOnConnectionLoss;
partial class HelpFulfillOrderRequest : IRequest<HelpFulfillOrderResponse>;
partial class OrderHelpUpdateResponse : IPush;
partial class StartDailyQuestsRequest : IRequest<StartDailyQuestsResponse>;
partial class FindQuestItemRequest : IRequest<FindQuestItemResponse>;
partial class NpcInfoRequest : IRequest<NpcInfoResponse>, IFailsOnConnectionLoss;
partial class NpcPresentRequest : IRequest<NpcPresentResponse>;
partial class NpcGreetRequest : IRequest<NpcGreetResponse>;
partial class NpcLevelUpRequest : IRequest<NpcLevelUpResponse>;
partial class NpcFriendshipPeriodUpdateRequest : IRequest<NpcFriendshipPeriodUpdateResponse>;
partial class UnlockMarketOrderBoardSlotsRequest : IRequest<UnlockMarketOrderBoardSlotsResponse>;
partial class FulfillCustomerOrderRequest : IRequest<FulfillCustomerOrderResponse>;
partial class SkipCustomerOrderRequest : IRequest<SkipCustomerOrderResponse>;
partial class StartEventCustomerOrderBoardRequest : IRequest<StartEventCustomerOrderBoardResponse>;

// Inbox
partial class InboxInfoRequest : IRequest<InboxInfoResponse>, IFailsOnConnectionLoss;
partial class ReadInboxMessageRequest : IRequest<ReadInboxMessageResponse>;
partial class DeleteInboxMessagesRequest : IRequest<DeleteInboxMessagesResponse>;
partial class ClaimMessageAttachmentRequest : IRequest<ClaimMessageAttachmentResponse>;
partial class InboxUpdateResponse : IGamePush;

// Fishing
partial class FishingInfoRequest : IRequest<FishingInfoResponse>, IFailsOnConnectionLoss;
partial class ClearFishingStorageRequest : IRequest<ClearFishingStorageResponse>;
partial class CatchFishableRequest : IRequest<CatchFishableResponse>;
partial class SellFishableRequest : IRequest<SellFishableResponse>;
partial class CollectFishableRequest : IRequest<CollectFishableResponse>;
partial class BuyFishMissionSlotRequest : IRequest<BuyFishMissionSlotResponse>;
partial class SkipFishMissionSlotRequest : IRequest<SkipFishMissionSlotResponse>;
partial class FlagFishEncyclopediaEntryAsSeenRequest : IRequest<FlagFishEncyclopediaEntryAsSeenResponse>;
partial class ClaimTimerLureRequest : IRequest<ClaimTimerLureResponse>;

// Events
partial class EventStateRequest : IRequest<EventStateResponse>, IFailsOnConnectionLoss;
partial class EventRankingInfoRequest : IRequest<EventRankingInfoResponse>;
partial class SetEventAsSeenRequest : IRequest<SetEventAsSeenResponse>;
partial class GuildProjectTournamentInfoRequest : IRequest<GuildProjectTournamentInfoResponse>;
partial class SeasonFestivalInfoRequest : IRequest<SeasonFestivalInfoResponse>, IFailsOnConnectionLoss;
partial class ClaimSeasonFestivalRewardsRequest : IRequest<ClaimSeasonFestivalRewardsResponse>;
partial class StartSeasonFestivalQuestsRequest : IRequest<StartSeasonFestivalQuestsResponse>;
partial class ConvertEventResourcesRequest : IRequest<ConvertEventResourcesResponse>;
partial class EventThresholdInfoRequest : IRequest<EventThresholdInfoResponse>;
partial class DeliverEventThresholdPointsRequest : IRequest<DeliverEventThresholdPointsResponse>;
partial class ClaimLuckyTreatRequest : IRequest<ClaimLuckyTreatResponse>;
partial class UseLuckyTreatRequest : IRequest<UseLuckyTreatResponse>;
partial class ChangeLuckyTreatDogNameRequest : IRequest<ChangeLuckyTreatDogNameResponse>;
partial class CollectSpawnPointRequest : IRequest<CollectSpawnPointResponse>;
partial class SpawnSystemInfoRequest : IRequest<SpawnSystemInfoResponse>, IFailsOnConnectionLoss;
partial class InitSpawnSystemRequest : IRequest<InitSpawnSystemResponse>;
partial class ClearSpawnSystemRequest : IRequest<ClearSpawnSystemResponse>;
partial class SkipSpawnSystemCooldownRequest : IRequest<SkipSpawnSystemCooldownResponse>;
partial class MarkSurveyAsCompletedRequest : IRequest<MarkSurveyAsCompletedResponse>;

// Shop
partial class EvaluatePersonalOffersRequest : IRequest<EvaluatePersonalOffersResponse>, IFailsOnConnectionLoss;
partial class EvaluatePersonalOffersResponse : IPush;
partial class ValidatePaymentRequest : IRequest<ValidatePaymentResponse>;
partial class OfferInfoRequest : IRequest<OfferInfoResponse>, IFailsOnConnectionLoss;
partial class PaymentPreferenceInfoRequest : IRequest<PaymentPreferenceInfoResponse>;
partial class UpdatePaymentPreferenceRequest : IRequest<UpdatePaymentPreferenceResponse>;
partial class BuyDailyDealContainerRequest : IRequest<BuyDailyDealContainerResponse>;
partial class ResourceExchangeContainerInfoRequest
    : IRequest<ResourceExchangeContainerInfoResponse>, IFailsOnConnectionLoss;
partial class BuyResourceExchangeContainerRequest : IRequest<BuyResourceExchangeContainerResponse>;
partial class HotDealContainerInfoRequest : IRequest<HotDealContainerInfoResponse>, IFailsOnConnectionLoss;
partial class BuyHotDealContainerRequest : IRequest<BuyHotDealContainerResponse>;
partial class DailyDealContainerInfoRequest : IRequest<DailyDealContainerInfoResponse>, IFailsOnConnectionLoss;
partial class RefreshDailyDealContainerRequest : IRequest<RefreshDailyDealContainerResponse>;
partial class UWPTokenInfoRequest : IRequest<UWPTokenInfoResponse>;
partial class UseVoucherCodeRequest : IRequest<UseVoucherCodeResponse>;
partial class ChainOfferInfoRequest : IRequest<ChainOfferInfoResponse>, IFailsOnConnectionLoss;
partial class ProgressPiggyBankRequest : IRequest<ProgressPiggyBankResponse>;
partial class PiggyBankInfoRequest : IRequest<PiggyBankInfoResponse>, IFailsOnConnectionLoss;
partial class MarkLastPiggyBankChanceAsSeenRequest : IRequest<MarkLastPiggyBankChanceAsSeenResponse>;
partial class CommunityPageOfferBoughtNotification : IPush;

// Guilds
partial class AssignPlayerToGuildRoleRequest : IRequest<AssignPlayerToGuildRoleResponse>;
partial class CancelGuildProjectRequest : IRequest<CancelGuildProjectResponse>;
partial class CreateGuildRequest : IRequest<CreateGuildResponse>;
partial class GuildInfoRequest : IRequest<GuildInfoResponse>, IFailsOnConnectionLoss;
partial class GuildInvitationAnswerRequest : IRequest<GuildInvitationAnswerResponse>;
partial class JoinGuildRequest : IRequest<JoinGuildResponse>;
partial class GuildUpdateResponse : IPush;
partial class LeaveGuildRequest : IRequest<LeaveGuildResponse>;
partial class RecommendedGuildRequest : IRequest<RecommendedGuildResponse>;
partial class SearchForGuildRequest : IRequest<SearchForGuildResponse>;
partial class StartGuildProjectRequest : IRequest<StartGuildProjectResponse>;
partial class UpdateGuildRequest : IRequest<UpdateGuildResponse>;
partial class UpdateGuildResponse : IPush;
partial class GuildMemberUpdateResponse : IPush;
partial class GuildProjectUpdateResponse : IPush;
partial class GuildPublicInfoRequest : IRequest<GuildPublicInfoResponse>;
partial class GuildProjectInfoRequest : IRequest<GuildProjectInfoResponse>, IFailsOnConnectionLoss;
partial class GuildProjectContributionInfoRequest : IRequest<GuildProjectContributionInfoResponse>;
partial class WatchAdForGuildProjectRequest : IRequest<WatchAdForGuildProjectResponse>;
partial class GuildLogInfoRequest : IRequest<GuildLogInfoResponse>;
partial class ChatInfoRequest : IRequest<ChatInfoResponse>, IFailsOnConnectionLoss;
partial class ChatUpdateResponse : IPush;
partial class SendChatMessageRequest : IRequest<SendChatMessageResponse>;
partial class SetLastReadTimeChatRoomRequest : IRequest<SetLastReadTimeChatRoomResponse>;
partial class MutePlayerInChatRequest : IRequest<MutePlayerInChatResponse>;
partial class ClosePlayerToPlayerChatRequest : IRequest<ClosePlayerToPlayerChatResponse>;
partial class ChangeChatRoomNotificationRequest : IRequest<ChangeChatRoomNotificationResponse>;
partial class BuyGuildResourceExchangeContainerRequest : IRequest<BuyGuildResourceExchangeContainerResponse>;
partial class UpgradeGuildBuildingRequest : IRequest<UpgradeGuildBuildingResponse>;
partial class UpgradeGuildBuildingResponse : IPush;
partial class CreateGuildCheckRequest : IRequest<CreateGuildCheckResponse>, IFailsOnConnectionLoss;
partial class GuildInvitationRequest : IRequest<GuildInvitationResponse>;
partial class GuildApplicationRequest : IRequest<GuildApplicationResponse>;
partial class GuildInvitationInfoRequest : IRequest<GuildInvitationInfoResponse>, IFailsOnConnectionLoss;
partial class GuildInvitationStatusRequest : IRequest<GuildInvitationStatusResponse>;
partial class GuildApplicationAnswerRequest : IRequest<GuildApplicationAnswerResponse>;
partial class GuildInvitationChatRequest : IRequest<GuildInvitationChatResponse>;
partial class GuildInvitationSetMarkRequest : IRequest<GuildInvitationSetMarkResponse>;
partial class GuildCruiseShipMissionInfoRequest : IRequest<GuildCruiseShipMissionInfoResponse>;
partial class GuildCruiseShipMissionPickRequest : IRequest<GuildCruiseShipMissionPickResponse>;
partial class SkipCruiseShipMissionTimeRequest : IRequest<SkipCruiseShipMissionTimeResponse>;
partial class GuildCruiseShipMissionFailRequest : IRequest<GuildCruiseShipMissionFailResponse>;
partial class GuildCruiseShipMissionDiscardRequest : IRequest<GuildCruiseShipMissionDiscardResponse>;
partial class GuildLogNotification : IPush;
partial class GuildInventoryNotification : IPush;
partial class GuildMemberCountNotification : IPush;
partial class GuildInvitationNotification : IPush;

// Services
partial class CloudServicesRequest : IRequest<CloudServicesResponse>;
partial class CloudServicesConfigRequest : IRequest<CloudServicesConfigResponse>;
partial class MaintenanceNotification : IPush;

// Developer
partial class DeletePlayerCheatRequest : IRequest<DeletePlayerCheatResponse>, IFailsOnConnectionLoss;
partial class AddItemsCheatRequest : IRequest<AddItemsCheatResponse>, IFailsOnConnectionLoss;
partial class SkipBuildingTimesCheatRequest : IRequest<SkipBuildingTimesCheatResponse>, IFailsOnConnectionLoss;
partial class SkipOrderTimesCheatRequest : IRequest<SkipOrderTimesCheatResponse>, IFailsOnConnectionLoss;
partial class ProgressQuestTasksCheatRequest : IRequest<ProgressQuestTasksCheatResponse>, IFailsOnConnectionLoss;
partial class SkipQuestTimesCheatRequest : IRequest<SkipQuestTimesCheatResponse>;
partial class AddGuildItemsCheatRequest : IRequest<AddGuildItemsCheatResponse>;
partial class ProgressGuildProjectTasksCheatRequest
    : IRequest<ProgressGuildProjectTasksCheatResponse>, IFailsOnConnectionLoss;
partial class SkipGuildProjectTimeCheatRequest : IRequest<SkipGuildProjectTimeCheatResponse>, IFailsOnConnectionLoss;
partial class CreateEventCheatRequest : IRequest<CreateEventCheatResponse>;
partial class UpdateEventCheatRequest : IRequest<UpdateEventCheatResponse>;
partial class AddGuildProjectTournamentPointsCheatRequest : IRequest<AddGuildProjectTournamentPointsCheatResponse>;
partial class SetGuildLeagueCheatRequest : IRequest<SetGuildLeagueCheatResponse>;
partial class SetPlayerLeagueCheatRequest : IRequest<SetPlayerLeagueCheatResponse>;
partial class AddPlayerTournamentPointsCheatRequest : IRequest<AddPlayerTournamentPointsCheatResponse>;
partial class UpdateGdprDeletionTimeCheatRequest : IRequest<UpdateGdprDeletionTimeCheatResponse>;
partial class SetGuildProjectCompletionsCheatRequest : IRequest<SetGuildProjectCompletionsCheatResponse>;
partial class SkipGuildProjectBoosterTimesCheatRequest : IRequest<SkipGuildProjectBoosterTimesCheatResponse>;
partial class SetHotDealContainerRemainingTimeCheatRequest : IRequest<SetHotDealContainerRemainingTimeCheatResponse>;
partial class SetEmailCheatRequest : IRequest<SetEmailCheatResponse>;
partial class SetDailyDealContainerRemainingTimeCheatRequest
    : IRequest<SetDailyDealContainerRemainingTimeCheatResponse>;
partial class SetActionCounterCheatRequest : IRequest<SetActionCounterCheatResponse>, IFailsOnConnectionLoss;
partial class RefreshDailyQuestsCheatRequest : IRequest<RefreshDailyQuestsCheatResponse>;
partial class SetRuneRemainingTimeCheatRequest : IRequest<SetRuneRemainingTimeCheatResponse>, IFailsOnConnectionLoss;
partial class RefreshSeasonFestivalQuestsCheatRequest
    : IRequest<RefreshSeasonFestivalQuestsCheatResponse>, IFailsOnConnectionLoss;
partial class SkipCustomerOrderTimesCheatRequest : IRequest<SkipCustomerOrderTimesCheatResponse>;
partial class ShiftCruiseShipMissionCheatRequest
    : IRequest<ShiftCruiseShipMissionCheatResponse>, IFailsOnConnectionLoss;
partial class CreateScheduledOfferCheatRequest : IRequest<CreateScheduledOfferCheatResponse>;
partial class UpdateScheduledOfferCheatRequest : IRequest<UpdateScheduledOfferCheatResponse>;
partial class SetPlayerTimerCheatRequest : IRequest<SetPlayerTimerCheatResponse>;
partial class SetFishingMissionCheatRequest : IRequest<SetFishingMissionCheatResponse>;
partial class SetChainOfferCheatRequest : IRequest<SetChainOfferCheatResponse>;
partial class ClearPiggyBankCheatRequest : IRequest<ClearPiggyBankCheatResponse>, IFailsOnConnectionLoss;
partial class SetTournamentLeagueCheatRequest : IRequest<SetTournamentLeagueCheatResponse>;
partial class UpdatePlayerScheduledOfferCheatRequest : IRequest<UpdatePlayerScheduledOfferCheatResponse>;
partial class SetGuildProbationRemainingTimeCheatRequest : IRequest<SetGuildProbationRemainingTimeCheatResponse>;
partial class SetGuildProbationRemainingCooldownTimeCheatRequest
    : IRequest<SetGuildProbationRemainingCooldownTimeCheatResponse>;
partial class AddAchievementProgressCheatRequest : IRequest<AddAchievementProgressCheatResponse>;
partial class ResetEventQuestsCheatRequest : IRequest<ResetEventQuestsCheatResponse>;
partial class UpdatePurchaseCheatRequest : IRequest<UpdatePurchaseCheatResponse>;
partial class UpdatePlayerJourneyCheatRequest : IRequest<UpdatePlayerJourneyCheatResponse>;
partial class SetLastLoginTimeCheatRequest : IRequest<SetLastLoginTimeCheatResponse>;
partial class SetGuildActionCounterCheatRequest : IRequest<SetGuildActionCounterCheatResponse>;
partial class SetShiftLevelCheatRequest : IRequest<SetShiftLevelCheatResponse>;
partial class SkipEnergyTimeCheatRequest : IRequest<SkipEnergyTimeCheatResponse>;
partial class AddFishableCatchCheatRequest : IRequest<AddFishableCatchCheatResponse>;
partial class RemoveDeclinedInvitationCheatRequest : IRequest<RemoveDeclinedInvitationCheatResponse>;
partial class PersonalOfferEvaluateCheatRequest : IRequest<PersonalOfferEvaluateCheatResponse>, IFailsOnConnectionLoss;
partial class PersonalOfferResetCheatRequest : IRequest<PersonalOfferResetCheatResponse>;
partial class SetPersonalOfferCooldownTimeCheatRequest : IRequest<SetPersonalOfferCooldownTimeCheatResponse>;
partial class SetPersonalOfferEndTimeCheatRequest : IRequest<SetPersonalOfferEndTimeCheatResponse>;
partial class SetEventThresholdPointsCheatRequest : IRequest<SetEventThresholdPointsCheatResponse>;
partial class SetCommunityPageFreeGiftRemainingTimeCheatRequest
    : IRequest<SetCommunityPageFreeGiftRemainingTimeCheatResponse>;
partial class NpcFriendshipPointCheatRequest : IRequest<NpcFriendshipPointCheatResponse>;
partial class NpcFriendshipPeriodRemainingTimeCheatRequest : IRequest<NpcFriendshipPeriodRemainingTimeCheatResponse>;
partial class SendInboxMessageCheatRequest : IRequest<SendInboxMessageCheatResponse>;
