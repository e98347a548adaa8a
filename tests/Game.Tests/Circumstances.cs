using System.Globalization;
using System.Numerics;
using System.Runtime.CompilerServices;
using Kestrel.Tidewood.Engine.Core;

namespace Kestrel.Tidewood.Game.Tests;

/// <summary>
/// Where and how somebody plays. Each test gets others, always the same ones, unless it asks for its own: the game is
/// to be right on any desk.
/// </summary>
sealed record Circumstances(Vector2 Window, float InterfaceSize, string Culture, double FramesPerSecond)
{
    static readonly Circumstances[] All =
    [
        new(new(1920, 1080), 1, "en-GB", 60),
        new(new(1920, 1009), 1, "de-DE", 60),
        new(new(1367, 741), 1.2f, "tr-TR", 30),
        new(new(3440, 1440), .8f, "sv-SE", 60),
        new(new(1080, 1873), 1, "th-TH", 10),
    ];

    /// <summary>By the name of the running test.</summary>
    public static Circumstances Current =>
        All[(TestContext.Current.Test?.TestDisplayName ?? "").Sum(letter => letter) % All.Length];

    /// <summary>A zone that no server is in, with an odd number of minutes.</summary>
    [ModuleInitializer]
    internal static void Travel()
    {
        Environment.SetEnvironmentVariable("TZ", "Pacific/Chatham");
        TimeZoneInfo.ClearCachedData();
    }

    /// <summary>Lasts until the result is disposed.</summary>
    public IDisposable UseCulture()
    {
        var usual = CultureInfo.CurrentCulture;
        CultureInfo.CurrentCulture = new(Culture);
        return new DisposeAction(() => CultureInfo.CurrentCulture = usual);
    }
}
