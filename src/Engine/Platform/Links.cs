using System.ComponentModel;
using System.Diagnostics;

namespace Kestrel.Tidewood.Engine.Platform;

/// <summary>Opens pages in the player's browser.</summary>
/// <param name="start">Starts a program with its arguments, and tells whether that went well.</param>
public sealed class Links(Func<string, string[], Task<bool>>? start = null)
{
    static readonly TimeSpan StartTimeout = TimeSpan.FromSeconds(3);

    readonly Func<string, string[], Task<bool>> start = start ?? StartAsync;

    /// <summary>False if the address isn't safe or no browser came up: show it to the player then.</summary>
    public async Task<bool> OpenAsync(string address)
    {
        if (!Uri.TryCreate(address, UriKind.Absolute, out var uri) || !IsSafe(uri)) return false;
        return await (OperatingSystem.IsWindows() ? start("rundll32", ["url.dll,FileProtocolHandler", uri.AbsoluteUri])
            : start(OperatingSystem.IsMacOS() ? "open" : "xdg-open", [uri.AbsoluteUri]));
    }

    /// <summary>False if this desktop has no such settings that the game knows of.</summary>
    public async Task<bool> OpenNotificationSettingsAsync() => OperatingSystem.IsLinux()
        && (await start("gnome-control-center", ["notifications"])
            || await start("systemsettings", ["kcm_notifications"]));

    static bool IsSafe(Uri uri) =>
        uri.Scheme == Uri.UriSchemeHttps || (uri.Scheme == Uri.UriSchemeHttp && uri.IsLoopback);

    /// <summary>
    /// No shell ever sees the arguments. A program that still runs after a while is the browser itself.
    /// </summary>
    static async Task<bool> StartAsync(string program, string[] arguments)
    {
        try
        {
            using var opener = Process.Start(new ProcessStartInfo(program, arguments) { UseShellExecute = false });
            if (opener is null) return false;
            using var timeout = new CancellationTokenSource(StartTimeout);
            await opener.WaitForExitAsync(timeout.Token);
            return opener.ExitCode == 0;
        }
        catch (OperationCanceledException)
        {
            return true;
        }
        catch (Win32Exception)
        {
            return false;
        }
    }
}
