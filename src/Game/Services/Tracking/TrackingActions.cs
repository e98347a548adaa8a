namespace Kestrel.Tidewood.Game.Services.Tracking;

// Numbers and names of these enumerations are sent with tracking events.

public enum ClientFunnelEventNamePostfix { None, Start, End }

public enum WexoTrackingDialogInteractionActionType { Open = 1, Close = 2 }

/// <summary>Actions in a dialog other than opening and closing it.</summary>
public enum TrackingDialogSpecialCaseActionType { ShowMe, CloseWithButton, SendEmptyShip }

public enum WexoTrackingFeedbackSource { QemIngame = 1, IngameFeedback, RatingFeedback }

/// <summary>The steps of an in-game advertisement.</summary>
public enum WexoTrackingIgaActionType { Requested = -1, Loaded, Clicked, Started, Reward }

public enum WexoTrackingNotificationActionType { Received = 1, Opened }

/// <summary>Sent in small letters.</summary>
public enum WexoTrackingFishingActionType { Catch, Sell, Throwback, Fail, Release }

public enum WexoTrackingShopType { Unknown, Shop1, Shop2, Shop3, MobileShop, Tbd, Facebook }
