/*
 * Turns the fixed tables of quality levels and frame rates into rows for a list, each group under
 * its header. A selection row carries an id, its position in the table, and whether it matches the
 * current setting of the graphics service. When the player picks a row, GetAvailableDataFromId
 * leads from that id back to the quality level or frame rate to apply.
 */
using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Profile.Settings.Graphics;

/// <summary>
/// Decides which cell shows a row, and for a selection also which table its id belongs to.
/// </summary>
enum GraphicSettingEntryType { Unknown, HeaderEntry, GraphicsQualitySettingEntry, FrameRateTargetEntry }

abstract record AGraphicSettingEntryData(GraphicSettingEntryType EntryType);

sealed record GraphicSettingHeaderEntryData(string Icon, LocalizerParams HeaderLocalizerParams)
    : AGraphicSettingEntryData(GraphicSettingEntryType.HeaderEntry);

/// <param name="Id">Its place among the choices of its kind.</param>
sealed record GraphicSettingSelectionEntryData(
    int Id, LocalizerParams LabelParams, GraphicSettingEntryType SettingEntryType, bool IsSelected)
    : AGraphicSettingEntryData(SettingEntryType);

sealed record AvailableQualitySettingEntryData(int QualityLevel, string NameLocalizationKey)
{
    /// <summary>
    /// The complement of None has every bit set, so a quality level is offered on all platforms
    /// unless an entry narrows it.
    /// </summary>
    public Platform AvailablePlatformsForSetting { get; init; } = ~Platform.None;
}

sealed record AvailableFpsEntryData(string LabelLocalizationKey, int FrameRate, bool IsUnlimitedFrameRate = false);

/// <summary>The choices that the graphics dialog offers, marked as they stand.</summary>
sealed class GraphicSettingEntryFactory(IGraphicsSettingsService graphics)
{
    /// <summary>
    /// The id of a row is its position here, while QualityLevel is what goes to the service. The
    /// two are equal now, but the code doesn't rely on that.
    /// </summary>
    static readonly AvailableQualitySettingEntryData[] Qualities =
        [new(0, "settings.quality.low"), new(1, "settings.quality.medium"), new(2, "settings.quality.high")];

    // A rate of 0 would read as "nothing saved".
    static readonly AvailableFpsEntryData[] Rates =
    [
        new("settings.frames.low", 30), new("settings.frames.medium", 60), new("settings.frames.high", 120),
        new("settings.frames.unlimited", 1000, IsUnlimitedFrameRate: true),
    ];

    /// <summary>
    /// Works out to 120 with the rates above. It has to stand below them: static fields are
    /// initialized in the order of the text, and Rates would still be null if this came first.
    /// </summary>
    static readonly int HighestAvailableCappedFrameRate =
        Rates.Where(rate => !rate.IsUnlimitedFrameRate).Max(rate => rate.FrameRate);

    /// <summary>
    /// An id outside the table gives 0, as does a type without a table. For example, frame rate id
    /// 2 gives 120 and id 4 gives 0.
    /// </summary>
    public static int GetAvailableDataFromId(GraphicSettingEntryType type, int id) => type switch
    {
        GraphicSettingEntryType.GraphicsQualitySettingEntry => Qualities.ElementAtOrDefault(id)?.QualityLevel ?? 0,
        GraphicSettingEntryType.FrameRateTargetEntry => Rates.ElementAtOrDefault(id)?.FrameRate ?? 0,
        _ => 0,
    };

    /// <summary>
    /// Appends to the list without clearing it. Qualities are numbered before the platform filter,
    /// so an id still points to the right entry when one before it is left out.
    /// </summary>
    public void FillGraphicSettingEntryList(List<AGraphicSettingEntryData> rows) => rows.AddRange(
    [
        new GraphicSettingHeaderEntryData("palette", LocalizerParams.CreateText("settings.quality")),
        .. from entry in Qualities.Index()
           where PlatformUtils.IsCurrentPlatform(entry.Item.AvailablePlatformsForSetting)
           select new GraphicSettingSelectionEntryData(
               entry.Index, LocalizerParams.CreateText(entry.Item.NameLocalizationKey),
               GraphicSettingEntryType.GraphicsQualitySettingEntry,
               entry.Item.QualityLevel == graphics.GetCurrentQualityLevel()),
        new GraphicSettingHeaderEntryData("rocket", LocalizerParams.CreateText("settings.frames")),
        .. Rates.Select((rate, id) => new GraphicSettingSelectionEntryData(
            id, LocalizerParams.CreateText(rate.LabelLocalizationKey), GraphicSettingEntryType.FrameRateTargetEntry,
            IsSelected(rate, graphics.GetCurrentTargetFrameRate()))),
    ]);

    /// <summary>
    /// A target of 60 ticks only the 60 row. The unlimited row is ticked by 1000, by 0 and by
    /// anything above 120, such as 144. A target of 90 matches no row.
    /// </summary>
    static bool IsSelected(AvailableFpsEntryData rate, int target) => target == rate.FrameRate
        || (rate.IsUnlimitedFrameRate && (target == 0 || target > HighestAvailableCappedFrameRate));
}
