namespace Kestrel.Tidewood.Game.Services.Tracking;

static class WexoTrackingConstants
{
    /// <summary>Pieces of the names in the client funnel.</summary>
    public const string StartSuffix = "_START", EndSuffix = "_END", SceneSwitchTrackingName = "LOAD_SCENE_";

    /// <summary>Keys of what is saved on this machine.</summary>
    public const string SessionCount = "SESSION_COUNT", TrackingIdKey = "TRACKING_ID";
}
