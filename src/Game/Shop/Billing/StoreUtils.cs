using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Shop.Billing;

enum Store { GooglePlay, Amazon, Huawei, Samsung, Microsoft, ITunes, Local, NoStore }

/// <summary>The store that the test store imitates, and the names that go with it.</summary>
static class StoreUtils
{
    /// <summary>Chosen when building, such as with <c>-p:DefineConstants=STORE_AMAZON</c>.</summary>
    public const Store Current =
#if STORE_AMAZON
        Store.Amazon;
#elif STORE_HUAWEI
        Store.Huawei;
#elif STORE_SAMSUNG
        Store.Samsung;
#elif STORE_ITUNES
        Store.ITunes;
#elif STORE_MICROSOFT
        Store.Microsoft;
#elif STORE_LOCAL
        Store.Local;
#elif NO_STORE
        Store.NoStore;
#else // STORE_GOOGLE_PLAY
        Store.GooglePlay;
#endif

    public static bool IsGooglePlayStore => Current == Store.GooglePlay;
    public static bool IsAmazonStore => Current == Store.Amazon;
    public static bool IsHuaweiStore => Current == Store.Huawei;
    public static bool IsSamsungStore => Current == Store.Samsung;
    public static bool IsMicrosoftStore => Current == Store.Microsoft;
    public static bool IsITunesStore => Current == Store.ITunes;
    public static bool IsLocalStore => Current == Store.Local;
    public static bool IsNoStore => Current == Store.NoStore;

    extension(Store store)
    {
        /// <summary>Part of every product id.</summary>
        public string GetShopName() => store switch
        {
            Store.Local => "local",
            Store.GooglePlay => "gps",
            Store.ITunes => "ios",
            Store.Microsoft => "mss",
            Store.Samsung => "sam",
            _ => Undefined("", "Shop Name Condition not defined. Returning empty"),
        };

        public PlatformType GetPlatformType() => store switch
        {
            Store.Local => PlatformType.Test,
            Store.GooglePlay => PlatformType.Android,
            Store.Samsung => PlatformType.Samsung,
            Store.Amazon => PlatformType.Amazon,
            Store.Huawei => PlatformType.Huawei,
            Store.ITunes => PlatformType.Ios,
            Store.Microsoft => PlatformType.UniversalWindowsPlatform,
            _ => Undefined(PlatformType.Unknown, $"Invalid Platform. Returning {PlatformType.Unknown}"),
        };

        public StoreType GetStoreType() => store switch
        {
            Store.Local => StoreType.StoreUnknown,
            Store.GooglePlay => StoreType.StoreGoogleplay,
            Store.Samsung => StoreType.StoreSamsung,
            Store.Amazon => StoreType.StoreAmazon,
            Store.Huawei => StoreType.StoreHuawei,
            Store.ITunes => StoreType.StoreItunes,
            Store.Microsoft => StoreType.StoreMicrosoft,
            _ => Undefined(StoreType.StoreUnknown, $"Invalid Store. Returning {StoreType.StoreUnknown}"),
        };
    }

    static T Undefined<T>(T fallback, string message)
    {
        Log.Error<Store>(message);
        return fallback;
    }
}
