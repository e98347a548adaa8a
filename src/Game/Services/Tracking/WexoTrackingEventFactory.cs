/*
 * Builds the records that tracking sends, filling each from the caller's arguments and from the
 * current state of the device, the clock and the game. The header is common to the records and is
 * made anew for each. Services that may not exist yet are looked up with Find and replaced by a
 * default, so early start steps can be reported too. Only the client funnel keeps state: it
 * remembers the names it has seen and returns null for a repeated one.
 */
using System.Globalization;
using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Core.Application;
using Kestrel.Tidewood.Game.Network.Accounts;
using Kestrel.Tidewood.Game.Profile.Settings;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Game.Services.Tracking.Records;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Services.Tracking;

sealed class WexoTrackingEventFactory(TrackingEnvironment environment, Device locale)
    : GameService, IWexoTrackingEventFactory
{
    /// <summary>
    /// Funnel names already used, with their suffixes. The set lives as long as the factory, and
    /// its size also numbers the funnel records.
    /// </summary>
    readonly HashSet<string> trackedEvents = [];

    IDeviceInfoService Device => Get<IDeviceInfoService>();
    IWexoTrackingService Tracking => Get<IWexoTrackingService>();
    int Now => Get<ITimeService>().CurrentUtcTimestampInt;
    /// <summary>
    /// Is 0 as long as there is no player service. Dialog records don't use it, as their level
    /// comes from the caller.
    /// </summary>
    int PlayerLevel => Stage.Tools.Find<IPlayerService>()?.PlayerLevel.Current ?? 0;

    /// <summary>
    /// Computed on each access, so records made before the authentication service exists have an
    /// empty player id and later ones carry the current one.
    /// </summary>
    WexoTrackingHeader Header => new(
        Get<IGamePropertyService>().GameId, Get<IGamePropertyService>().NetworkId, environment.InstanceId,
        environment.ZoneId, Stage.Tools.Find<IAuthService>() is { } auth ? Text(auth.CurrentAuthToken.PlayerId) : "");

    public WexoTrackingEventClientFunnel? CreateClientFunnelEvent(
        string eventName, ClientFunnelEventNamePostfix postfix)
    {
        // The switch binds tighter than the plus, so the suffix is chosen first and then appended:
        // "Boot" with Start gives "Boot_START", which is sent as "BOOT_START".
        var name = eventName + postfix switch
        {
            ClientFunnelEventNamePostfix.Start => WexoTrackingConstants.StartSuffix,
            ClientFunnelEventNamePostfix.End => WexoTrackingConstants.EndSuffix,
            _ => "",
        };
        // Start and End of one step are different names, so each is reported once. The comparison
        // is made before the name is put in capitals.
        if (!trackedEvents.Add(name)) return null;
        // The name has just been added, so the count is 1 for the first record, 2 for the second.
        // The client language falls back to the device's until there is a localization service. A
        // session count of 1 is the first session, anything higher a regular one.
        return new()
        {
            Header = Header,
            GamestateName = name.ToUpperInvariant(),
            GamestateCountSession = trackedEvents.Count,
            ClientTimestamp = Now,
            SessionLengthMs = Get<ITimeService>().ClientSessionLengthInMs,
            AccountHash = Tracking.AccountHash,
            DeviceLanguageCode = locale.LanguageCode,
            ClientLanguageCode = Stage.Tools.Find<ILocalizationService>()?.LocaleCode ?? locale.LanguageCode,
            ClientVersion = Text(locale.NumericVersion),
            ConnectionTypeName = $"{Device.ConnectionType}",
            SessionTypeName = Tracking.SessionCount > 1
                ? WexoTrackingSessionType.RegularSession
                : WexoTrackingSessionType.FirstSession,
            SessionCount = Tracking.SessionCount,
            DeviceId = (int)Device.DeviceCategory,
            PlatformId = (int)Device.PlatformType,
            InstallSourceName = NameOf(Device.StoreType),
        };
    }

    /// <summary>
    /// Total memory is sent as at least 1, even if the device reports 0. DeviceId holds the device
    /// type here, whereas the client funnel fills the field of that name with the device category.
    /// </summary>
    public WexoTrackingEventDeviceInformation CreateDeviceInformationEvent() => new()
    {
        Header = Header,
        ClientTimestamp = Now,
        AccountHash = Tracking.AccountHash,
        PlatformId = (int)Device.PlatformType,
        DeviceId = (int)Device.DeviceType,
        DeviceUniqueId = "", // Whoever knows it can sign in as the player.
        DeviceLanguage = locale.LanguageCode,
        DeviceOs = Device.OS,
        DeviceModel = Device.ProductModel,
        ScreenDpi = (int)Device.DPI,
        ScreenResolutionX = (int)Device.Resolution.X,
        ScreenResolutionY = (int)Device.Resolution.Y,
        ScreenSizeX = (int)Device.ScreenSizeCm.X * 10,
        ScreenSizeY = (int)Device.ScreenSizeCm.Y * 10,
        CpuName = Device.CPUArchitecture,
        ProcessorCount = Device.CPUProcessorCount,
        CpuMemoryTotal = Math.Max(1, Device.CPUMemorySize),
        CpuMemoryFree = Device.CPUFreeMemorySize,
        Is64Bit = Device.Is64Bit ? 1 : 0,
        GpuName = Device.GPUName,
        GpuVendor = Device.GPUVendor,
        GpuVersion = Device.GPUVersion,
        GpuMemory = Device.GPUMemorySize,
        SdHdResolution = "",
        StoreId = (int)Device.StoreType,
        AdvertiserId = "0",
        AdvertiserVendor = "0",
    };

    /// <summary>
    /// The quality level is joined to the trigger with "#", so measurements at different settings
    /// can be told apart. Without a graphics settings service nothing follows the "#".
    /// </summary>
    public WexoTrackingEventFpsAndMemoryUsage CreatePerformanceMeasureEvent(
        string performanceTrigger, WexoPerformanceMeasureData performanceData, string criticalFrameTimeRatio) => new()
    {
        Header = Header,
        ClientTriggerName = performanceTrigger.ToUpperInvariant()
            + $"#{Stage.Tools.Find<IGraphicsSettingsService>()?.GetCurrentQualityLevel()}",
        Timestamp = Now,
        Fps = performanceData.Fps,
        FpsAverage = Text(performanceData.MeanFps),
        FpsMax = Text(performanceData.MaxFps),
        FpsMin = Text(performanceData.MinFps),
        MemoryAverage = performanceData.MeanMemory,
        MemoryMax = performanceData.MaxMemory,
        MemoryMin = performanceData.MinMemory,
        MemoryUsage = performanceData.Memory,
        CriticalFrameTimesRatio = criticalFrameTimeRatio,
    };

    /// <summary>
    /// The shop is fixed to MobileShop, which is sent as 4. Both language fields take the device's
    /// language, unlike in the client funnel, where the client's may differ.
    /// </summary>
    public WexoTrackingEventShopFunnel CreateShopFunnelEvent(string stepName, int stepCount, int sessionId) => new()
    {
        Header = Header,
        ShopStepName = stepName,
        ShopStepCountSession = stepCount,
        SessionId = sessionId,
        ClientTimestamp = Now,
        AccountHash = Tracking.AccountHash,
        ClientLanguageCode = locale.LanguageCode,
        DeviceLanguageCode = locale.LanguageCode,
        StoreId = (int)Device.StoreType,
        DeviceId = (int)Device.DeviceType,
        PlatformId = (int)Device.PlatformType,
        InstallSourceName = NameOf(Device.StoreType),
        ShopId = (int)WexoTrackingShopType.MobileShop,
        ConnectionTypeName = $"{Device.ConnectionType}",
        ClientVersion = Text(locale.NumericVersion),
        SessionLengthMs = Get<ITimeService>().ClientSessionLengthInMs,
    };

    /// <summary>
    /// Step, type and name are passed on as the caller gives them. Repeated steps aren't filtered
    /// here, as they are in the client funnel.
    /// </summary>
    public WexoTrackingEventEarlyGameFunnel CreateEarlyGameFunnelEvent(
        int tutorialStep, string actionType, string actionName) => new()
    {
        Header = Header,
        Timestamp = Now,
        PlatformId = (int)Device.PlatformType,
        OsVersion = Device.OSVersion,
        DeviceId = (int)Device.DeviceType,
        CountryCode = locale.CountryCode,
        ClientVersion = Text(locale.NumericVersion),
        SessionCount = Tracking.SessionCount,
        PlayerLevel = PlayerLevel,
        TutorialStepCount = tutorialStep,
        ActionType = actionType,
        ActionName = actionName,
    };

    /// <summary>
    /// The source is sent as its number, 1 for QemIngame up to 3 for RatingFeedback. The text goes
    /// into the record unchanged, which is why the service keeps record contents out of its log.
    /// </summary>
    public WexoTrackingEventFeedback CreateFeedbackEvent(
        string feedbackText, WexoTrackingFeedbackSource feedbackSource) => new()
    {
        Header = Header,
        ClientTimestamp = Now,
        EventMappingVersion = 2,
        FeedbackSourceId = (int)feedbackSource,
        FeedbackData = feedbackText,
        FeedbackSourceLanguageCode = locale.LanguageCode,
    };

    /// <summary>
    /// The action is sent as a number that counts up from -1 for Requested, so Loaded is 0 and
    /// Reward is 3. Inserting a member in between would shift the numbers after it.
    /// </summary>
    public WexoTrackingEventInGameAdvertisement CreateIgaTrackingEvents(
        string placementId, WexoTrackingIgaActionType actionType, int rewardResourceId, int amount,
        string impressionId) => new()
    {
        Header = Header,
        Date = Now,
        PlayerLevel = PlayerLevel,
        ActionType = (int)actionType,
        Reward = rewardResourceId,
        Amount = amount,
        ImpressionId = impressionId,
        Placement = placementId,
    };

    /// <summary>
    /// A timestamp of 0 means that the caller has none, and the current time is used. The action is
    /// sent by its member name, such as "Opened".
    /// </summary>
    public WexoTrackingEventAppOpenNotification CreateNotificationTrackingEvents(
        string notificationName, WexoTrackingNotificationActionType actionType, int notificationTimestamp) => new()
    {
        Header = Header,
        Timestamp = notificationTimestamp == 0 ? Now : notificationTimestamp,
        ActionType = $"{actionType}",
        NotificationName = notificationName,
    };

    /// <summary>
    /// The action is the member name in small letters, so Throwback is sent as "throwback" and
    /// renaming a member changes the data.
    /// </summary>
    public WexoTrackingEventFishing CreateFishingTrackingEvents(
        int fishableId, WexoTrackingFishingActionType actionType, string lure, int rarity, int silver, int weight,
        int fishGroupId) => new()
    {
        Header = Header,
        Timestamp = Now,
        PlayerLevel = PlayerLevel,
        Action = $"{actionType}".ToLowerInvariant(),
        FishableId = fishableId,
        FishGroupId = fishGroupId,
        Lure = lure,
        Rarity = rarity,
        Silver = silver,
        Weight = weight,
    };

    public WexoTrackingEventDialogInteraction CreateDialogInteractionTrackingEvents(
        int playerLevel, string dialogName, WexoTrackingDialogInteractionActionType actionType, string entryPoint) =>
        DialogInteraction(playerLevel, dialogName, $"{actionType}", entryPoint);

    /// <summary>
    /// These actions share the record and the ActionType field with Open and Close, so names in the
    /// two enumerations must stay distinct.
    /// </summary>
    public WexoTrackingEventDialogInteraction CreateDialogInteractionSpecialCaseTrackingEvents(
        int playerLevel, string dialogName, TrackingDialogSpecialCaseActionType actionType, string entryPoint) =>
        DialogInteraction(playerLevel, dialogName, $"{actionType}", entryPoint);

    WexoTrackingEventDialogInteraction DialogInteraction(
        int playerLevel, string dialogName, string actionType, string entryPoint) => new()
    {
        Header = Header,
        Timestamp = Now,
        PlayerLevel = playerLevel,
        DialogName = dialogName,
        ActionType = actionType,
        EntryPoint = entryPoint,
    };

    /// <summary>
    /// The invariant culture keeps the player's regional settings out of the digits and the minus
    /// sign. Smaller integer types widen to long.
    /// </summary>
    static string Text(long number) => number.ToString(CultureInfo.InvariantCulture);

    /// <summary>
    /// Names of several words are spelled out, because capitals alone would turn NowGg into "NOWGG"
    /// without the underscore. A new store of one word needs no entry.
    /// </summary>
    static string NameOf(WexoTrackingStoreType store) => store switch
    {
        WexoTrackingStoreType.FacebookArcade => "FACEBOOK_ARCADE",
        WexoTrackingStoreType.NowGg => "NOW_GG",
        WexoTrackingStoreType.MacAppStore => "MAC_APP_STORE",
        WexoTrackingStoreType.NintendoEShop => "NINTENDO_ESHOP",
        _ => $"{store}".ToUpperInvariant(),
    };
}
