/*
 * Colours a small dot by whether a member is online and, if not, by the seconds since their last
 * login. The age is worked out at the call of UpdateOnlineStatusDisplay, so the colour changes
 * only when that is called again.
 */
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;

namespace Kestrel.Tidewood.Game.Guilds.Ui.Members;

/// <summary>A dot at the corner of a member's picture: green while online, then orange, red and grey.</summary>
sealed class OnlineStatusDisplay : Panel
{
    /// <summary>
    /// In seconds: one hour, and three days (259200).
    /// </summary>
    const int OfflineForHoursThreshold = 3600, OfflineForDaysThreshold = 3 * 24 * 3600;

    public OnlineStatusDisplay()
    {
        BlocksPointer = false;
        Width = 30;
        Height = 30;
        Align = Align.Start;
    }

    /// <summary>
    /// The first match wins: 3599 is orange, 3600 is red, 259200 is slate.
    /// </summary>
    public static Gradient GetColorForOfflineTime(long seconds) => seconds switch
    {
        < OfflineForHoursThreshold => Palette.Orange,
        < OfflineForDaysThreshold => Palette.Red,
        _ => Palette.Slate,
    };

    /// <summary>
    /// Gives "01:00:00".
    /// </summary>
    public static string GetOfflineForHoursReadableTime() => TimeSpan.FromSeconds(OfflineForHoursThreshold).ToString();

    /// <summary>
    /// Gives "3.00:00:00", days before the dot.
    /// </summary>
    public static string GetOfflineForDaysReadableTime() => TimeSpan.FromSeconds(OfflineForDaysThreshold).ToString();

    public void UpdateOnlineStatusDisplay(bool isOnline, int lastLoginTimestamp) => Style = Plates.Pill with
    {
        Shadow = 2,
        Colors = isOnline
            ? Palette.Green
            : GetColorForOfflineTime((long)Get<ITimeService>().CurrentUtcTimestampInt - lastLoginTimestamp),
    };
}
