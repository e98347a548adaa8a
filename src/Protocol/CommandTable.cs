namespace Kestrel.Tidewood.Protocol;

// One row for each message that starts something: what answers it, or where it is pushed.

partial class LoginRequest : IRequest<LoginResponse>, IFleeting;
partial class ServerTimeRequest : IRequest<ServerTimeResponse>, IFleeting;
partial class PlayerGameStateRequest : IRequest<PlayerGameStateResponse>, IFleeting;
partial class OtherPlayerGameStateRequest : IRequest<OtherPlayerGameStateResponse>;
partial class InventoryInfoRequest : IRequest<InventoryInfoResponse>, IFleeting;
partial class KeyValueInfoRequest : IRequest<KeyValueInfoResponse>, IFleeting;
partial class SetKeyValueRequest : IRequest<SetKeyValueResponse>;
partial class EnergyUpdateRequest : IRequest<EnergyUpdateResponse>, IFleeting;
partial class PlayerActionCounterUpdateNotification : INotificationPush;

partial class PlayerProfileRequest : IRequest<PlayerProfileResponse>;
partial class ChangePlayerNameRequest : IRequest<ChangePlayerNameResponse>;
partial class ChangeIslandNameRequest : IRequest<ChangeIslandNameResponse>;
partial class ChangeProfileVisualRequest : IRequest<ChangeProfileVisualResponse>;
partial class ChangePlayerCountryCodeRequest : IRequest<ChangePlayerCountryCodeResponse>;
partial class ChangePlayerJoinPolicyRequest : IRequest<ChangePlayerJoinPolicyResponse>;
partial class LikeOtherPlayerRequest : IRequest<LikeOtherPlayerResponse>;
partial class StartGdprDeletionRequest : IRequest<StartGdprDeletionResponse>;
partial class StopGdprDeletionRequest : IRequest<StopGdprDeletionResponse>;
